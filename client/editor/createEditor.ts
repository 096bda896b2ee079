/*
 * Builds the state of one editor and ties its life to the page that shows it. The row store is
 * shared by the form model, the sub-form rows and the record rows, so they work on the same data.
 * The editor starts at form 1 in an "opening" place, without layouts. When the page's signal
 * aborts, the place is ended and the editor's own transaction is aborted.
 */
import type { WallToWallPanel } from '../core/frame/WallToWallPanel.ts'
import { ObjDetails } from '../objects/details/ObjDetails.ts'
import type { EditorEntry } from '../objects/record/EditorEntry.ts'
import { FormDataModel } from '../objects/record/FormDataModel.ts'
import { newEditorId } from '../objects/record/newEditorId.ts'
import { RowStore } from '../objects/record/RowStore.ts'
import type { StoredTransaction } from '../offline/queue/StoredTransaction.ts'
import { autoSync } from '../offline/sending/autoSync.ts'
import type { Editor, EditorWays, Place } from './Editor.ts'
import { idle } from './order/order.ts'
import { endPlace } from './place/showPlace.ts'
import { beginTransaction } from './requests/leaveToPhone.ts'
import { RecordRows } from './rows/store/RecordRows.ts'
import { SubFormRowStore } from './rows/store/SubFormRowStore.ts'

/** The field that the user is in. */
const typedField = (place: Place): string | null =>
  'over' in place ? (place.element.querySelector('[fieldid]:focus')?.getAttribute('fieldid') ?? null) : null

type Page = Pick<WallToWallPanel, 'left' | 'refresh' | 'back'>

/** An editor that knows what it is for, and nothing yet of the record. `stored`: it waits on this phone already. */
export function createEditor(entry: EditorEntry, ways: EditorWays, page: Page, stored?: StoredTransaction): Editor {
  const { object, mode, keys } = entry
  const details = ObjDetails.getObjDetails(object.name)
  const store = new RowStore()
  // This callback and the two below name `editor` before it is declared. That works as long as
  // they are called later: a call while these objects are being constructed would throw a
  // ReferenceError. Until layouts are there, no field counts as holding several values.
  const model = new FormDataModel(store, (form, field) => editor.layouts?.holdsSeveral(form, field) ?? false)
  const subFormRows = new SubFormRowStore(details, model, store, () => typedField(editor.place))
  const rows = new RecordRows({ details, entry, ways, subFormRows, now: () => editor }, store)
  const editor: Editor = {
    ways,
    entry,
    objectType: object.type,
    details,
    model,
    rows,
    subFormRows,
    sidePanels: new Map(),
    keptOffers: new Set(),
    missingOffers: new Map(),
    left: page.left,
    // A place without `over`, such as the opening one, has nothing of its own to refresh, but the
    // page is refreshed in either case.
    redraw() {
      if ('over' in editor.place) editor.place.refresh?.()
      page.refresh()
    },
    leave: () => page.back(),
    mode,
    keys,
    editorId: newEditorId(),
    isOffline: false,
    transaction: new AbortController(),
    itemChangeFields: new Map(),
    formNo: 1,
    place: { kind: 'opening' },
    order: idle,
    isOutdated: false,
    isCopy: false,
    isSent: false,
  }
  beginTransaction(editor, stored)
  // Clean-up hangs on the page's signal and not on `editor.leave`, which merely calls `page.back`.
  const leave = (): void => {
    endPlace(editor)
    editor.transaction.abort()
    // A synchronisation that ran meanwhile has left this transaction out.
    if (stored) void autoSync()
  }
  page.left.addEventListener('abort', leave, { once: true })
  return editor
}
