import { elementOf, readXml, writeXml } from '../../kit/texts/xml.ts'
import type { ActionInfoBean } from '../details/ActionInfoBean.ts'
import type { Change, Exchange } from '../exchange.ts'
import { readTypedMessages } from '../messages.ts'
import { readYesOrNothing } from '../yesOrNo.ts'
import { ChangeSetEnvelope, writeChangeSetHeader } from './changeSet.ts'
import { type FormRows, noting } from './formRows.ts'

/** An action that code on the server runs. */
export interface ServiceCall {
  object: string
  action: ActionInfoBean
  /** "1", "2", "3": which code, and whether its reply is the form's new data ("3"). */
  handler: string
  /** Names and values of the record's key fields, joined by ":". */
  keyNames: string
  keys: string
  /** The user has confirmed the server's warning, and the same call goes out again. */
  forced?: boolean
}

/** The record that an editor holds. */
export interface EditedRecord {
  editorId: string
  keyValue: string
}

const withoutLastColon = (text: string): string => text.replace(/:$/, '')
const path = ({ handler }: ServiceCall): string => `/vetra/WebWXPServiceHandlerServlet${handler}`

function parameters(call: ServiceCall, editFlag: string, record?: EditedRecord): Record<string, string | undefined> {
  const { object, action, handler, keyNames, keys, forced = false } = call
  const header = { objName: object, objContext: action.objContext, editFlag, keyValue: record?.keyValue ?? '', forcedSave: String(forced) }
  return {
    SERVICE_HANDLER: handler,
    SERVICE_CODE: action.serviceCode,
    OBJ_NAME: object,
    REF_ID: withoutLastColon(keys),
    COMP_TYPE: action.cmpType,
    COMP_NAME: action.cmpName,
    METHOD_NAME: action.metName,
    CHG_STR: ChangeSetEnvelope(writeChangeSetHeader(header)),
    TITLE: action.title,
    ...(record && { CORE_MDL_ID: record.editorId, INTERFACE: 'MOBILE' }),
    isDecode: 'false',
    ...(handler === '2' && keyParameters(keyNames, action)),
    dummyInt: String(Math.random()),
    ACTION_ID: action.actionId,
  }
}

const keyParameters = (keyNames: string, { id }: ActionInfoBean) => ({ PK_FLD_NAMES: withoutLastColon(keyNames), ACTION_CHAR: id })
const editFlagOf = ({ handler }: ServiceCall): string => (handler === '3' ? 'E' : 'A')

/** What an action has set in the record; each may be empty. */
export interface ChangedColumn {
  column: string
  value: string
}

/** For a row of a feed. Nothing when the server names no column. A sentence may say anything: nobody is told that it is done then. */
export const rowServiceHandler: Change<ServiceCall, ChangedColumn | undefined> = {
  needs: 'proof',
  changes: true,
  method: 'POST',
  path,
  parameters: (call) => parameters(call, editFlagOf(call)),
  read(text) {
    const [column, value] = elementOf(readXml(text), 'additionInfo')?.children ?? []
    if (!column) readYesOrNothing(text)
    return column && { column: column.textContent ?? '', value: value?.textContent ?? '' }
  },
}

export const writeChangedColumn = ({ column, value }: ChangedColumn): string => writeXml('additionInfo', { column, value })

/** For the record that an editor holds, or has just finished: the reply is what its form shows next. */
export const recordServiceHandler: Change<ServiceCall & { record: EditedRecord }, string> = {
  needs: 'proof',
  changes: true,
  method: 'POST',
  path,
  parameters: (call) => parameters(call, editFlagOf(call), call.record),
  read(text) {
    readYesOrNothing(text)
    return text
  },
  errors: readTypedMessages,
}

/** Works on everything that has been entered, and changes nothing but the form. */
export const formServiceHandler: Exchange<ServiceCall & { record: EditedRecord; xml: string }, FormRows> = {
  method: 'POST',
  path,
  body: 'form',
  parameters: (call) => ({ ...parameters(call, 'E', call.record), ...keyParameters(call.keyNames, call.action), XML_STR: call.xml }),
  ...noting,
  errors: readTypedMessages,
}
