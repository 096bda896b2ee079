import { queryText } from '../../kit/requests/queryText.ts'
import { elementsOf, readXml, writeData, writeXml } from '../../kit/texts/xml.ts'
import { isNo } from '../flags.ts'

/** The field under which a row keeps its "attribute" element, as XML: whether it is selected, new or deleted, and its key. */
export const attributeNode = 'ATTRIBUTE_NODE'

export interface DetailField {
  value: string
  /** "protect", "visible" and whatever else the server says of it. */
  attributes: Record<string, string>
  /** The whole element where it holds others, such as the taxes of a row: it goes back as it came. */
  xml?: string
}

/** A row of a record: an element "Detail<form>" with an element a field. */
export interface DetailRow {
  form: number
  /** Tells the rows of a form apart. */
  domID: string
  /** Of the row's own element: "dbID" and others. */
  attributes: Record<string, string>
  fields: ReadonlyMap<string, DetailField>
}

/** What a row is found by: some write "002" for its "2". The server gets its id back as it gave it. */
export const normalDomID = (domID: string): string => domID.replace(/^0+(?=\d)/, '')

/** Names with a prefix speak of the reply's own document ("xml:space"). */
function attributesOf(element: Element): Record<string, string> {
  const own: Record<string, string> = {}
  for (const name of element.getAttributeNames()) if (!name.includes(':')) own[name] = element.getAttribute(name)!
  return own
}

const isAttribute = ({ nodeName }: Element): boolean => nodeName.toLowerCase() === 'attribute'
/** Of a row: whether it is selected, new or deleted, and its key. */
export const attributeOf = (detail: Element): Element | undefined => [...detail.children].find(isAttribute)

function readFields(detail: Element): Map<string, DetailField> {
  const fields = new Map<string, DetailField>()
  for (const element of detail.children) {
    const name = element.nodeName
    const attributes = attributesOf(element)
    if (isAttribute(element)) fields.set(attributeNode, { value: element.outerHTML, attributes })
    else if (!element.firstElementChild) fields.set(name, { value: element.textContent ?? '', attributes })
    // There may be several of these, one a tax.
    else fields.set(name, { value: '', attributes, xml: (fields.get(name)?.xml ?? '') + element.outerHTML })
  }
  return fields
}

/** Rows as they come, in a reply or one after another without a root: all in one element. */
export const readRows = (text: string): Element | undefined => readXml(`<Root>${text.replace(/^\s*<\?xml.*?\?>/s, '')}</Root>`)

/** Whether an element is a row, of whichever form. */
export const isRow = ({ nodeName }: Element): boolean => /^Detail-?\d+$/.test(nodeName)

/** What a row says of itself that was made here. */
export const newRowAttributes = { selected: 'N', status: 'N', pkNames: '', updateFlag: 'A', IS_CHANGE: 'Y' }

/** The elements of a form's rows. */
export function findDetails(text: string, form: number): Element[] {
  const root = text.includes('<') ? readRows(text) : undefined
  if (!root) throw new Error(`No rows of form ${form} can be read.`)
  return elementsOf(root, `Detail${form}`)
}

/**
 * The ids of a form's rows. Those without one are numbered, from behind `last`; a number that another row bears is left out, or one would
 * take the other's place.
 */
export function domIDsOf(details: readonly Element[], last = 0): string[] {
  const taken = new Set(details.map((detail) => detail.getAttribute('domID')))
  let number = last
  const nextNumber = (): string => {
    do number++
    while (taken.has(String(number)))
    return String(number)
  }
  return details.map((detail) => detail.getAttribute('domID') ?? nextNumber())
}

export const readDetails = (text: string, form: number, last?: number): DetailRow[] => toRows(findDetails(text, form), form, last)

/** The rows of a reply that has those of one form. */
export function readOneForm(root: Element): DetailRow[] {
  const row = firstRow(root)
  return row ? toRows(elementsOf(root, row.nodeName), Number(row.nodeName.slice('Detail'.length))) : []
}

/** In a reply with a thousand rows the first of them is found at once. */
export function firstRow(root: Element): Element | undefined {
  if (isRow(root)) return root
  for (const element of root.getElementsByTagName('*')) if (isRow(element)) return element
  return undefined
}

function toRows(details: readonly Element[], form: number, last?: number): DetailRow[] {
  const domIDs = domIDsOf(details, last)
  return details.map((detail, index) => ({
    form,
    domID: domIDs[index]!,
    attributes: attributesOf(detail),
    fields: readFields(detail),
  }))
}

export const isProtected = ({ attributes: { protect = '' } }: DetailField): boolean => protect.trim() !== '' && !isNo(protect)
export const isVisible = ({ attributes: { visible = '' } }: DetailField): boolean => !isNo(visible)
/** The server has never seen it. */
export const isNewRow = (updateFlag: string | null | undefined, dbID: string | null | undefined): boolean =>
  updateFlag ? updateFlag.toUpperCase() === 'A' : !dbID
export const isDeleted = ({ fields }: DetailRow): boolean => fields.get(attributeNode)?.attributes.updateFlag?.toUpperCase() === 'D'

/** The field of rows that a form offers to its user: "true" once he has chosen the row. */
export const selectBox = 'selectbox'
/** Rows that somebody has added himself have no such field. */
export const isLeftOpen = (box?: string | null): boolean => box != null && box.trim().toLowerCase() !== 'true'
/** A new row that is only offered: it is neither sent nor counted. */
export const isOffered = ({ attributes, fields }: DetailRow): boolean =>
  isLeftOpen(fields.get(selectBox)?.value) && isNewRow(fields.get(attributeNode)?.attributes.updateFlag, attributes.dbID)
/** Whether a row belongs to its record as it stands. */
export const isChosen = (row: DetailRow): boolean => !isDeleted(row) && !isOffered(row)

/** The server takes over only rows whose "attribute" element says that something has changed. */
const markChanged = (attribute: string): string =>
  attribute.includes('IS_CHANGE') ? attribute : attribute.replace(/<attribute(?![\w.-])/gi, '$& IS_CHANGE = "Y" ')
const fieldId = ({ form, domID }: DetailRow, name: string): string => `Detail${form}_SEP1_${domID}_SEP1_${name}`

/** The attributes that every row and every field begins with; what else the server said of it follows. */
const rowStart = { objContext: '', objName: '', domID: '', dbID: '', selected: '' }
const fieldStart = { id: '', protect: '', visible: '' }

/** A row as an editor sends it: marked as changed, its fields with their ids and flags. A "plain" one has neither. */
export function writeDetail(row: DetailRow, object: string, manner: 'changed' | 'plain' = 'changed'): string {
  const changed = manner === 'changed'
  const writeField = ([name, { value, attributes, xml }]: [string, DetailField]): string => {
    if (name === attributeNode) return changed ? markChanged(value) : value
    if (xml !== undefined) return xml
    const described = changed ? { ...fieldStart, ...attributes, id: fieldId(row, name) } : {}
    return writeXml(name, writeData(value), described, { quote: "'" })
  }
  const fields = [...row.fields].map(writeField).join('')
  const attributes = { ...rowStart, ...row.attributes, objContext: String(row.form), objName: object, domID: row.domID, selected: 'Y' }
  return writeXml(`Detail${row.form}`, fields, attributes, { end: ' >' })
}

/** The fields of rows as parameters of a request, each named by its id. */
export function detailParameters(rows: readonly DetailRow[]): string {
  const parameters = rows.flatMap((row) =>
    [...row.fields].map(([name, { value }]) => [fieldId(row, name), name === attributeNode ? markChanged(value) : value]),
  )
  return queryText(Object.fromEntries(parameters))
}
