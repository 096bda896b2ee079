/*
 * Carries out an action on a record for one visitor and replies with a changed column, or with an
 * error that says why not. Object, action and record are looked up first, then the conditions for
 * refusing, so nothing is stored unless all of them pass.
 */
import { holds, readExpression } from '../../kit/expression.ts'
import { writeChangedColumn } from '../../wire/serviceHandler.ts'
import type { Asked, SessionAnswers } from './answers.ts'
import { currentRow, findObject, findRecords } from './businessData.ts'
import { serviceCode } from './descriptions.ts'
import { errorReply } from './errors.ts'

const refuse = (why: string): string => errorReply.named('E', why)

/** Runs an action on one record, and names the column that shows what came of it. */
function runAction({ visitor, values: { OBJ_NAME, SERVICE_CODE, REF_ID = '' } }: Asked): string {
  const object = findObject(OBJ_NAME)
  const action = object?.actions?.find((one) => serviceCode(one) === SERVICE_CODE)
  if (!object || !action) return refuse(`"${OBJ_NAME}" has no action "${SERVICE_CODE}".`)
  const found = findRecords(object.code).find(REF_ID)
  if (!found) return refuse(`There is no record "${REF_ID}".`)

  const row = currentRow(visitor, found)
  // The first condition that holds decides, in the order in which the action lists them.
  const [, message] = Object.entries(action.refuse ?? {}).find(([condition]) => holds(readExpression(condition), row)) ?? []
  if (message) return refuse(message.replace(/\{(\w+)\}/g, (_, column: string) => row[column] ?? ''))
  // Changes are kept per visitor under the record found; earlier ones stay unless this action sets
  // the same column.
  visitor.changes.set(found, { ...visitor.changes.get(found), ...action.set })
  // Only the first column set is reported, even if several were stored.
  const [column = '', value = ''] = Object.entries(action.set ?? {})[0] ?? []
  return writeChangedColumn({ column, value })
}

export const actions: SessionAnswers = {
  WebWXPServiceHandlerServlet1: runAction,
  WebWXPServiceHandlerServlet2: runAction,
}
