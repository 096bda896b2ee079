import { writeXml } from '../../kit/xml.ts'
import type { ActionInfoBean } from '../details/ActionInfoBean.ts'
import type { Exchange } from '../exchange.ts'

/** An action for which the server first asks the user something: what it is about. */
export interface UserAction {
  object: string
  action: ActionInfoBean
  refId: string
  editorId: string
  /** The form is edited on a page of its own. */
  isDetailForm: boolean
}

/** What the editor hands over with such an action, for the popup that runs it. */
export const ServiceHandlerHeader = ({ object, action, refId }: Pick<UserAction, 'object' | 'action' | 'refId'>): string => {
  const header = {
    ...{ OBJ_NAME: object, TITLE: action.title, SERVICE_HANDLER: action.serviceHandler, SERVICE_CODE: action.serviceCode, REF_ID: refId },
    ...{ COMP_TYPE: action.cmpType, COMP_NAME: action.cmpName, METHOD_NAME: action.metName },
  }
  return `<?xml version='1.0' encoding='utf-8'?>${writeXml('Root', writeXml('header', header))}`
}

const path = '/vetra/WebWXPRequestHandlerServlet'
const parameters = ({ object, action, refId, editorId, isDetailForm }: UserAction, changes: string) => ({
  ...{ PAGE_CONTEXT: isDetailForm ? '1' : '2', OBJ_NAME: object, SERVICE_HANDLER: action.serviceHandler, EVENT_CODE: action.serviceCode },
  ...{ COMP_TYPE: action.cmpType, COMP_NAME: action.cmpName, METHOD_NAME: action.metName, REF_ID: refId, EDITOR_ID: editorId },
  ...{ CHG_STR: changes, INTERFACE: 'MOBILE', dummyInt: String(Math.random()) },
})

/** Asks what the user has to fill in; `changes` is the form as it stands. */
export const userAction: Exchange<UserAction & { isNew: boolean; form: string; changes: string }, string> = {
  method: 'POST',
  path,
  body: 'form',
  parameters: ({ isNew, form, changes, ...asked }) => ({
    ...{ ACTION: 'USER_ACTION', UPDATE_FLAG: isNew ? 'A' : 'E', FORM_NO: form },
    ...parameters(asked, changes),
  }),
  read: (text) => text,
}

/** Sends what he has filled in; the reply is what the form shows next. */
export const userActionData: Exchange<UserAction & { changes: string }, string> = {
  method: 'POST',
  path,
  body: 'form',
  parameters: ({ changes, ...asked }) => ({ ACTION: 'USER_ACTION_SET_DATA', ...parameters(asked, changes) }),
  read: (text) => text,
}
