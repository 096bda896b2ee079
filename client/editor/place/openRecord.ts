import { isOnline } from '../../../bridges/phone/network.ts'
import { logged } from '../../../kit/log.ts'
import { waitInPlace } from '../../../kit/popups/busy.ts'
import { text as frame } from '../../core/texts.ts'
import { getStartForm } from '../../objects/details/startForm.ts'
import { newEditorId } from '../../objects/record/newEditorId.ts'
import { text as objects } from '../../objects/texts.ts'
import { offlineStore } from '../../offline/queue/offlineStore.ts'
import { idOf } from '../../offline/queue/queue.ts'
import type { Editor } from '../Editor.ts'
import { loadObjectScript } from '../order/objectScript.ts'
import { beginTransaction } from '../requests/leaveToPhone.ts'
import { describeObject, loadLayouts, needLayout } from '../requests/loadLayouts.ts'
import { populateItemChangeFields } from '../requests/populateItemChangeFields.ts'
import { showKeptRefusal } from '../requests/sendKept.ts'
import { text } from '../texts.ts'
import { mayEnter } from './mayEnter.ts'
import { showForm } from './showForm.ts'
import { endPlace, showBroken } from './showPlace.ts'

/** From the description of the object to the first form, which doesn't wait for the layouts of the others. What can't be had is told, with another try. */
export const openRecord = (editor: Editor): Promise<void> => open(editor, describe)

/** The same editor with a new, empty record and an editor id of its own. */
export function startAnew(editor: Editor): Promise<void> {
  endPlace(editor)
  editor.mode = 'A'
  editor.startForm = getStartForm(editor.details, true)
  editor.keys = ''
  editor.editorId = newEditorId()
  forget(editor)
  return open(editor, async () => (mayEnter(editor) ? editor.ways.begin(editor) : objects.notAddable))
}

/** Nothing has been entered yet. Whether the phone answers for the server is found out anew; what waits on this phone stays open here. */
function forget(editor: Editor): void {
  for (const { no } of editor.details.forms) editor.model.clear(Number(no))
  editor.subFormRows.protectedKeys.clear()
  editor.isOutdated = false
  // What was looked for among the rows of the last record would hide those of this one.
  editor.search = undefined
  editor.sidePanels.clear()
  beginTransaction(editor, offlineStore.find(idOf(editor.entry.object.name, editor.editorId)))
}

async function open(editor: Editor, load: (editor: Editor) => Promise<string>): Promise<void> {
  if (editor.place.kind !== 'opening') {
    editor.place = { kind: 'opening' }
    editor.redraw()
  }
  const problem = (await logged('ZynParentEditor', 'open', () => waitInPlace(() => load(editor)))) ?? text.notLoaded
  if (editor.left.aborted) return
  const isAway = problem === text.notLoaded && !isOnline()
  const again = (): void => {
    forget(editor)
    void open(editor, load)
  }
  if (problem) return showBroken(editor, isAway ? frame.notLoaded : problem, again)
  editor.model.settle()
  showForm(editor, editor.startForm ?? 1)
  editor.ways.opened?.(editor)
  await showKeptRefusal(editor)
}

async function describe(editor: Editor): Promise<string> {
  if (!(await describeObject(editor))) return text.notLoaded
  // Not every way to a record knows what may be done with it.
  if (!mayEnter(editor)) {
    if (editor.mode === 'A') return objects.notAddable
    editor.mode = 'V'
  }
  editor.startForm ??= getStartForm(editor.details, editor.mode === 'A')
  const [hasLayout, script, hasFields, problem] = await Promise.all([
    needLayout(editor, editor.startForm),
    loadObjectScript(editor.entry),
    populateItemChangeFields(editor),
    editor.ways.begin(editor),
  ])
  editor.script = script
  if (!hasLayout || !hasFields) return text.notLoaded
  if (!problem) loadLayouts(editor)
  return problem
}
