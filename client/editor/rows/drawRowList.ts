import { readList } from '../../../kit/lists.ts'
import { attributeNode } from '../../../wire/records/detailXml.ts'
import { describeFields } from '../../fields/describeFields.ts'
import { isNumber } from '../../fields/values/numberText.ts'
import type { FieldId } from '../../objects/record/fieldKey.ts'
import type { Drawn, Editor, EntryRow } from '../Editor.ts'
import { filterByMapping } from '../scan/filterByMapping.ts'
import { drawOfferedRow } from './drawOfferedRow.ts'
import { drawRow, type RowColumns } from './drawRow.ts'
import { getNoEntriesWidget } from './getNoEntriesWidget.ts'
import { getSubHeaderWidget, type ShownRow } from './getSubHeaderWidget.ts'
import { addActionArgumentIncrementer } from './inlineQuantity.ts'
import { isChoice } from './offerRows.ts'

/** The titles of a form's rows; a tap opens one, or chooses it where the form offers rows. Of a sub-form only those that belong to `parent`. */
export function drawRowList(editor: Editor, formNo: number, until: AbortSignal, parent?: string): Drawn {
  const element = document.createElement('div')
  const entryRows: EntryRow[] = []
  const drawn: Drawn = { element, entryRows, bringOut }
  const list = Object.assign(document.createElement('div'), { className: 'list' })
  /** A row that was filtered out comes back with its error. */
  function bringOut(field: FieldId): Element | null {
    const input = element.querySelector(`#${CSS.escape(field)}`)
    const row = [...list.children].find((one) => one.contains(input))
    if (row instanceof HTMLElement) row.hidden = false
    row?.classList.remove('passedOver')
    return input
  }
  const isOffer = isChoice(editor, formNo)
  const rows = isOffer ? editor.rows.choiceOf(formNo, parent) : editor.rows.of(formNo, parent)
  if (!rows.length) {
    element.append(getNoEntriesWidget(editor, formNo))
    return drawn
  }
  const columns = chooseColumns(editor, formNo)
  const shown: ShownRow[] = rows.map(({ domID }) => {
    if (isOffer) return { domID, element: drawOfferedRow(editor, { formNo, domID, entryRows }, columns, until) }
    const quantity = addActionArgumentIncrementer(editor, { formNo, domID, entryRows }, until)
    return { domID, element: putBeside(drawRow(editor, formNo, domID, columns, until), quantity) }
  })
  list.append(...shown.map((row) => row.element))
  const search = getSubHeaderWidget(editor, formNo, shown, until)
  const head = drawHead('', columns.amount?.label ?? '')
  const count = (): void => {
    head.firstElementChild!.textContent = `${editor.details.getFormDetails(formNo)?.title} · ${editor.rows.of(formNo, parent).length}`
  }
  if (isOffer) for (const { domID } of rows) editor.model.watch(`Detail${formNo}.${domID}.${attributeNode}`, count, until)
  count()
  element.append(...(search ? [search] : []), head, list)
  if (isOffer) drawn.above = filterByMapping(editor, formNo, shown, until)?.element
  return drawn
}

/** The quantity stands beside the row, not in it: the row is a button itself. */
function putBeside(row: HTMLElement, quantity?: HTMLElement): HTMLElement {
  if (!quantity) return row
  const both = Object.assign(document.createElement('div'), { className: 'counted' })
  both.append(row, quantity)
  return both
}

function drawHead(...words: string[]): HTMLElement {
  const head = Object.assign(document.createElement('h2'), { className: 'list-head' })
  head.append(...words.map((textContent) => Object.assign(document.createElement('span'), { textContent })))
  return head
}

/** What the title of a row doesn't say. A template with markup of its own says all that there is to be said. */
function chooseColumns({ details, layouts, subFormRows }: Editor, formNo: number): RowColumns {
  const template = details.getFormDetails(formNo)?.dispMetadata ?? ''
  const layout = layouts?.layouts.get(String(formNo))
  if (!layout || template.includes('<html>')) return { others: [] }
  const keys = [subFormRows.parentKeyCol(formNo), ...readList(layouts?.keyFields.get(String(formNo)), '~')]
  const isShown = (name: string): boolean => !template.includes(`{${name}}`) && !keys.includes(name)
  const fields = describeFields(layout, details, formNo, '').filter(({ name, label, hidden }) => label && !hidden && isShown(name))
  // Figures stand in the order in which they are reckoned.
  const amount = fields.findLast(isNumber)
  const others = fields.filter((field) => field !== amount)
  // Codes come last, and are the first to be cut off.
  return { amount, others: [...others.filter(({ lookup }) => !lookup), ...others.filter(({ lookup }) => lookup)] }
}
