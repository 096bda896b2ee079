import { elementOf, elementsOf, readXml, writeData, writeXml } from '../../kit/texts/xml.ts'
import type { Exchange } from '../exchange.ts'
import { readReplyXml, saysSomething } from '../xmlReply.ts'
import {
  attributeNode,
  attributeOf,
  type DetailRow,
  domIDsOf,
  findDetails,
  firstRow,
  isLeftOpen,
  isNewRow,
  newRowAttributes,
  normalDomID,
  readDetails,
  selectBox,
} from './detailXml.ts'

/** Rows of forms, in a root with a "Detail<form>" for each (`detailXml.ts`). */
export type FormRows = { kind: 'rows'; xml: string } | { kind: 'no rows' }

const rowsIn = (text: string, root: Element | undefined): FormRows | undefined =>
  root && firstRow(root) ? { kind: 'rows', xml: text } : undefined

export const readFormRows = (text: string): FormRows => rowsIn(text, readStep(text)) ?? { kind: 'no rows' }

/** For those to whom only rows are an answer, or nothing at all. */
export function readRowsOnly(text: string): FormRows {
  const root = readReplyXml(text)
  const rows = rowsIn(text, root)
  if (!rows && root && saysSomething(root)) throw new Error('Something else in the place of rows.')
  return rows ?? { kind: 'no rows' }
}

/** What phones keep of such replies. */
export const hasRows = (text: string): boolean => /<Detail-?\d/.test(text)

/** For what the server notes of an open record: its user goes on after any answer but a no. The fields of a row may say "false". */
export const noting = {
  needs: 'answer',
  changes: 'once',
  read: readFormRows,
  keeps: hasRows,
  readOwn: (text) => rowsIn(text, readXml(text)),
} satisfies Partial<Exchange<never, FormRows>>

/** The root of what answers a step in an open record. A server without anything to add sends nothing, or a word such as "SUCCESS". */
export const readStep = (text: string): Element | undefined => (text.includes('<') ? readReplyXml(text) : undefined)

const writeRow = ({ form, domID, attributes, fields }: DetailRow): string => {
  const written = [...fields].map(([name, field]) =>
    name === attributeNode ? field.value : (field.xml ?? writeXml(name, writeData(field.value), field.attributes)),
  )
  return writeXml(`Detail${form}`, written.join(''), { ...attributes, domID })
}

/** Rows as the server sends them; warnings may stand before them. */
export const writeFormRows = (rows: readonly DetailRow[], errors = ''): string => writeXml('Root', errors + rows.map(writeRow).join(''))

const join = (details: readonly Element[]): string => details.map(({ outerHTML }) => outerHTML).join('')

/** An answer about one row needn't say which. Of several it must have each then, in their order, or one would get the amount of another. */
export function nameRows(answer: string, form: number, asked: readonly string[]): string {
  const details = findDetails(answer, form)
  const named = details.map(domIDOf)
  const meant = details.length === asked.length ? asked : details.map(() => (asked.length === 1 ? asked[0]! : ''))
  for (const [index, detail] of details.entries())
    if (!named[index] && !named.includes(meant[index]!)) detail.setAttribute('domID', meant[index]!)
  return writeXml('Root', join(details.filter(domIDOf)))
}

/**
 * What an action makes of a form. Where no row says which it is, they begin with those that it has worked on: the first list in `asked` for
 * which there are enough. Any other without a number is new, and numbered from behind `last`; one that the server knows is none.
 */
export function readActionRows(answer: string, form: number, asked: readonly string[][], last: number): DetailRow[] {
  const details = findDetails(answer, form)
  const meant = details.some(domIDOf) ? [] : (asked.find(({ length }) => length && length <= details.length) ?? [])
  for (const [index, domID] of meant.entries()) details[index]!.setAttribute('domID', domID)
  return readDetails(writeXml('Root', join(details.filter((detail) => domIDOf(detail) || isNew(detail)))), form, last)
}

/** The rows of a form one after another, as a whole record is sent. */
export const rowsOf = (text: string, form: number): string => join(findDetails(text, form))

/**
 * Cuts what the server says of a record, or of a new one, into the rows of each form. Every row has its id from then on. `find`: a row as it was
 * before, for a page that comes back needn't say by which key the server knows its rows, nor which ones are new.
 */
export function splitForms(
  xml: string,
  forms: readonly number[],
  record: 'new' | 'known',
  find?: (form: number, domID: string) => DetailRow | undefined,
): Map<number, string[]> {
  const root = readXml(xml)
  const cut = (form: number): string[] => {
    const details = elementsOf(root, `Detail${form}`)
    const domIDs = domIDsOf(details)
    return details.map((detail, index) => {
      detail.setAttribute('domID', domIDs[index]!)
      const before = find?.(form, domIDs[index]!)
      const dbID = detail.getAttribute('dbID') || before?.attributes.dbID
      if (dbID) detail.setAttribute('dbID', dbID)
      const isAdded = before ? isNewRow(before.fields.get(attributeNode)?.attributes.updateFlag, dbID) : record === 'new' && !dbID
      // What the server puts into a new record counts also when nobody touches it, but not what it only offers.
      const isOffered = isLeftOpen(elementOf(detail, selectBox)?.textContent)
      if (!isFlagged(detail) && !isOffered) flag(detail, isAdded ? 'A' : 'E')
      if (isNew(detail) && !isOffered) mark(detail, 'A')
      return detail.outerHTML
    })
  }
  return new Map(forms.map((form) => [form, cut(form)]))
}

const find = (rows: string, form: number): Element[] => (rows ? findDetails(rows, form) : [])
const domIDOf = (detail: Element): string => detail.getAttribute('domID') ?? ''

const isGivenUp = (detail: Element): boolean => attributeOf(detail)?.getAttribute('updateFlag')?.toUpperCase() === 'D'
const isNew = (detail: Element): boolean => isNewRow(attributeOf(detail)?.getAttribute('updateFlag'), detail.getAttribute('dbID'))

/**
 * Whether the server has a row needn't be said by the row itself: then its record tells. Taken for new, a line that is changed would be there
 * twice, and one that is deleted would stay; and the summary of a record has only lines that say so.
 */
const isFlagged = (detail: Element): boolean => Boolean(attributeOf(detail)?.getAttribute('updateFlag'))

function flag(detail: Element, updateFlag: 'A' | 'E' | 'D'): Element {
  let attribute = attributeOf(detail)
  if (!attribute) {
    attribute = detail.ownerDocument.createElement('attribute')
    const { IS_CHANGE, ...plain } = newRowAttributes
    for (const [name, value] of Object.entries(plain)) attribute.setAttribute(name, value)
    detail.prepend(attribute)
  }
  attribute.setAttribute('updateFlag', updateFlag)
  return attribute
}

/** The server takes over only rows that say so themselves. */
const mark = (detail: Element, updateFlag: 'A' | 'E' | 'D'): void => flag(detail, updateFlag).setAttribute('IS_CHANGE', 'Y')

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
 * The rows of a form as they are now: `changed` ones in the place of those with the same id, or behind the others. A row of the
 * server's that says the same as before stays as it came: marked as changed, it would write over what somebody else has changed since.
 */
export function mergeRows(before: string, changed: string, form: number): string {
  const all = new Map(find(before, form).map((detail) => [normalDomID(domIDOf(detail)), detail]))
  for (const detail of find(changed, form)) {
    const id = normalDomID(domIDOf(detail))
    const known = all.get(id)
    const isSame = known && isGivenUp(known) === isGivenUp(detail) && contentOf(known) === contentOf(detail)
    if (isSame && !isNew(known)) continue
    const dbID = known?.getAttribute('dbID')
    if (dbID) detail.setAttribute('dbID', dbID)
    const attribute = known && attributeOf(known)
    if (!attributeOf(detail) && attribute) detail.prepend(attribute)
    else if (!attributeOf(detail)) mark(detail, isNew(detail) ? 'A' : 'E')
    if (known) detail.setAttribute('domID', domIDOf(known))
    all.set(id, detail)
  }
  return join([...all.values()])
}

/** A row that is marked for deletion; empty for one that the server has never seen, and needn't hear of. */
export function markDeleted(row: string, form: number): string {
  const [detail] = find(row, form)
  if (!detail || isNew(detail)) return ''
  mark(detail, 'D')
  return detail.outerHTML
}
