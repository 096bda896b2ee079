import { readXml, writeData, writeXml } from '../../kit/xml.ts'
import { attributeNode, attributeOf, type DetailRow, domIDsOf, findDetails, isNewRow, isRow, normalDomID } from './detailXml.ts'

/** Rows of forms, in a root with a "Detail<form>" for each (`detailXml.ts`). */
export type FormRows = { kind: 'rows'; xml: string } | { kind: 'no rows' }

export function readFormRows(text: string): FormRows {
  if (!text.trim()) return { kind: 'no rows' }
  const root = readXml(text)
  if (!root) throw new Error('No rows of a form.')
  return isRow(root) || [...root.getElementsByTagName('*')].some(isRow) ? { kind: 'rows', xml: text } : { kind: 'no rows' }
}

const writeRow = ({ form, domID, attributes, fields }: DetailRow): string => {
  const written = [...fields].map(([name, field]) =>
    name === attributeNode ? field.value : writeXml(name, writeData(field.value), field.attributes),
  )
  return writeXml(`Detail${form}`, written.join(''), { ...attributes, domID })
}

/** Rows as the server sends them; warnings may stand before them. */
export const writeFormRows = (rows: readonly DetailRow[], errors = ''): string => writeXml('Root', errors + rows.map(writeRow).join(''))

/** How the rows of one form are stored while their record is open. */
const frame = (rows: string): string =>
  `<?xml version='1.0'?><Root><Header><editFlag>null</editFlag></Header><Errors></Errors>${rows}</Root>`

const join = (details: readonly Element[]): string => details.map(({ outerHTML }) => outerHTML).join('')
const write = (details: readonly Element[]): string => frame(join(details))

/** An answer about one row may leave out which: it is the one that was asked about. */
export function nameRow(answer: string, form: number, domID: string): string {
  const details = findDetails(answer, form)
  for (const detail of details) if (!detail.hasAttribute('domID')) detail.setAttribute('domID', domID)
  return write(details)
}

/** The rows of a stored form one after another, as a whole record is sent. */
export const rowsOf = (stored: string, form: number): string => join(findDetails(stored, form))

/** Cuts what the server says of a record into one text a form. Every row has its id from then on. */
export function splitForms(xml: string, forms: readonly number[]): Map<number, string> {
  const root = readXml(xml)
  const cut = (form: number): string => {
    const details = [...(root?.getElementsByTagName(`Detail${form}`) ?? [])]
    const domIDs = domIDsOf(details)
    for (const [index, detail] of details.entries()) {
      detail.setAttribute('domID', domIDs[index]!)
      // What the server puts into a new record counts also when nobody touches it.
      if (attributeOf(detail) && isNew(detail)) mark(detail, 'A')
    }
    return write(details)
  }
  return new Map(forms.map((form) => [form, cut(form)]))
}

const find = (stored: string | undefined, form: number): Element[] => (stored ? findDetails(stored, form) : [])
const domIDOf = (detail: Element): string => detail.getAttribute('domID') ?? ''

const isNew = (detail: Element): boolean => isNewRow(attributeOf(detail)?.getAttribute('updateFlag'), detail.getAttribute('dbID'))

/** The server takes over only rows that say so themselves. */
function mark(detail: Element, updateFlag: 'A' | 'D'): void {
  let attribute = attributeOf(detail)
  if (!attribute) {
    attribute = detail.ownerDocument.createElement('attribute')
    for (const [name, value] of Object.entries({ selected: 'N', status: 'N', pkNames: '' })) attribute.setAttribute(name, value)
    detail.prepend(attribute)
  }
  attribute.setAttribute('updateFlag', updateFlag)
  attribute.setAttribute('IS_CHANGE', 'Y')
}

/** What a row says, its own "attribute" element aside. */
const contentOf = (detail: Element): string =>
  [...detail.children]
    .filter((child) => child !== attributeOf(detail))
    .map((field) =>
      [field.nodeName, field.textContent, field.getAttribute('protect') ?? '', field.getAttribute('visible') ?? ''].join('\n'),
    )
    .sort()
    .join('\n\n')

/**
 * Puts rows in the place of those with the same id, or behind the others. A row of the server's that says the same as before
 * stays as it came: marked as changed, it would write over what somebody else has changed since.
 */
export function mergeRows(stored: string | undefined, rows: string, form: number): string {
  const all = new Map(find(stored, form).map((detail) => [normalDomID(domIDOf(detail)), detail]))
  for (const detail of find(rows, form)) {
    const id = normalDomID(domIDOf(detail))
    const before = all.get(id)
    if (before && !isNew(before) && contentOf(before) === contentOf(detail)) continue
    const dbID = before?.getAttribute('dbID')
    if (dbID) detail.setAttribute('dbID', dbID)
    const attribute = before && attributeOf(before)
    if (!attributeOf(detail) && attribute) detail.prepend(attribute)
    else if (!attributeOf(detail)) mark(detail, 'A')
    if (before) detail.setAttribute('domID', domIDOf(before))
    all.set(id, detail)
  }
  return write([...all.values()])
}

/** Marks a row for deletion; the server needn't hear of one that it has never seen. */
export function deleteFrom(stored: string | undefined, form: number, domID: string): string {
  const rows = find(stored, form)
  const row = rows.find((detail) => domIDOf(detail) === domID)
  if (row && !isNew(row)) mark(row, 'D')
  return write(rows.filter((detail) => detail !== row || !isNew(detail)))
}
