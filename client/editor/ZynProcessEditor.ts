import { isOnline } from '../../bridges/phone/network.ts'
import type { Exchange } from '../../wire/exchange.ts'
import { filterNonDeletedDetails } from '../../wire/records/detailFilters.ts'
import { type Finish, type FinishReply, finishWizard } from '../../wire/records/finishTransaction.ts'
import { rowsOf } from '../../wire/records/formRows.ts'
import { processItemChange } from '../../wire/records/itemChange.ts'
import { readRecordRows } from '../../wire/records/recordRows.ts'
import { ZynAlert } from '../core/frame/popups/ZynAlert.ts'
import { ask } from '../core/requests/ask.ts'
import { readFieldKey } from '../objects/record/fieldKey.ts'
import { ProcessFormData } from '../objects/record/ProcessFormData.ts'
import { text as objects } from '../objects/texts.ts'
import type { EditorWays } from './Editor.ts'
import { keyInfoHeader } from './place/headerTransactionLableWidget.ts'
import { wizardHeader } from './place/wizardHeader.ts'
import { onFinish } from './steps/onFinish.ts'
import { ZynWizardEditor } from './ZynWizardEditor.ts'

/** A process works on the rows that are selected in its forms; the server hears of no others. */
function selectedRows({ object, details }: Finish): string {
  const selected = new ProcessFormData(object)
  const forms = new Set(readRecordRows(details).map(({ form }) => form))
  for (const form of forms) selected.setFormDetails(form, filterNonDeletedDetails(details, form))
  return selected.rows.join('')
}

const finishProcess: Exchange<Finish, FinishReply> = {
  ...finishWizard,
  parameters: (finish, caller) => finishWizard.parameters({ ...finish, details: selectedRows(finish) }, caller),
}

/**
 * What processes do in their own way: the server that runs them is another one than that of transactions. Their pages are those of
 * wizards.
 */
export const ZynProcessEditor: EditorWays = {
  ...ZynWizardEditor,
  kind: 'process',
  isForAll: true,
  askItemChange({ entry, editorId, model, left }, id) {
    const { form, domID, field } = readFieldKey(id)
    const object = entry.object.name
    const detail = model.getWizardDetailXml(object, form, domID)
    const header = model.getChangeSetHeader(object, form, field)
    return ask(processItemChange, { object, form, editorId, field, domID, detail, header }, { busy: false, signal: left })
  },
  presses: {
    ...ZynWizardEditor.presses,
    finish: (editor) => (isOnline() ? onFinish(editor) : ZynAlert.showAlert(objects.networkRequired)),
  },
  finish: finishProcess,
  // A process works on what the server has now: tomorrow it would do something else.
  waits: 'none',
  summaryRows: rowsOf,
  drawHeader: (editor) => wizardHeader(editor, keyInfoHeader(editor)),
}
