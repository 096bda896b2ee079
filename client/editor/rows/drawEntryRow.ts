import { html, nothing, render } from 'lit'
import { isChosen } from '../../../wire/records/detailXml.ts'
import type { Descriptor } from '../../fields/Descriptor.ts'
import { drawField } from '../../fields/drawField.ts'
import { isNumber } from '../../fields/values/numberText.ts'
import type { RowMap } from '../../objects/record/FormDataModel.ts'
import type { Editor } from '../Editor.ts'
import { pressButton } from '../order/runOrder.ts'
import { chooseWhenFilled } from './choice/chooseRow.ts'
import { chosenStyles, drawBox, tick } from './choice/drawBox.ts'
import { choiceMode } from './choice/offerRows.ts'
import { deselecteDispMetadata } from './deselecteDispMetadata.ts'
import { followRow } from './drawRow.ts'
import { entryContext } from './entryContext.ts'
import { rowNotes } from './rowColumns.ts'

interface EntryRowKind {
  notes: readonly Descriptor[]
  /** The only thing to be filled in: it stands there at once. */
  single?: Descriptor
  /** There is more to be filled in: its words open the row. */
  opens: boolean
}

/** A row in which something can be entered where it stands: whether it is chosen, or a quantity. */
export function drawEntryRow(
  editor: Editor,
  formNo: number,
  domID: string,
  { notes, single, opens }: EntryRowKind,
  until: AbortSignal,
): HTMLElement {
  const { rows } = editor
  const mode = choiceMode(editor, formNo)
  const element = Object.assign(document.createElement('div'), { className: 'row offered', role: 'group' })
  element.dataset.row = domID
  const input = single && drawSingle(editor, formNo, domID, single, until)
  const open = (): void => pressButton(editor, { event: 'open', form: formNo, row: domID })
  const draw = (row: RowMap): void => {
    const known = rows.get(formNo, domID)
    const isWanted = mode !== undefined && known !== undefined && isChosen(known)
    const title = deselecteDispMetadata(editor, formNo, row)
    element.ariaLabel = title.textContent
    for (const style of chosenStyles) element.classList.toggle(style, isWanted)
    const words = html`<span class="mainfeedStyle">${title}<small>${rowNotes(editor, formNo, domID, notes)}</small></span>`
    const box = drawBox(editor, formNo, domID, isWanted, element.ariaLabel!)
    // What has been scanned by mistake can be given up, but only a scan chooses.
    const hasBox = mode === 'M' || (mode === 'E' && isWanted)
    const press = mode === 'S' && (isWanted || !opens) ? () => tick(editor, formNo, domID, !isWanted) : opens ? open : undefined
    render(
      // The box comes with the first digit that is typed: the input must stay where it is.
      press || mode !== 'M'
        ? html`${hasBox ? html`<label>${box}</label>` : null}
            ${press ? html`<button class="words" aria-pressed=${mode === 'S' ? isWanted : nothing} @click=${press}>${words}</button>` : html`<div class="words">${words}</div>`}${input}`
        : html`<label>${box}${words}</label>${input}`,
      element,
    )
  }
  followRow(editor, formNo, domID, until, draw, single?.name)
  if (mode && single) chooseWhenFilled(editor, formNo, domID, [single], until)
  return element
}

/** A number has its place beside the words, anything longer below them. */
function drawSingle(editor: Editor, formNo: number, domID: string, field: Descriptor, until: AbortSignal): HTMLElement {
  const input = drawField({ ...field, id: `Detail${formNo}.${domID}.${field.name}` }, entryContext(editor, formNo, domID, until))
  if (isNumber(field)) return input
  const fields = Object.assign(document.createElement('div'), { className: 'fields' })
  fields.append(input)
  return fields
}
