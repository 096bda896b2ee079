import { elementOf, elementsOf, readXml, textsOf } from '../../kit/texts/xml.ts'
import type { Exchange } from '../exchange.ts'
import { type ObjectSearch, readObjectSearch } from '../search/objectSearch.ts'
import { type ActionInfoBean, readAction } from './ActionInfoBean.ts'
import { type FormButton, readButton } from './FormButton.ts'
import { type ObjFormDetails, readForm } from './formDetails.ts'
import { type LinkActionInfoBean, readLink } from './LinkActionInfoBean.ts'

/** What holds for the whole object; lists are joined by ",". */
export const objectFields = [
  /** Letters of what the user may do: "*" everything, "A" and "I" add, "E" edit, "V" view. */
  'rights',
  'refSeries',
  /** The form whose rows a feed of the object shows. */
  'feedForm',
  /** "Y": rows are loaded as soon as the feed opens. */
  'loadOnOpen',
  'viewMode',
  /** Numbers of the forms whose rows belong to a row of the form before them. */
  'subForms',
  'mandatoryForms',
  /** Forms whose rows can be taxed. */
  'taxForms',
  'startForm',
  /** Where the next transaction goes on after a save; "-1" or empty: at the start. */
  'redirectForm',
  /** "Y": after a save the object is opened again. */
  'reopen',
  'saveMessage',
  /** How many days after its first one a record may still be made; without a network nobody else can tell. */
  'dayCount',
  /** The column that says to which site a record belongs. */
  'SITE_ACC_COL',
  /** What an action sets when its reply names no column itself. */
  ...(['confirmCol', 'confirmVal', 'cancelCol', 'cancelVal', 'closeCol', 'closeVal'] as const),
] as const

export interface ObjectDetailsReply {
  object: Record<(typeof objectFields)[number], string>
  forms: ObjFormDetails[]
  actions: ActionInfoBean[]
  links: LinkActionInfoBean[]
  /** Only editors are told of them. */
  buttons: FormButton[]
  /** The columns of the feed, as links. */
  columns: LinkActionInfoBean[]
  /** Only lists are told of it. */
  search?: ObjectSearch
}

/**
 * An element for each value of the object, a "form", "action", "link" and "button" for each that it has, and what searches it. The columns of its
 * feed are links, too, but lie in "columns". Reports need no form.
 */
export function readObjectDetails(text: string): ObjectDetailsReply {
  const root = readXml(text)
  const columns = elementsOf(elementOf(root, 'columns'), 'link')
  const links = elementsOf(root, 'link')
  // What is inside a link counts by its place, and may be called like a form or a value of the object.
  for (const link of links) link.remove()
  const forms = elementsOf(root, 'form')
  if (!root || !['form', 'object', ...objectFields].some((name) => elementOf(root, name))) throw new Error('No details of an object.')
  return {
    object: textsOf(root, objectFields),
    forms: forms.map(readForm),
    actions: elementsOf(root, 'action').map(readAction),
    links: links.filter((link) => !columns.includes(link)).map(readLink),
    buttons: elementsOf(root, 'button').flatMap((element) => readButton(element) ?? []),
    columns: columns.map(readLink),
    search: readObjectSearch(root),
  }
}

export const objectDetails: Exchange<{ object: string; type?: 'R' }, ObjectDetailsReply> = {
  needs: 'proof',
  method: 'GET',
  path: '/vetra/WEBWXPRIARequestHandlerServlet',
  parameters: ({ object, type }) => ({
    ACTION: 'OBJ_DETAILS',
    OBJ_NAME: object,
    PAGE_CTX: '1',
    dummyInt: String(Math.random()),
    OBJ_TYPE: type,
  }),
  read: readObjectDetails,
}
