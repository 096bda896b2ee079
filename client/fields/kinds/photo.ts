import { html } from 'lit'
import { guard } from 'lit/directives/guard.js'
import { until } from 'lit/directives/until.js'
import camera from 'lucide-static/icons/camera.svg?raw'
import { busy } from '../../../kit/busy.ts'
import { icon } from '../../../kit/icon.ts'
import { logged } from '../../../kit/log.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import { ZynAlert } from '../../core/frame/ZynAlert.ts'
import { attachCachingIds } from '../../device/caches/attachCachingIds.ts'
import { ContentCache } from '../../device/caches/ContentCache.ts'
import type { OpenRecord } from '../FieldContext.ts'
import type { FieldEntry } from '../FieldEntry.ts'
import type { FieldKind } from '../FieldKind.ts'
import { takePhoto } from '../takePhoto.ts'
import { text } from '../texts.ts'

/** A photo that is sent with the record. The value of the field is only the photo's name. */
export const photo: FieldKind = {
  name: 'photo',
  fits: ({ format }) => format === '[photo]',
  draw(field, state, entry) {
    const { record } = entry.context
    const { value } = state
    // Without "fieldid": what a file input says of itself is not the value of the field.
    return html`<input id=${field.id} type="file" accept="image/*" ?disabled=${!record || entry.isLocked(state)}
        @change=${({ target }: Event) => take(target as HTMLInputElement, entry)}>
      <div class="photo ${value ? '' : 'none'}"><span>${value || (entry.isLocked(state) ? '' : text.takePhoto)}</span>
        ${guard([value], () => (value && record ? until(drawTaken(value, record), null) : null))}</div>`
  },
  mark: (_, state, entry) => (entry.isLocked(state) || state.value ? null : icon(camera)),
}

async function take(input: HTMLInputElement, entry: FieldEntry): Promise<void> {
  const { field, context } = entry
  const [file] = input.files ?? []
  if (!file || !context.record) return
  const { record } = context
  const name = await logged('photo', 'take', () => busy(text.keepingPhoto, () => takePhoto(file, field.name, record)))
  // The same picture may be chosen again.
  input.value = ''
  if (name) entry.choose(name)
  else await ZynAlert.showAlert(text.photoNotKept)
}

/** The picture lies on the phone that took it; the server sends only its name. */
async function drawTaken(name: string, { object, editorId }: OpenRecord): Promise<Content> {
  const content = await logged('photo', 'draw', () => ContentCache.find(attachCachingIds(object, editorId), name))
  if (!content) return null
  const address = URL.createObjectURL(content)
  return html`<img src=${address} alt="" @load=${() => URL.revokeObjectURL(address)}>`
}
