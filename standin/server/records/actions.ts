/*
 * Runs an action that an object defines on one record of a visitor, under either of two servlet
 * names. Object, action, record and the action's own conditions are checked in that order before
 * anything is written, so a refusal leaves the record untouched.
 */
import { writeChangedColumn } from '../../../wire/records/serviceHandler.ts'
import type { Asked, SessionAnswers } from '../answers.ts'
import { findObject, recordsFor } from '../businessData.ts'
import { serviceCode } from '../details/descriptions.ts'
import { errorReply } from '../errors.ts'
import { messagesOf } from './conditions.ts'

const refuse = (why: string): string => errorReply.named('E', why)

/** Runs an action on one record, and names the column that shows what came of it. */
function runAction({ visitor, values: { OBJ_NAME, SERVICE_CODE, REF_ID = '' } }: Asked): string {
  const object = findObject(OBJ_NAME)
  const action = object?.actions?.find((one) => serviceCode(one) === SERVICE_CODE)
  if (!object || !action) return refuse(`"${OBJ_NAME}" has no action "${SERVICE_CODE}".`)
  const records = recordsFor(visitor, object.code)
  const record = records.whole(REF_ID)
  if (!record) return refuse(`There is no record "${REF_ID}".`)

  const [[row = {}] = [], ...lines] = record
  const [message] = messagesOf(action.refuse, visitor, object.forms[0]!.columns, row)
  if (message) return refuse(message)
  // Deleting takes precedence over setting columns; otherwise the set values replace those of the
  // header and the lines stay as they are.
  if (action.delete) records.delete(REF_ID)
  else records.change([[{ ...row, ...action.set }], ...lines])
  // Only the first column that was set is reported, and empty texts where the action sets none.
  const [column = '', value = ''] = Object.entries(action.set ?? {})[0] ?? []
  return writeChangedColumn({ column, value })
}

export const actions: SessionAnswers = {
  WebWXPServiceHandlerServlet1: runAction,
  WebWXPServiceHandlerServlet2: runAction,
}
