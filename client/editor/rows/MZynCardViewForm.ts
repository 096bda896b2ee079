import type { RecordRow } from '../../objects/record/RowStore.ts'
import type { Editor } from '../Editor.ts'
import { isChoice } from './choice/offerRows.ts'
import type { RowColumns } from './rowColumns.ts'
import type { RowKind } from './rowKind.ts'
import { ZynCardFeedTile } from './ZynCardFeedTile.ts'

/**
 * The rows of a form as cards. What is to be filled in stands in the form of each row, and is checked from here, too: who ticks a card
 * needn't have opened it.
 */
export function MZynCardViewForm(editor: Editor, formNo: number, { amount, others }: RowColumns, rows: readonly RecordRow[]): RowKind {
  const notes = amount ? [...others, amount] : others
  return {
    styles: 'content-cards',
    draw: (domID, until) => ZynCardFeedTile(editor, formNo, domID, notes, until),
    entryRows: isChoice(editor, formNo) ? rows.map(({ domID }) => ({ domID })) : [],
  }
}
