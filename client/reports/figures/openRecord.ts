/*
 * Opens the record behind a row in the editor, once the row has a value for each key column and
 * `entryOf` finds the object.
 */
import type { FigureRow } from '../../../wire/figures/componentData.ts'
import type { ReportComponent } from '../../../wire/figures/reportMetadata.ts'
import { currentPage } from '../../core/frame/pages.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { openScreen } from '../../core/screens.ts'
import { session } from '../../core/session.ts'
import { entryOf } from '../../objects/details/entryOf.ts'
import { text } from '../texts.ts'

/** The record that a row of figures is about, over the dashboard. */
export async function openRecord({ object, keyColumn }: ReportComponent, row: FigureRow): Promise<void> {
  // A column that the row lacks gives an empty key, and a single empty one stops the opening with
  // a message.
  const keys = keyColumn.split(',').map((name) => row[name.trim()] ?? '')
  if (!keys.every(Boolean)) return ZynAlert.showAlert(text.noLinkedRecord)
  const entry = await entryOf(object)
  if (!entry) return
  session.currentContext = 'Dashboard'
  // Each key ends in a colon, the last one too: "A" and "B" become "A:B:".
  await openScreen('editor', { object: entry, mode: 'V', keys: keys.map((key) => `${key}:`).join('') }, currentPage())
}
