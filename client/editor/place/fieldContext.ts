/*
 * Gives the inputs of one row what they need to work. Mode, keys and column names are read once,
 * when this is called, while the callbacks ask the editor afresh each time. Through `changed` and
 * `awaitLookup` an input hands its news back to the editor.
 */
import { isChosen } from '../../../wire/records/detailXml.ts'
import type { FieldContext } from '../../fields/FieldContext.ts'
import { readFieldKey } from '../../objects/record/fieldKey.ts'
import type { Editor } from '../Editor.ts'
import { fieldChanged } from '../order/fieldChanged.ts'
import { awaitLookup } from '../order/runOrder.ts'
import { answersAlone } from '../requests/leaveToPhone.ts'
import { parentRow } from '../rows/store/parentRow.ts'

/** What the fields of a row know of their record, in a form of its own and in a list. */
export function fieldContext(editor: Editor, formNo: number, domID: string, until: AbortSignal): FieldContext {
  const { model, mode, entry, editorId, keys, rows, ways, layouts } = editor
  return {
    model,
    isViewed: mode === 'V',
    until,
    record: {
      object: entry.object.name,
      editorId,
      keys,
      mode,
      columns: layouts?.columnsOf(formNo).map(({ name }) => name),
      parentRow: () => parentRow(editor, formNo, domID),
      ...ways.lookups?.(editor),
    },
    changed: (...change) => fieldChanged(editor, ...change),
    asksServer: (field) => !answersAlone(editor) && Boolean(editor.itemChangeFields.get(formNo)?.includes(readFieldKey(field).field)),
    awaitLookup: (coming) => awaitLookup(editor, coming),
    // True only for a row that exists and isn't chosen; for a row that is gone the answer is
    // false.
    mayStayEmpty() {
      const row = rows.get(formNo, domID)
      return row !== undefined && !isChosen(row)
    },
  }
}
