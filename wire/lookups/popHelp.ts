import type { Exchange } from '../exchange.ts'
import { readListXml } from '../xmlReply.ts'
import { type PophelpDescriptor, readDescriptor } from './PophelpDescriptor.ts'

export interface PopHelpRequest {
  object: string
  /** The lookups that hold for all objects, in place of the object's own. */
  shared: boolean
  objectType?: string
  /** The record that is open in an editor. */
  record?: { keys: string; mode: 'A' | 'E' | 'V' }
}

/** The lookups of an object's fields: a "POPUP" for each, an attribute a value. Where the server sends nothing, the phone doesn't keep that. */
export const popHelp: Exchange<PopHelpRequest, PophelpDescriptor[]> = {
  needs: 'proof',
  method: 'GET',
  path: '/vetra/RIAWizardHandlerServlet',
  parameters: ({ object, shared, objectType = '', record }, { common }) => ({
    OBJ_NAME: object,
    ACTION: shared ? 'OBJ_POPHELPINFO_ALL_X' : 'OBJ_POPHELPINFO_ALL',
    PKVLAUE: record?.keys,
    EDIT_FLAG: record?.mode,
    OBJ_TYPE: objectType,
    dummyInt: String(Math.random()),
    ...common,
  }),
  read: (text) => readListXml(text, 'POPUP').map(readDescriptor),
}
