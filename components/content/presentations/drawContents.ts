import { html, type TemplateResult } from 'lit'
import { live } from 'lit/directives/live.js'
import check from 'lucide-static/icons/check.svg?raw'
import grip from 'lucide-static/icons/grip-vertical.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { documentPath } from '../../../wire/documents/documentPath.ts'
import { leaveOut } from '../../host/fallBackTo.ts'
import { belowServer } from '../../host/serverAddress.ts'
import { fileDrawing, isPicture } from '../fileIcon.ts'

interface Ticked {
  name: string
  isTicked: boolean
  tick(): void
}

/** A row that is ticked in front and dragged behind. */
export const drawOrdered = ({ name, isTicked, tick }: Ticked, row: unknown): TemplateResult =>
  html`<div class="ordered">
    ${drawTick({ name, isTicked, tick })}${row}<button type="button" class="drag-icon" aria-label="Move ${name}">${icon(grip)}</button>
  </div>`

/** The box follows the choice, also where a tap was refused. */
export const drawTick = ({ name, isTicked, tick }: Ticked, words?: string): TemplateResult => {
  const change = ({ target }: Event): void => {
    ;(target as HTMLInputElement).checked = isTicked
    tick()
  }
  return html`<label class=${words ? 'tick' : ''}>
    ${words}<input type="checkbox" aria-label=${name} .checked=${live(isTicked)} @change=${change}><span class="check">${icon(check)}</span>
  </label>`
}

/** A picture of the server, in its mark; something else stands there where it doesn't come. */
export function drawPicture(path: string, instead: unknown): TemplateResult {
  return html`<span class="mark square"><img src=${belowServer(path)} alt="" loading="lazy" @error=${leaveOut}><span>${instead}</span></span>`
}

/** A document: its picture, or a drawing for the kind of its file. */
export const drawThumbnail = (id: string, ending: string): TemplateResult =>
  isPicture(ending)
    ? drawPicture(documentPath(id, ending, { ENTERPRISE: 'Ruvora' }, true), icon(fileDrawing(ending)))
    : html`<span class="mark square">${icon(fileDrawing(ending))}</span>`
