import { html, render } from 'lit'
import { guard } from 'lit/directives/guard.js'
import type { Descriptor } from '../../fields/Descriptor.ts'
import { findOption } from '../../fields/values/findOption.ts'
import { isNumber, showNumber } from '../../fields/values/numberText.ts'
import type { RowMap } from '../../objects/record/FormDataModel.ts'
import type { Editor } from '../Editor.ts'
import { pressButton } from '../order/runOrder.ts'
import { deselecteDispMetadata, rowIcon } from './deselecteDispMetadata.ts'

/** The fields that a row shows beside its title. */
export interface RowColumns {
  /** The sum of the row, at its right edge. */
  amount?: Descriptor
  others: readonly Descriptor[]
}

/** A row by its title, with its figures; a tap opens it. It is drawn again when the server works out other values for it. */
export function drawRow(editor: Editor, formNo: number, domID: string, { amount, others }: RowColumns, until: AbortSignal): HTMLElement {
  const { details } = editor
  const element = Object.assign(document.createElement('button'), { className: 'row' })
  element.dataset.row = domID
  element.onclick = () => pressButton(editor, { event: 'open', form: formNo, row: domID })

  followRow(editor, formNo, domID, until, (row) => {
    const title = deselecteDispMetadata(details, formNo, row)
    const words = title.textContent ?? ''
    render(
      html`${guard([words], () => rowIcon(details, formNo, row, words))}
        <span class="mainfeedStyle">${title}<small>${rowNotes(editor, formNo, domID, others)}</small></span>
        ${amount && html`<strong class="amount">${shownValue(editor, formNo, domID, amount)}</strong>`}`,
      element,
    )
  })
  return element
}

/** Draws a row now, and again whenever something in it changes. */
export function followRow({ model }: Editor, formNo: number, domID: string, until: AbortSignal, draw: (row: RowMap) => void): void {
  const drawRow = (): void => draw(model.buildRowMap(formNo, domID))
  for (const name of Object.keys(model.buildRowMap(formNo, domID))) model.watch(`Detail${formNo}.${domID}.${name}`, drawRow, until)
  drawRow()
}

/** What a row says beside its title: "Unit kg · In stock 48". */
export const rowNotes = (editor: Editor, formNo: number, domID: string, fields: readonly Descriptor[]): string =>
  fields
    .flatMap((field) => {
      const value = shownValue(editor, formNo, domID, field)
      return value ? `${field.label} ${value}` : []
    })
    .join(' · ')

function shownValue({ model }: Editor, formNo: number, domID: string, field: Descriptor): string {
  const { value, visible } = model.get(`Detail${formNo}.${domID}.${field.name}`)
  return visible ? wordsFor(field, value) : ''
}

/** The value as it is read: the words of an option, a number with its thousands apart. */
function wordsFor(field: Descriptor, value: string): string {
  const [words] = findOption(field.options ?? [], value) ?? []
  if (words !== undefined) return words
  return isNumber(field) ? showNumber(value, field.precision) : value.trim()
}
