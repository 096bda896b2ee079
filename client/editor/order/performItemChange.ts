import { isOnline } from '../../../bridges/phone/network.ts'
import { normalDomID, readDetails } from '../../../wire/records/detailXml.ts'
import { type FormRows, nameRows } from '../../../wire/records/formRows.ts'
import { itemChange } from '../../../wire/records/itemChange.ts'
import { taxForm, taxItemChange } from '../../../wire/records/taxes.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { Answer } from '../../core/requests/ask.ts'
import { text as frame } from '../../core/texts.ts'
import { type FieldId, readFieldKey } from '../../objects/record/fieldKey.ts'
import { text as objects } from '../../objects/texts.ts'
import type { Editor } from '../Editor.ts'
import { openFields } from '../place/openFields.ts'
import { leaveToPhone, takeOver } from '../requests/leaveToPhone.ts'
import { settleRefusal } from '../requests/settleRefusal.ts'
import { confirmChoice } from '../rows/choice/confirmRows.ts'
import { takeRows } from '../rows/store/takeRows.ts'
import { askTaxChange } from '../taxes/askTaxChange.ts'
import { reckonAgain } from './applyScriptAnswer.ts'
import { type Change, readChange, takeCells, textsBeside } from './changedCell.ts'
import { type Outcome, told } from './order.ts'
import { scriptCall } from './scriptCall.ts'

/** No answer, or the answer of a gateway in front of the server. */
const unreached = [0, 502, 503, 504]
/** The server has failed, or something else has come in the place of its answer, such as the login of a guest network. */
const broken = [200, 500]
/** The changes on which the server has failed the last time. */
const failing = new WeakMap<Editor, Set<FieldId>>()

/** Whether the server has failed on the same change before: its rules may be broken, and then nobody gets any further by waiting for it. */
function failsAgain(editor: Editor, id: FieldId, isFailing: boolean): boolean {
  const fields = failing.get(editor) ?? new Set()
  failing.set(editor, fields)
  const before = fields.delete(id)
  if (isFailing) fields.add(id)
  return isFailing && before
}

/** Has the server say what follows from the new value of a field, and applies it. */
export async function performItemChange(editor: Editor, id: FieldId): Promise<Outcome> {
  const { model, place, left, ways } = editor
  const change = readChange(editor, id)
  const { form, domID, field } = change
  if (field === 'select' || field === 'deselect') return confirmChoice(editor, form, domID)
  const row = model.getRow(form, domID)
  const isEnd = editor.order.press?.event === 'finish'
  // The record may have been booked while the change waited, or the row deleted. Without a network the object's own rules must do.
  if (!('formNo' in place) || !row || leaveToPhone(editor, isEnd)) return 'done'
  if (!isOnline()) return failed(editor, isEnd ? objects.networkRequired : frame.poorNetwork)

  const since = editor.order.moments[id]
  const entered = (): string => [...row.fields].map(([name, { changed, value }]) => changed && `${name} ${changed} ${value}`).join('\n')
  const sent = entered()
  const sentAt = model.leaving()
  const answer = await (form === taxForm ? askTaxChange : ways.askItemChange)(editor, `Detail${form}.${domID}.${field}`)
  // The page was left, or the row deleted or cancelled: the answer is of no use.
  if (left.aborted || model.getRow(form, domID) !== row) return 'refused'
  if (answer.kind === 'failed' && unreached.includes(answer.status)) {
    // A phone may find a network behind which there is no server: whoever wants to go on does so as he would without one.
    const isAway = failsAgain(editor, id, true) && editor.order.press !== undefined
    return isAway && takeOver(editor, isEnd) ? 'done' : failed(editor, answer.message)
  }
  if (answer.kind === 'signed out' || answer.kind === 'not sent') return 'unheard'
  const isBroken = answer.kind === 'failed' && broken.includes(answer.status)
  if (failsAgain(editor, id, isBroken)) {
    editor.isOutdated = true
    return 'skipped'
  }
  if (isBroken) {
    editor.isOutdated = true
    return failed(editor, answer.message)
  }
  const rows = answer.kind === 'reply' ? answer.reply : await settle(editor, change, answer)
  // The same may wait to be sent a second time, with the changes of a new row: its user would read the same error twice. Who has chosen something
  // else meanwhile, and then the same again, needs another answer: this one spares what came with his choice.
  if (entered() === sent) editor.order = told(editor.order, id)
  editor.isOutdated = !rows
  if (!rows) return 'refused'
  const before = textsBeside(editor, change)
  if (rows.kind === 'rows') {
    takeAnswer(editor, change, rows.xml, since)
    reckonAgain(editor, change, sentAt)
  }
  // Many answers have no more than the price: only where the texts are others, too, they are those of the new value.
  if (textsBeside(editor, change) !== before) model.noteMatch(id)
  editor.script?.postItemchangeData(scriptCall(editor, id))
  return 'done'
}

/** What was entered meanwhile stays, but not in a field that is closed by the answer: nobody could mend it there any more. */
function takeAnswer(editor: Editor, change: Change, answer: string, since?: number): void {
  const { model, order } = editor
  const { form, domID } = change
  const open = openFields(editor, domID)
  const said = takeCells(editor, change, answer)
  takeRows(editor, form, domID, said, since)
  const closed = open.filter(({ id }) => model.get(id).protect || !model.get(id).visible)
  // The answer to a further change may open it again.
  if (!closed.length || order.changes.length) return
  const row = readDetails(nameRows(said, form, [domID]), form).find((one) => normalDomID(one.domID) === normalDomID(domID))
  model.take(closed.flatMap(({ id, name }) => (row?.fields.has(name) ? [[id, { value: row.fields.get(name)!.value }] as const] : [])))
}

/** The user is told of the network once, and again when he wants to go on: an alert after every field would keep him from his work. */
async function failed({ order, endWait }: Editor, message: string): Promise<Outcome> {
  endWait?.()
  if (!order.unheard.length || order.press) await ZynAlert.showAlert(message)
  return 'unheard'
}

/** Tells what the server has against a change. A warning comes with the rows that apply once it is confirmed: they come back. */
async function settle(editor: Editor, { form, field, domID, cell }: Change, answer: Answer<FormRows>): Promise<FormRows | undefined> {
  editor.endWait?.()
  if (answer.kind === 'failed') await ZynAlert.showAlert(answer.message)
  if (answer.kind !== 'refused') return undefined
  // A bare "no" is of interest only to somebody who waits for the answer.
  if (!answer.errors.length && !editor.order.press) return undefined
  // An error that names no field is about the field that has changed; that of a cell is shown at its table.
  const isOther = (named?: string): boolean => Boolean(named) && !(cell && named === field)
  const place = { field: cell ? readFieldKey(cell.table).field : field, domID }
  const errors = answer.errors.map((error) => (isOther(error.field) ? error : { ...error, ...place }))
  return (await settleRefusal(editor, { ...answer, errors }, { form, domID }))
    ? (form === taxForm ? taxItemChange : itemChange).read(answer.text)
    : undefined
}
