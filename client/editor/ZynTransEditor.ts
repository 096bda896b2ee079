/*
 * Gathers the functions and switches by which an editor handles a transaction, from loading the
 * record through item changes and button presses to sending it off. Wizards and reports spread
 * this object and replace single entries, and processes inherit it through the wizard, so a change
 * here reaches each kind that doesn't override that entry. The functions keep no state here: what
 * they need comes in with the editor they are given.
 */
import { filterNonDeletedDetails } from '../../wire/records/detailFilters.ts'
import { finishTransaction } from '../../wire/records/finishTransaction.ts'
import { itemChange } from '../../wire/records/itemChange.ts'
import { newRecordData } from '../../wire/records/recordData.ts'
import { ask } from '../core/requests/ask.ts'
import { fillsForm } from '../objects/actions/performAction.ts'
import { readFieldKey } from '../objects/record/fieldKey.ts'
import type { EditorWays } from './Editor.ts'
import { performItemChange } from './order/performItemChange.ts'
import { headerTransactionLableWidget } from './place/headerTransactionLableWidget.ts'
import { loadRecord } from './requests/loadRecord.ts'
import { getDetailFormsLink } from './rows/subForms.ts'
import { onAddClick } from './steps/onAddClick.ts'
import { onFinish } from './steps/onFinish.ts'
import { onNext } from './steps/onNext.ts'
import { onPrevious } from './steps/onPrevious.ts'
import { pasteRows } from './steps/pasteRows.ts'
import { onCancel, onDelete, onDeselect, onDone, onOpen } from './steps/rowPresses.ts'
import { onRecalculate } from './taxes/onRecalculate.ts'
import { callServiceHandler4New } from './userAction/callServiceHandler4New.ts'
import { fillFormByAction } from './userAction/fillFormByAction.ts'

/** The editor of transactions: form by form, and at the end everything at once. */
export const ZynTransEditor: EditorWays = {
  kind: 'transaction',
  begin: loadRecord,
  performItemChange,
  // The field's key yields form, row and field name, and the row's XML is taken from the model at
  // the moment of asking. Aborting `left` ends the request, so no answer is awaited for an editor
  // that has been left.
  askItemChange({ entry, editorId, model, left }, id) {
    const { form, domID, field } = readFieldKey(id)
    const object = entry.object.name
    const detail = model.getWizardDetailXml(object, form, domID)
    // The user goes on typing meanwhile.
    return ask(itemChange, { object, form, editorId, field, domID, detail }, { busy: false, signal: left })
  },
  presses: {
    next: onNext,
    previous: onPrevious,
    add: onAddClick,
    finish: onFinish,
    open: onOpen,
    done: onDone,
    save: onDone,
    cancel: onCancel,
    delete: onDelete,
    deselect: onDeselect,
    recalculate: onRecalculate,
    paste: pasteRows,
    // A press without an action, or with one that fills no form, goes to callServiceHandler4New.
    // Both handlers take the same two arguments.
    action: (editor, press) => (press.action && fillsForm(press.action) ? fillFormByAction : callServiceHandler4New)(editor, press),
  },
  newRow: newRecordData,
  keepsNewRows: true,
  finish: finishTransaction,
  waits: 'offline objects',
  summaryRows: filterNonDeletedDetails,
  keepsOldRows: true,
  drawHeader: headerTransactionLableWidget,
  drawFurtherForms: getDetailFormsLink,
}
