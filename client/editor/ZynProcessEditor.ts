import { rowsOf } from '../../wire/records/formRows.ts'
import { processItemChange } from '../../wire/records/itemChange.ts'
import { ask } from '../core/requests/ask.ts'
import { readFieldKey } from '../objects/record/fieldKey.ts'
import type { EditorWays } from './Editor.ts'
import { performItemChange } from './order/performItemChange.ts'
import { keyInfoHeader } from './place/headerTransactionLableWidget.ts'

/**
 * What processes do in their own way: the server that runs them is another one than that of transactions. Their pages are those of
 * wizards.
 */
export const ZynProcessEditor = {
  kind: 'process',
  performItemChange,
  askItemChange({ entry, editorId, model, left }, id) {
    const { form, domID, field } = readFieldKey(id)
    const object = entry.object.name
    const detail = model.getWizardDetailXml(object, form, domID)
    const header = model.getChangeSetHeader(object, form, field)
    return ask(processItemChange, { object, form, editorId, field, domID, detail, header }, { busy: false, signal: left })
  },
  summaryRows: rowsOf,
  drawHeader: keyInfoHeader,
} satisfies Partial<EditorWays>
