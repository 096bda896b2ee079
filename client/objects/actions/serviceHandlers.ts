import { dirtyDataModels } from '../../../wire/lookups/dirtyDataModels.ts'
import type { FormRows } from '../../../wire/records/formRows.ts'
import {
  type ChangedColumn,
  type EditedRecord,
  formServiceHandler,
  recordServiceHandler,
  rowServiceHandler,
  type ServiceCall,
} from '../../../wire/records/serviceHandler.ts'
import { tell } from '../../core/news.ts'
import { type Answer, ask } from '../../core/requests/ask.ts'
import { type Changed, change } from '../../core/requests/change.ts'
import type { Way } from '../../core/requests/road.ts'
import { text } from '../../core/texts.ts'
import { ObjDetails } from '../details/ObjDetails.ts'

/** Runs an action of a row of a feed. */
export function callServiceHandler(call: ServiceCall, manner: Way): Promise<Changed<ChangedColumn | undefined>>
/** Runs it for the record of an editor. The reply to "3" is what its form shows next. */
export function callServiceHandler(call: ServiceCall & { record: EditedRecord }, manner: Way): Promise<Changed<string>>
export async function callServiceHandler(
  call: ServiceCall & { record?: EditedRecord },
  way: Way,
): Promise<Changed<string | ChangedColumn | undefined>> {
  const { record, object, handler } = call
  const manner = { ...way, unsure: text.maybeDone }
  const answer = await (record ? change(recordServiceHandler, { ...call, record }, manner) : change(rowServiceHandler, call, manner))
  if (answer.kind !== 'reply' && answer.kind !== 'unknown') return answer
  // What the reply to "3" tells is for the open form alone.
  if (record && handler === '3') return answer
  // Of a record that an editor holds the server doesn't say what it has set, and without an answer nobody knows whether it has.
  const changed = !record && answer.kind === 'reply' ? (answer.reply as ChangedColumn | undefined) : undefined
  tell('records changed', { object, keys: call.keys, ...changed })
  if (record) void ask(dirtyDataModels, { object, forms: ObjDetails.getObjDetails(object).forms.length }, { busy: false })
  return answer
}

/** Has the server work on all that has been entered: the reply is what the form shows next. */
export const callFormServiceHandler = (call: ServiceCall & { record: EditedRecord; xml: string }, manner: Way): Promise<Answer<FormRows>> =>
  ask(formServiceHandler, call, { gates: true, ...manner })
