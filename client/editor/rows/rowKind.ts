import { taxForm } from '../../../wire/records/taxes.ts'
import type { Descriptor } from '../../fields/Descriptor.ts'
import type { RecordRow } from '../../objects/record/RowStore.ts'
import type { Editor, EntryRow } from '../Editor.ts'
import { rowOptions } from '../place/editorOptions.ts'
import { choiceMode, isChoice } from './choice/offerRows.ts'
import { drawEntryRow } from './drawEntryRow.ts'
import { drawRow } from './drawRow.ts'
import { drawTableRow, tableColumns } from './drawTableRow.ts'
import { isCalculated } from './entryContext.ts'
import { isBrands } from './formView.ts'
import { countedField, getInlineAddOptionHolder, isCounted } from './inlineQuantity.ts'
import { isFilledIn, isTable } from './inPlace.ts'
import { MZynCardViewForm } from './MZynCardViewForm.ts'
import type { RowColumns } from './rowColumns.ts'

/** What the rows of a list are. */
export interface RowKind {
  /** Of their list. */
  styles?: string
  draw(domID: string, until: AbortSignal): HTMLElement
  /** Where something can be entered, drawn or not. */
  entryRows: EntryRow[]
  /** Each row takes an entry in these, also one that is added. */
  entries?: readonly string[]
}

/** Rows that can be chosen, that are filled in where they stand, that are counted, or that only lead to their form. */
export function rowKind(editor: Editor, formNo: number, columns: RowColumns, rows: readonly RecordRow[]): RowKind {
  if (editor.details.getFormDetails(formNo)?.scrFlag.toUpperCase() === 'C') return MZynCardViewForm(editor, formNo, columns, rows)
  if (isTable(editor, formNo)) {
    const cells = tableColumns(editor, formNo)
    const entries = cells.filter(({ fixed }) => !fixed).map(({ name }) => name)
    return { draw: (domID, until) => drawTableRow(editor, formNo, domID, cells, until), entryRows: [], entries }
  }
  const isOffer = isChoice(editor, formNo)
  const isInPlace = isFilledIn(editor, formNo)
  const counted = isInPlace || isOffer ? undefined : countedField(editor, formNo)
  if (counted) return countedRows(editor, formNo, columns, counted, rows)
  const fields = isInPlace || isOffer ? fieldsToFillIn(editor, formNo) : []
  const shown = [...columns.others, ...(columns.amount ? [columns.amount] : [])]
  // A single one, such as a quantity, is there without a tap, unless it is the title of the row.
  const single = fields.length === 1 && !isCalculated(fields[0]!) ? shown.find(({ name }) => name === fields[0]!.name) : undefined
  const hasPicture = !isInPlace && formNo !== taxForm
  if (!isOffer && !single) return { draw: (domID, until) => drawRow(editor, formNo, domID, columns, hasPicture, until), entryRows: [] }
  const names = fields.map(({ name }) => name)
  const notes = shown.filter((field) => field !== single)
  // What can be done with a row stands with its fields.
  const [first] = rows
  const hasMenu =
    isBrands(editor.details, formNo) ||
    (choiceMode(editor, formNo) !== 'S' && first !== undefined && rowOptions(editor, formNo, first.domID).length > 0)
  const opens = !isOffer || !isInPlace || hasMenu || (fields.length > 0 && !single)
  return {
    draw: (domID, until) => drawEntryRow(editor, formNo, domID, { notes, single, opens }, until),
    entryRows: [],
    entries: names,
  }
}

/** What a user can enter in the rows of a form. */
const fieldsToFillIn = (editor: Editor, formNo: number): Descriptor[] => tableColumns(editor, formNo).filter(({ fixed }) => !fixed)

function countedRows(editor: Editor, formNo: number, columns: RowColumns, field: string, rows: readonly RecordRow[]): RowKind {
  const entryRows: EntryRow[] = rows.filter((row) => isCounted(row, field)).map(({ domID }) => ({ domID, fields: [field] }))
  return {
    entryRows,
    draw(domID, until) {
      // The quantity stands beside the row, not in it: the row is a button itself.
      const both = Object.assign(document.createElement('div'), { className: 'counted' })
      const begin = (): void => void entryRows.push({ domID, fields: [field] })
      both.append(
        drawRow(editor, formNo, domID, columns, true, until),
        getInlineAddOptionHolder(editor, formNo, domID, field, begin, until),
      )
      return both
    },
  }
}
