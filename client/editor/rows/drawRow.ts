import { html, render } from 'lit'
import { guard } from 'lit/directives/guard.js'
import { attributeNode } from '../../../wire/records/detailXml.ts'
import type { RowMap } from '../../objects/record/FormDataModel.ts'
import type { Editor } from '../Editor.ts'
import { pressButton } from '../order/runOrder.ts'
import { deselecteDispMetadata, rowIcon } from './deselecteDispMetadata.ts'
import { type RowColumns, rowNotes, shownValue } from './rowColumns.ts'

/** A row by its title, with its figures; a tap opens it. It is drawn again when the server works out other values for it. */
export function drawRow(
  editor: Editor,
  formNo: number,
  domID: string,
  { amount, others }: RowColumns,
  hasIcon: boolean,
  until: AbortSignal,
): HTMLElement {
  const { details } = editor
  const element = Object.assign(document.createElement('button'), { className: 'row' })
  element.dataset.row = domID
  element.onclick = () => pressButton(editor, { event: 'open', form: formNo, row: domID })

  followRow(editor, formNo, domID, until, (row) => {
    const title = deselecteDispMetadata(editor, formNo, row)
    const words = title.textContent ?? ''
    render(
      html`${hasIcon ? guard([words], () => rowIcon(details, formNo, row, words)) : null}
        <span class="mainfeedStyle">${title}<small>${rowNotes(editor, formNo, domID, others)}</small></span>
        ${amount && html`<strong class="amount">${shownValue(editor, formNo, domID, amount)}</strong>`}`,
      element,
    )
  })
  return element
}

/** Draws a row now, and again whenever something in it changes; `own` is a field that draws itself. */
export function followRow(
  { model, layouts }: Editor,
  formNo: number,
  domID: string,
  until: AbortSignal,
  draw: (row: RowMap) => void,
  own?: string,
): void {
  const drawRow = (): void => draw(model.buildRowMap(formNo, domID))
  const columns = layouts?.columnsOf(formNo).map(({ name }) => name) ?? []
  // Servers leave out what is empty, such as an amount that is still to be reckoned.
  for (const name of new Set([attributeNode, ...columns, ...Object.keys(model.buildRowMap(formNo, domID))]))
    if (name !== own) model.watch(`Detail${formNo}.${domID}.${name}`, drawRow, until)
  drawRow()
}
