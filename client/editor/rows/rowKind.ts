import type { RecordRow } from '../../objects/record/RowStore.ts'
import type { Editor, EntryRow } from '../Editor.ts'
import { drawOfferedRow } from './drawOfferedRow.ts'
import { drawRow } from './drawRow.ts'
import { countedField, getInlineAddOptionHolder, isCounted } from './inlineQuantity.ts'
import { MZynCardViewForm } from './MZynCardViewForm.ts'
import { isChoice } from './offerRows.ts'
import type { RowColumns } from './rowColumns.ts'

/** What the rows of a list are. */
export interface RowKind {
  /** Of their list. */
  styles?: string
  draw(domID: string, until: AbortSignal): HTMLElement
  /** Where something can be entered, drawn or not. */
  entryRows: EntryRow[]
}

/** Rows that can be chosen, that are counted, or that only lead to their form. */
export function rowKind(editor: Editor, formNo: number, columns: RowColumns, rows: readonly RecordRow[]): RowKind {
  if (editor.details.getFormDetails(formNo)?.scrFlag.toUpperCase() === 'C') return MZynCardViewForm(editor, formNo, columns, rows)
  if (isChoice(editor, formNo)) {
    const described = [...columns.others, ...(columns.amount ? [columns.amount] : [])]
    const entries = described.filter(({ fixed }) => !fixed)
    const notes = described.filter(({ fixed }) => fixed)
    const fields = entries.map(({ name }) => name)
    return {
      draw: (domID, until) => drawOfferedRow(editor, formNo, domID, { entries, notes }, until),
      entryRows: rows.map(({ domID }) => ({ domID, fields })),
    }
  }
  const field = countedField(editor, formNo)
  if (!field) return { draw: (domID, until) => drawRow(editor, formNo, domID, columns, until), entryRows: [] }
  const entryRows: EntryRow[] = rows.filter((row) => isCounted(row, field)).map(({ domID }) => ({ domID, fields: [field] }))
  return {
    entryRows,
    draw(domID, until) {
      // The quantity stands beside the row, not in it: the row is a button itself.
      const both = Object.assign(document.createElement('div'), { className: 'counted' })
      const begin = (): void => void entryRows.push({ domID, fields: [field] })
      both.append(drawRow(editor, formNo, domID, columns, until), getInlineAddOptionHolder(editor, formNo, domID, field, begin, until))
      return both
    },
  }
}
