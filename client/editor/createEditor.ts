import type { WallToWallPanel } from '../core/frame/WallToWallPanel.ts'
import { session } from '../core/session.ts'
import { ObjDetails } from '../objects/details/ObjDetails.ts'
import type { EditorEntry } from '../objects/record/EditorEntry.ts'
import { FormDataModel } from '../objects/record/FormDataModel.ts'
import { autoSync } from '../offline/autoSync.ts'
import type { StoredTransaction } from '../offline/StoredTransaction.ts'
import type { Editor, EditorWays } from './Editor.ts'
import { idle } from './order/order.ts'
import { endPlace } from './place/showPlace.ts'
import { beginTransaction } from './requests/worksOffline.ts'
import { SubFormRowStore } from './rows/SubFormRowStore.ts'

const largestNumber = 1_000_000_000

/** By it the server knows a transaction that it has booked already, so no two may have the same. */
export const newEditorId = (): string => session.user.userID + Math.ceil(Math.random() * largestNumber)

type Page = Pick<WallToWallPanel, 'left' | 'refresh' | 'back'>

/** An editor that knows what it is for, and nothing yet of the record. `stored`: it waits on this phone already. */
export function createEditor(entry: EditorEntry, ways: EditorWays, page: Page, stored?: StoredTransaction): Editor {
  const { object, mode, keys } = entry
  const [details, model] = [ObjDetails.getObjDetails(object.name), new FormDataModel()]
  const editor: Editor = {
    ...{ ways, entry, objectType: object.type, details },
    ...{
      ...{ model, subFormRows: new SubFormRowStore({ details, model, entry }) },
      left: page.left,
      redraw: () => page.refresh(),
      leave: () => page.back(),
    },
    ...{
      mode,
      keys,
      editorId: newEditorId(),
      isOffline: false,
      transaction: new AbortController(),
      itemChangeFields: new Map(),
      formNo: 1,
    },
    ...{ place: { kind: 'opening' }, order: idle, isChanged: false },
  }
  beginTransaction(editor, stored)
  const leave = (): void => {
    endPlace(editor)
    editor.transaction.abort()
    // A run that came by has left it out.
    if (stored) void autoSync()
  }
  page.left.addEventListener('abort', leave, { once: true })
  return editor
}
