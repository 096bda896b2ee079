import { html, type TemplateResult } from 'lit'
import { guard } from 'lit/directives/guard.js'
import camera from 'lucide-static/icons/camera.svg?raw'
import users from 'lucide-static/icons/users.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { groupMark } from '../groups/groupMark.ts'
import { text } from '../texts.ts'
import { choosePicture, type PictureManner } from './choosePicture.ts'

interface About {
  name: string
  description: string
  image: string
}

/** What a group or a circle is: its picture, its name and a line about it. What is entered goes into `about` at once. */
export function drawAbout(
  about: About,
  labels: { name: string; description: string },
  { chosen, ...manner }: PictureManner & { isSquare?: boolean },
  more: TemplateResult | null = null,
): TemplateResult {
  const { image, name, description } = about
  const take = (value: string): void => {
    about.image = value
    chosen(value)
  }
  const hear =
    (key: 'name' | 'description') =>
    ({ currentTarget }: Event): void => {
      about[key] = (currentTarget as HTMLInputElement).value
    }
  const mark = `mark grpImage ${manner.isSquare ? 'square' : ''}`
  return html`<button type="button" class="portrait grpImgHzPnl" aria-label=${text.choosePicture}
      @click=${() => choosePicture(about.image, { ...manner, chosen: take })}>${guard([image, name], () => drawMark(about, mark))}<span
      class="mark grpEditIcon">${icon(camera)}</span></button>
    <div class="fields">
      <div class="field required"><input id="aboutName" maxlength="60" autocomplete="off" .value=${name} @input=${hear('name')}><label for="aboutName">${labels.name}</label></div>
      <div class="field"><textarea id="aboutDescription" maxlength="200" rows="1" .value=${description} @input=${hear('description')}></textarea><label
        for="aboutDescription">${labels.description}</label></div>${more}
    </div>`
}

function drawMark({ name, image }: About, styles: string): HTMLElement {
  const mark = groupMark({ name, image }, styles)
  if (!name && !image) mark.append(icon(users) as Node)
  return mark
}
