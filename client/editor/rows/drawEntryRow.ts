import { html, render } from 'lit'
import { live } from 'lit/directives/live.js'
import check from 'lucide-static/icons/check.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { isChosen } from '../../../wire/records/detailXml.ts'
import type { Descriptor } from '../../fields/Descriptor.ts'
import { drawField } from '../../fields/drawField.ts'
import { isNumber } from '../../fields/values/numberText.ts'
import type { Editor } from '../Editor.ts'
import { DefaultItemChange } from '../order/DefaultItemChange.ts'
import { pressButton } from '../order/runOrder.ts'
import { fieldContext } from '../place/fieldContext.ts'
import { chooseRow, chooseWhenFilled } from './chooseRow.ts'
import { deselecteDispMetadata } from './deselecteDispMetadata.ts'
import { followRow } from './drawRow.ts'
import { rowNotes } from './rowColumns.ts'

interface EntryRowKind {
  notes: readonly Descriptor[]
  /** The only thing to be filled in: it stands there at once. */
  single?: Descriptor
  /** The row can be chosen. */
  isOffer: boolean
  /** Its words open the row, for there is more to be filled in; else they tick it. */
  opens: boolean
}

/** A row in which something can be entered where it stands: a tick, or a quantity. */
export function drawEntryRow(
  editor: Editor,
  formNo: number,
  domID: string,
  { notes, single, isOffer, opens }: EntryRowKind,
  until: AbortSignal,
): HTMLElement {
  const { details, rows } = editor
  const element = Object.assign(document.createElement('div'), { className: 'row offered', role: 'group' })
  element.dataset.row = domID
  const input = single && drawSingle(editor, formNo, domID, single, until)
  const tick = ({ target }: Event): void => {
    chooseRow(editor, formNo, domID, (target as HTMLInputElement).checked)
    DefaultItemChange(editor, formNo, domID)
  }
  const open = (): void => pressButton(editor, { event: 'open', form: formNo, row: domID })
  followRow(editor, formNo, domID, until, (row) => {
    const known = rows.get(formNo, domID)
    const isWanted = known !== undefined && isChosen(known)
    const title = deselecteDispMetadata(details, formNo, row)
    element.ariaLabel = title.textContent
    element.classList.toggle('selected-feed', isOffer && isWanted)
    const words = html`<span class="mainfeedStyle">${title}<small>${rowNotes(editor, formNo, domID, notes)}</small></span>`
    const box = html`<input type="checkbox" aria-label=${element.ariaLabel!} .checked=${live(isWanted)} @change=${tick}><span class="check">${icon(check)}</span>`
    render(
      html`${isOffer ? html`<label>${box}${opens ? null : words}</label>` : null}
        ${opens ? html`<button class="words" @click=${open}>${words}</button>` : null}${input}`,
      element,
    )
  })
  if (isOffer && single) chooseWhenFilled(editor, formNo, domID, [single], until)
  return element
}

/** A number has its place beside the words, anything longer below them. */
function drawSingle(editor: Editor, formNo: number, domID: string, field: Descriptor, until: AbortSignal): HTMLElement {
  const input = drawField({ ...field, id: `Detail${formNo}.${domID}.${field.name}` }, fieldContext(editor, formNo, domID, until))
  if (isNumber(field)) return input
  const fields = Object.assign(document.createElement('div'), { className: 'fields' })
  fields.append(input)
  return fields
}
