import { isOnline } from '../../../bridges/phone/network.ts'
import { queryText } from '../../../kit/requests/queryText.ts'
import type { Exchange } from '../../../wire/exchange.ts'
import type { FormRows } from '../../../wire/records/formRows.ts'
import { type EditedForm, newRecordData, recordData } from '../../../wire/records/recordData.ts'
import { type Answer, ask, type Manner } from '../../core/requests/ask.ts'
import { caller } from '../../core/requests/caller.ts'
import { findNetworkProblem } from '../../core/requests/gates.ts'
import type { RecordStep } from '../../core/requests/records.ts'
import { session } from '../../core/session.ts'
import { connectionKey } from '../../core/storage/connectionKey.ts'
import { StorageKeyBuilder } from '../../objects/lookup/StorageKeyBuilder.ts'
import { keepBlankForm, renewDay } from '../../offline/entry/blankForm.ts'
import type { Editor } from '../Editor.ts'
import { leaveToPhone, takeOver } from './leaveToPhone.ts'
import { noteSeen, seenKey } from './seenRecords.ts'

type RowRequest = EditedForm & { domID: string }

/** What each request of an editor tells the server: the record, and the form in question. */
export const editedForm = ({ entry, details, editorId, mode, keys }: Editor, form: number): EditedForm => ({
  object: entry.object.name,
  form,
  formType: details.getFormDetails(form)?.formType ?? '',
  editorId,
  mode,
  keys,
})

/**
 * The server answers as long as it can be reached, then the phone. `isLocal`: the step needs nothing that isn't here already, as the end
 * of a record.
 */
export function stepManner(editor: Editor, step: Omit<RecordStep, 'object'>, isLocal = step.step === 'finish'): Manner {
  const { entry, editorId, mode, keys, left } = editor
  const record = { object: entry.object.name, editorId, mode, keys, ...step }
  const online = !leaveToPhone(editor, isLocal)
  return { gates: true, signal: left, record, online, takeOver: () => takeOver(editor, isLocal) }
}

/** The editors whose last step the server hasn't answered. */
const unanswered = new WeakSet<Editor>()

/**
 * A phone may find a network behind which there is no server: whoever tries a step once more goes on as he would without a network. `send` asks
 * whoever answers now.
 */
export async function orByPhone<Reply>(editor: Editor, send: () => Promise<Answer<Reply>>): Promise<Answer<Reply>> {
  const answer = await send()
  const isRepeated = unanswered.delete(editor)
  // A server that has failed on a page is there: it may be well again at the next try, and knows the prices.
  if (answer.kind !== 'failed' || answer.status === 500 || editor.isOffline) return answer
  if (isRepeated && takeOver(editor)) return send()
  unanswered.add(editor)
  return answer
}

/** Sends a step of the record, after what the server has missed of it. */
export const askStep = <Args, Reply>(
  editor: Editor,
  exchange: Exchange<Args, Reply>,
  args: Args,
  step: Omit<RecordStep, 'object'>,
): Promise<Answer<Reply>> =>
  orByPhone(editor, async () => (await editor.ways.catchUp?.(editor)) ?? ask(exchange, args, stepManner(editor, step)))

type AskedRows = [editor: Editor, request: RowRequest, step: Omit<RecordStep, 'object'>, exchange?: Exchange<RowRequest, FormRows>]

/** Asks for the rows of a record, or for a new row. Both are kept for the time without a network. */
export const askRows = (...asked: AskedRows): Promise<Answer<FormRows>> => orByPhone(asked[0], () => findRows(...asked))

async function findRows(...[editor, request, step, given]: AskedRows): Promise<Answer<FormRows>> {
  const exchange = given ?? (request.mode === 'A' ? newRecordData : recordData)
  const obstacle = await editor.ways.catchUp?.(editor)
  if (obstacle) return obstacle
  const manner = stepManner(editor, step)
  const isNew = request.mode === 'A' && manner.online
  // Under the key itself lie the rows from which the user of a form may choose.
  const keep = isNew ? keptRowsKey(editor, request.form, exchange, request)?.concat('_ADD') : manner.online ? seenKey(request) : undefined
  // What the server has kept in a record or put into a new row may be another tomorrow: the copy serves only where there is no network.
  const fresh = keep !== undefined && isOnline() && !(await findNetworkProblem())
  const answer = await ask(exchange, request, { ...manner, keep, fresh, dated: isNew })
  if (keep && !isNew && answer.kind === 'reply' && !answer.stored) void noteSeen(keep)
  if (!isNew || editor.isOffline || answer.kind !== 'reply' || answer.reply.kind !== 'rows') return answer
  const { xml } = answer.reply
  if (answer.stored) return { ...answer, reply: { kind: 'rows', xml: renewDay(xml, new Date(answer.at ?? Date.now())) } }
  await keepBlankForm(request.object, request.form, xml)
  return answer
}

/** Where phones keep what a form is given, if the form says which values of the request tell one reply from another. */
export function keptRowsKey<Args>(
  { details, ways }: Editor,
  form: number,
  { parameters }: Pick<Exchange<Args, unknown>, 'parameters'>,
  request: Args,
): string | undefined {
  if (session.page.callerInterface !== 'MOBILE' || !ways.keepsNewRows) return undefined
  const key = new StorageKeyBuilder(details).getStorageKey(form, queryText(parameters(request, caller())))
  // The server fills a new row for its user: another one has other values.
  return key && connectionKey(`${session.user.userID}_${key}`)
}
