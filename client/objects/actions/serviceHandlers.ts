import { dirtyDataModels } from '../../../wire/lookups/dirtyDataModels.ts'
import {
  type ChangedColumn,
  type EditedRecord,
  formServiceHandler,
  recordServiceHandler,
  rowServiceHandler,
  type ServiceCall,
} from '../../../wire/records/serviceHandler.ts'
import { tell } from '../../core/news.ts'
import { type Answer, ask, type Manner } from '../../core/requests/ask.ts'
import { ObjDetails } from '../details/ObjDetails.ts'

/** Runs an action of a row of a feed. */
export function callServiceHandler(call: ServiceCall, manner?: Manner): Promise<Answer<ChangedColumn | undefined>>
/** Runs it for the record of an editor, with all that has been entered where that is given. The reply to "3" is what its form shows next. */
export function callServiceHandler(call: ServiceCall & { record: EditedRecord; xml?: string }, manner?: Manner): Promise<Answer<string>>
export async function callServiceHandler(
  call: ServiceCall & { record?: EditedRecord; xml?: string },
  manner: Manner = {},
): Promise<Answer<string | ChangedColumn | undefined>> {
  const { record, xml, object, handler } = call
  if (record && xml !== undefined) return ask(formServiceHandler, { ...call, record, xml }, { gates: true, ...manner })
  const answer = await (record ? ask(recordServiceHandler, { ...call, record }, manner) : ask(rowServiceHandler, call, manner))
  if (answer.kind !== 'reply') return answer
  // What the reply to "3" tells is for the open form alone.
  if (record && handler === '3') return answer
  // Of a record that an editor holds the server doesn't say what it has set.
  tell('records changed', { object, keys: call.keys, ...(!record && (answer.reply as ChangedColumn | undefined)) })
  if (record) void ask(dirtyDataModels, { object, forms: ObjDetails.getObjDetails(object).forms.length }, { busy: false })
  return answer
}
