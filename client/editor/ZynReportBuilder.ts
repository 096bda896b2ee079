import { isOnline } from '../../bridges/phone/network.ts'
import { reportItemChange, reportLookup } from '../../wire/printing/enteredCriteria.ts'
import { ZynAlert } from '../core/frame/popups/ZynAlert.ts'
import { ask } from '../core/requests/ask.ts'
import { readFieldKey } from '../objects/record/fieldKey.ts'
import { text as objects } from '../objects/texts.ts'
import type { EditorWays } from './Editor.ts'
import { performItemChange } from './order/performItemChange.ts'
import { askChangeFields } from './report/askChangeFields.ts'
import { beginReport } from './report/beginReport.ts'
import { entered, writeEntry } from './report/entered.ts'
import { onOk } from './report/onOk.ts'
import { text } from './texts.ts'
import { ZynTransEditor } from './ZynTransEditor.ts'

/** A report: one form says what it is about, and in place of a record there is a document at the end. */
export const ZynReportBuilder: EditorWays = {
  ...ZynTransEditor,
  kind: 'report',
  begin: beginReport,
  askChangeFields,
  lookups: (editor) => ({ lookupList: reportLookup, writeEntry: (except) => writeEntry(editor, except) }),
  // Without a network the form can be filled in all the same: the server hears of it before anything is printed.
  performItemChange: async (editor, field) => (isOnline() || editor.order.press ? performItemChange(editor, field) : 'unheard'),
  askItemChange: (editor, id) =>
    ask(reportItemChange, { ...entered(editor), field: readFieldKey(id).field }, { busy: false, signal: editor.left }),
  presses: { finish: (editor) => (isOnline() ? onOk(editor) : ZynAlert.showAlert(objects.networkRequired)) },
  waits: 'none',
  keepsOldRows: false,
  isForAll: true,
  isPassing: true,
  withoutFields: text.noCriteria,
  drawHeader: () => null,
  drawFurtherForms: undefined,
}
