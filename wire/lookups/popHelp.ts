import { elementsOf, readXml } from '../../kit/texts/xml.ts'
import type { Exchange } from '../exchange.ts'
import { type PophelpDescriptor, readDescriptor } from './PophelpDescriptor.ts'

export interface PopHelpRequest {
  object: string
  /** The lookups that hold for all objects, in place of the object's own. */
  shared: boolean
  objectType?: string
  /** The record that is open in an editor. */
  record?: { keys: string; mode: 'A' | 'E' | 'V' }
}

/** The lookups of an object's fields: a "POPUP" for each, an attribute a value. An object without any has an element without them, for nothing is no answer. */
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
  read(text) {
    const root = readXml(text)
    if (!root) throw new Error('No lookups.')
    return elementsOf(root, 'POPUP').map(readDescriptor)
  },
}
