import { logged } from '../../../kit/log.ts'
import type { Editor } from '../Editor.ts'
import { applyScriptAnswer } from '../order/applyScriptAnswer.ts'
import { enterValue } from '../order/enterValue.ts'
import { orderEnded } from '../order/runOrder.ts'

/** The server has led the user to a page of a wizard: the object's script may fill it in, and close forms that belong to it. */
export function pageOpened(editor: Editor): void {
  const { script, place, mode, entry, details, model } = editor
  if (place.kind !== 'form' || place.before || mode === 'V') return
  const { formNo, domID } = place
  const answer = script?.postItemchangeData({
    formNo,
    domID,
    field: 'default_data_edit',
    value: '',
    detail: model.getEditorXMLFromMap(entry.object.name, formNo),
    formName: details.getFormDetails(formNo)?.formName ?? '',
  })
  if (answer) applyScriptAnswer(editor, { form: formNo, domID }, answer)
}

/** What other values follow from. */
const first = 'locality_code'

/**
 * Enters the values that a wizard was opened with into its first page. Each is sent before the next one is entered, for the server may
 * work out some of them from those before.
 */
export const enterGivenValues = (editor: Editor): unknown => logged('ZynWizardEditor', 'enterGivenValues', () => enter(editor))

async function enter(editor: Editor): Promise<void> {
  const { entry, place, layouts, model, transaction } = editor
  const given = new URLSearchParams(entry.wizard)
  // The next record of this editor has values of its own.
  entry.wizard = undefined
  if (place.kind !== 'form' || editor.mode === 'V') return
  const columns = layouts?.columnsOf(place.formNo) ?? []
  const known = columns
    .filter(({ name }) => given.has(name))
    .sort((one, other) => Number(other.name === first) - Number(one.name === first))
  // What follows from the page's own values is asked as soon as it stands, and comes first.
  await new Promise((resolve) => setTimeout(resolve))
  for (const { name } of known) {
    await orderEnded(editor)
    const field = `Detail${place.formNo}.${place.domID}.${name}` as const
    if (transaction.signal.aborted) return
    if (model.isEntered(field)) continue
    const isUntouched = !model.isChanged
    enterValue(editor, field, given.get(name)!)
    // Nobody is asked whether he wants to give up what he hasn't entered himself.
    if (isUntouched) model.settle()
  }
}
