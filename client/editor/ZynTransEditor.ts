import { itemChange } from '../../wire/itemChange.ts'
import { ask } from '../core/ask.ts'
import { readFieldKey } from '../objects/fieldKey.ts'
import type { EditorWays } from './Editor.ts'
import { headerTransactionLableWidget } from './headerTransactionLableWidget.ts'
import { onAddClick } from './onAddClick.ts'
import { onFinish } from './onFinish.ts'
import { onNext } from './onNext.ts'
import { onPrevious } from './onPrevious.ts'
import { performItemChange } from './ParentUtil/performItemChange.ts'
import { onCancel, onDelete, onDone, onOpen } from './rowPresses.ts'

/** The editor of transactions: form by form, and at the end everything at once. */
export const ZynTransEditor: EditorWays = {
  kind: 'transaction',
  performItemChange,
  askItemChange({ entry, editorId, model, left }, id) {
    const { form, domID, field } = readFieldKey(id)
    const object = entry.object.name
    const detail = model.getWizardDetailXml(object, form, domID)
    // The user goes on typing meanwhile.
    return ask(itemChange, { object, form, editorId, field, domID, detail }, { busy: false, signal: left })
  },
  presses: {
    ...{ next: onNext, previous: onPrevious, add: onAddClick, finish: onFinish },
    ...{ open: onOpen, done: onDone, save: onDone, cancel: onCancel, delete: onDelete },
  },
  drawHeader: headerTransactionLableWidget,
}
