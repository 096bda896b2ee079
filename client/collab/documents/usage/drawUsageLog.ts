import { html, nothing, render, type TemplateResult } from 'lit'
import chevronDown from 'lucide-static/icons/chevron-down.svg?raw'
import { icon } from '../../../../kit/icon.ts'
import { writeDate } from '../../../../kit/texts/dates.ts'
import type { LoggedViewing } from '../../../../wire/documents/usage.ts'
import { type ContentType, contentTypeOf } from '../contentTypes.ts'
import type { Edition } from '../Edition.ts'
import { typeIcon } from '../typeIcon.ts'

const clock = (at: number): string => writeDate(new Date(at), 'h:mm:ss a')

/** "41 sec"; from a minute on minutes and seconds, with a point between them: 125 seconds are "2.5 min". */
export function totalText(milliseconds: number): string {
  const seconds = Math.floor(milliseconds / 1000)
  return seconds < 60 ? `${seconds} sec` : `${Math.floor(seconds / 60)}.${seconds % 60} min`
}

/** Players name an event in any letters; other events keep their names. */
const eventNames: Readonly<Record<string, string>> = {
  end: 'Stop',
  start: 'Start',
  pause: 'Pause',
  forward: 'Forward',
  backward: 'Backward',
}

const kindStyles: { [Type in ContentType]?: string } = { PDF: 'docPdf', VIDEO: 'docVideo', IMAGE: 'docImage', ZIP: 'docZip' }

/** Who has looked at some documents, for a page that shows it in a place of its own. Films and packed pages unfold what happened there, one at a time. */
export function drawUsageLog(edition: Edition, viewings: readonly LoggedViewing[]): HTMLElement {
  const element = Object.assign(document.createElement('div'), { className: 'list usageLog' })
  const people = viewings.map(({ user, userName }) => edition.drawPerson(user, userName))
  let unfolded: LoggedViewing | undefined

  const drawRow = (viewing: LoggedViewing, place: number): TemplateResult => {
    const { userName, document, type, start, end, total, events } = viewing
    const kind = contentTypeOf(edition, type)
    const style = kind && kindStyles[kind]
    const unfolds = (kind === 'VIDEO' || kind === 'ZIP') && events.length > 0
    const words = html`${people[place]}<span><strong class="oneLine">${userName}</strong><small class="oneLine">${document}</small>
        <small>${clock(start)} to ${clock(end)}</small></span>
      <span class="amount"><small>${writeDate(new Date(start), 'dd-MM-yyyy')}</small>
        <small class="kind ${style ?? ''}">${style ? typeIcon(kind) : nothing}</small><small><b>${totalText(total)}</b></small></span>
      <span class="unfolds">${unfolds ? icon(chevronDown) : nothing}</span>`
    if (!unfolds) return html`<div class="row usage">${words}</div>`
    const isOpen = viewing === unfolded
    const press = (): void => {
      unfolded = isOpen ? undefined : viewing
      draw()
    }
    return html`<button type="button" class="row usage" aria-expanded=${isOpen} @click=${press}>${words}</button>
      ${isOpen ? html`<ol class="watched">${events.map(({ name, at }) => html`<li><b>${eventNames[name.toLowerCase()] ?? name}:</b> ${clock(at)}</li>`)}</ol>` : nothing}`
  }

  const draw = (): unknown => render(viewings.length ? viewings.map(drawRow) : html`<p class="empty noData">No usage data</p>`, element)
  draw()
  return element
}
