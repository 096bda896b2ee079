import { processItemChange } from '../../wire/itemChange.ts'
import { ask } from '../core/ask.ts'
import { readFieldKey } from '../objects/fieldKey.ts'
import type { EditorWays } from './Editor.ts'
import { headerTransactionLableWidget } from './headerTransactionLableWidget.ts'
import { performItemChange } from './ParentUtil/performItemChange.ts'

/** The editor of processes: the server that runs them is another one than that of transactions. */
export const ZynProcessEditor: EditorWays = {
  kind: 'process',
  performItemChange,
  askItemChange({ entry, editorId, model, left }, id) {
    const { form, domID, field } = readFieldKey(id)
    const object = entry.object.name
    const detail = model.getWizardDetailXml(object, form, domID)
    const header = model.getChangeSetHeader(object, form, field)
    return ask(processItemChange, { object, form, editorId, field, domID, detail, header }, { busy: false, signal: left })
  },
  presses: {},
  drawHeader: headerTransactionLableWidget,
}
