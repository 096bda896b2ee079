import { isOnline } from '../../../../bridges/phone/network.ts'
import type { Exchange } from '../../../../wire/exchange.ts'
import { confirmRows as confirmList, confirmRow } from '../../../../wire/records/confirmRows.ts'
import { detailParameters, isChosen } from '../../../../wire/records/detailXml.ts'
import type { FormRows } from '../../../../wire/records/formRows.ts'
import { ask, type Manner } from '../../../core/requests/ask.ts'
import type { RecordRow } from '../../../objects/record/RowStore.ts'
import type { Editor } from '../../Editor.ts'
import { reckonAgain } from '../../order/applyScriptAnswer.ts'
import type { Outcome } from '../../order/order.ts'
import { leaveToPhone } from '../../requests/leaveToPhone.ts'
import { editedForm } from '../../requests/requests.ts'
import { settleAnswer } from '../../requests/settleAnswer.ts'
import { takeRows } from '../store/takeRows.ts'

/** The rows as the server has accepted them: unless something has changed since, they aren't sent once more. */
const accepted = new WeakMap<RecordRow, string>()

const write = ({ model, entry }: Editor, row: RecordRow): string => model.getWizardDetailXml(entry.object.name, row.form, row.domID)

/**
 * Has the server look at what the user has changed in a row, or in a list that he fills in. False: it has something against it, and the
 * user has been led there. A server that can't be reached holds nobody up: the finish checks everything again.
 */
export async function confirmRows(editor: Editor): Promise<boolean> {
  const { place, rows, mode } = editor
  if (mode === 'V' || !('before' in place) || !place.before) return true
  const { formNo: form, before } = place
  const isOther = ({ domID }: RecordRow): boolean => !rows.isAsBefore(before.rows, form, domID)
  if (place.kind === 'rows') return confirmListed(editor, form, rows.choiceOf(form, place.parent).filter(isOther))

  const row = rows.get(form, place.domID)
  if (!row || !isOther(row)) return true
  const key = row.fields.get(editor.details.getFormDetails(form)?.parentKeyCol ?? '')?.value ?? ''
  const request = { ...editedForm(editor, form), domID: row.domID, key, fields: detailParameters([row]), detail: write(editor, row) }
  return send(editor, [row], confirmRow, request)
}

/** The same for one row that has been chosen or given up, while its user goes on. */
export async function confirmChoice(editor: Editor, form: number, domID: string): Promise<Outcome> {
  const row = editor.rows.get(form, domID)
  return !row || (await confirmListed(editor, form, [row], { busy: false })) ? 'done' : 'refused'
}

async function confirmListed(editor: Editor, form: number, rows: readonly RecordRow[], manner?: Manner): Promise<boolean> {
  const { entry, editorId } = editor
  const changed = rows.filter((row) => accepted.get(row) !== write(editor, row))
  for (const action of ['DESELECT', 'VALIDATE'] as const) {
    const some = changed.filter((row) => isChosen(row) === (action === 'VALIDATE'))
    const details = some.map((row) => write(editor, row)).join('')
    const request = { object: entry.object.name, form, editorId, action, details }
    if (some.length && !(await send(editor, some, confirmList, request, manner))) return false
  }
  return true
}

async function send<Args>(
  editor: Editor,
  rows: readonly RecordRow[],
  exchange: Exchange<Args, FormRows>,
  request: Args,
  manner: Manner = {},
): Promise<boolean> {
  const { model, left } = editor
  if (leaveToPhone(editor) || !isOnline()) return true
  const since = model.leaving()
  const answer = await ask(exchange, request, { ...manner, signal: left })
  // Of a list that was cancelled meanwhile the answer would choose rows anew.
  const isCancelled = rows.some((row) => model.getRow(row.form, row.domID) !== row)
  if (left.aborted || isCancelled || answer.kind === 'signed out') return false
  if (answer.kind === 'failed' || answer.kind === 'not sent') return true
  const reply = await settleAnswer(editor, exchange, answer, rows[0])
  if (!reply) return false
  const asked = rows.map(({ domID }) => domID)
  if (reply.kind === 'rows') {
    takeRows(editor, rows[0]!.form, asked, reply.xml, since)
    for (const row of rows) reckonAgain(editor, row, since)
  }
  // What has been typed into a row since is still to be looked at.
  const isSeen = ({ fields }: RecordRow): boolean => [...fields.values()].every(({ changed = 0 }) => changed <= since)
  for (const row of rows.filter(isSeen)) accepted.set(row, write(editor, row))
  return true
}
