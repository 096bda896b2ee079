import { readXml, textOf, writeData, writeXml } from '../../kit/texts/xml.ts'
import type { ActionInfoBean } from '../details/ActionInfoBean.ts'
import { type FormMetadata, parseTokenizedString } from '../details/formMetadata.ts'
import type { Exchange } from '../exchange.ts'
import { type DetailRow, firstRow, readDetails } from './detailXml.ts'
import { type FormRows, noting } from './formRows.ts'
import { itemChange } from './itemChange.ts'

/** An action for which the server first asks the user something: what it is about. */
export interface UserAction {
  object: string
  action: ActionInfoBean
  refId: string
  editorId: string
  /** The form is edited on a page of its own. */
  isDetailForm: boolean
}

const path = '/vetra/WebWXPRequestHandlerServlet'
const parameters = ({ object, action, refId, editorId, isDetailForm }: UserAction, changes: string) => ({
  PAGE_CONTEXT: isDetailForm ? '1' : '2',
  OBJ_NAME: object,
  SERVICE_HANDLER: action.serviceHandler,
  EVENT_CODE: action.serviceCode,
  COMP_TYPE: action.cmpType,
  COMP_NAME: action.cmpName,
  METHOD_NAME: action.metName,
  REF_ID: refId,
  EDITOR_ID: editorId,
  CHG_STR: changes,
  INTERFACE: 'MOBILE',
  dummyInt: String(Math.random()),
})

/** What the user has to fill in: one row of a form that only this action has. */
export interface AskedForm {
  layout: FormMetadata
  row: DetailRow
}

const layoutName = 'metadata'

/** Asks what it is; `changes` is the form as it stands. */
export const userAction: Exchange<UserAction & { isNew: boolean; form: number; changes: string }, AskedForm> = {
  needs: 'proof',
  method: 'POST',
  path,
  body: 'form',
  parameters: ({ isNew, form, changes, ...asked }) => ({
    ACTION: 'USER_ACTION',
    UPDATE_FLAG: isNew ? 'A' : 'E',
    FORM_NO: String(form),
    ...parameters(asked, changes),
  }),
  read(text) {
    const root = readXml(text)
    const detail = root && firstRow(root)
    const metadata = root && textOf(root, layoutName)
    const [row] = detail ? readDetails(text, Number(detail.nodeName.slice('Detail'.length))) : []
    if (!metadata || !row) throw new Error('Nothing to fill in.')
    return { layout: parseTokenizedString(metadata), row }
  },
  errors: itemChange.errors,
}

/** `layout` as `OBJ_METADATA` has it, and the row as the server writes its rows. */
export const writeAskedForm = (layout: string, row: string): string => writeXml('Reply', writeXml(layoutName, writeData(layout)) + row)

/** Sends what he has filled in. The reply has the rows of his form that are others now. */
export const userActionData: Exchange<UserAction & { changes: string }, FormRows> = {
  method: 'POST',
  path,
  body: 'form',
  parameters: ({ changes, ...asked }) => ({ ACTION: 'USER_ACTION_SET_DATA', ...parameters(asked, changes) }),
  ...noting,
  errors: itemChange.errors,
}
