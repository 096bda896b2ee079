import { writeXml } from '../../../kit/texts/xml.ts'
import {
  attributeNode,
  type DetailField,
  type DetailRow,
  isChosen,
  isDeleted,
  isNewRow,
  isOffered,
  newRowAttributes,
  normalDomID,
  readDetails,
  selectBox,
  writeDetail,
} from '../../../wire/records/detailXml.ts'
import { markDeleted, mergeRows } from '../../../wire/records/formRows.ts'
import type { FieldId } from './fieldKey.ts'

export interface RecordField extends DetailField {
  error?: string
  /** The moment at which somebody here changed its value last. */
  changed?: number
  /** The value before its user changed it, as it came with the record or from the server. Missing where he hasn't. */
  came?: string
  /**
   * What belongs to `value` couldn't be looked up: beside it still stands what belongs to `other`, which is nothing where that is empty. It
   * holds as long as the value is the same. `isAsked`: its user knows.
   */
  unmatched?: { value: string; other: string; isAsked?: boolean }
}

export const isUnmatched = ({ value, unmatched }: RecordField): boolean => unmatched?.value === value && unmatched.other.trim() !== ''

/** A row of an open record. It stays the same object until it is deleted or restored. */
export interface RecordRow extends DetailRow {
  fields: ReadonlyMap<string, RecordField>
  /** Its XML as the server sent it; a row that was made here has none. */
  source?: string
  /** The row may say something else than its source. Without a source and without a change it only carries errors, and is no row yet. */
  isChanged?: boolean
  /** The moment at which its user added it. */
  added?: number
  /** The fields with which the row came, and of which the server has been asked what follows from their values. */
  asked?: readonly string[]
  /** Of a row from which its user could choose: the moment at which it was asked for, and what was said of it then. */
  offer?: { asked: number; words: string }
  /** What has gone with the row, whose user may take it again. */
  removed?: readonly DetailRow[]
  /** Of a row of a sub-form: the id of the row to which it has belonged alone. Several that have come to share a key may part again. */
  owner?: string
}

/** Its user has taken out again what he had typed into a page for which the server had no row. `off`: the fields whose values say nothing. */
export function isEmptied({ source, added, offer, fields }: RecordRow, off: readonly string[] = []): boolean {
  if (source !== undefined || added !== undefined || offer) return false
  const all = [...fields]
  return all.some(([, { came }]) => came === '') && all.every(([name, { value, xml }]) => off.includes(name) || (!value && !xml))
}

/** Else it only carries errors, or nothing any more. */
const isThere = (row: RecordRow): boolean => row.source !== undefined || (row.isChanged === true && !isEmptied(row))

interface Form {
  rows: Map<string, RecordRow>
  /** A number that is another one after every change in the form. */
  version: number
  /** The moment at which its user last took a row out. */
  removed?: number
  /** The moment of his last change before the server sent the form anew, with that change in it. */
  handedOver?: number
  /** New rows that their user has given up, by their ids: the server may have them still, and name them. */
  gone?: Set<string>
}

/** The moment at which the user has last changed a value of a form, or added or taken out a row. */
function lastChange({ rows, removed = 0, handedOver = 0 }: Form): number {
  let last = Math.max(removed, handedOver)
  for (const row of rows.values()) {
    if (isOffered(row)) continue
    last = Math.max(last, row.added ?? 0)
    if (row.isChanged) for (const { changed = 0 } of row.fields.values()) last = Math.max(last, changed)
  }
  return last
}

/** Forms as they were at one moment. */
export type Snapshot = ReadonlyMap<number, Form>

export const newAttribute: DetailField = { value: writeXml('attribute', '', newRowAttributes), attributes: newRowAttributes }

/** Leaves out rows without fields: sent back, they would become blank rows on the server. */
export const writeRows = (object: string, rows: readonly DetailRow[]): string =>
  rows.map((row) => (row.fields.size ? writeDetail(row, object) : '')).join('')

const isSame = (one?: RecordRow, other?: RecordRow): boolean =>
  one?.fields === other?.fields || (one !== undefined && other !== undefined && writeDetail(one, '') === writeDetail(other, ''))

/** A server may write numbers in its own way, such as "5.000" for 5, and fill up codes with blanks. */
const isSameValue = (one = '', other = ''): boolean => one.trim() === other.trim() || (one.trim() !== '' && Number(one) === Number(other))

/**
 * The rows of all forms of a record: what the server sent, with all that has changed since. Only the record's model and its
 * `RecordRows` know it.
 */
export class RowStore {
  /** Grows with everything that the user does, so that two moments can be compared. */
  now = 0
  /** Called when rows have come or gone: an input that still held a value from before would give it back as soon as it is left. */
  redraw?: () => void
  readonly #forms = new Map<number, Form>()
  /** Long forms take their time to be read: it is done when somebody asks for one. */
  readonly #unread = new Map<number, readonly string[]>()
  /** What the server has proposed for a form. */
  readonly #proposed = new Map<number, string>()
  /** Fields that a snapshot holds, too. They are copied before one of them changes. */
  readonly #held = new WeakSet<RecordRow['fields']>()
  #versions = 0

  /** What the server sent of a form, row by row, takes the place of all that was there. */
  take(formNo: number, rows: readonly string[]): void {
    this.#forms.delete(formNo)
    this.#proposed.delete(formNo)
    this.#unread.set(formNo, rows)
    this.redraw?.()
  }

  /** The same for a form that its user may have filled in already: it is still his to lose. What follows from a value is asked once. */
  takeBack(formNo: number, rows: readonly string[]): void {
    const before = this.#form(formNo)
    this.take(formNo, rows)
    const form = this.#form(formNo)
    form.handedOver = lastChange(before)
    for (const [id, row] of form.rows) {
      const known = before.rows.get(id)
      const isSameField = (name: string): boolean => isSameValue(known?.fields.get(name)?.value, row.fields.get(name)?.value)
      // What stands beside a code still belongs to another one, unless the server has mended something.
      if ([...row.fields.keys()].every((name) => name === attributeNode || isSameField(name)))
        for (const [name, field] of row.fields) field.unmatched = known?.fields.get(name)?.unmatched
      if (!known?.asked?.every(isSameField)) continue
      row.asked = known.asked
      // A page needn't say what has been closed or hidden by that. What it had closed itself is open where it doesn't say so again.
      const came = known.source ? readDetails(known.source, formNo)[0]! : undefined
      for (const [name, field] of row.fields) {
        const flags = Object.entries(known.fields.get(name)?.attributes ?? {})
        const since = flags.filter(([flag, value]) => came?.fields.get(name)?.attributes[flag] !== value)
        field.attributes = { ...Object.fromEntries(since), ...field.attributes }
      }
    }
    // A page needn't have what its user has taken out, nor say so: the server still has to hear of it.
    for (const [id, row] of before.rows) {
      const said = form.rows.get(id)
      if (isDeleted(row) && (!said || said.attributes.dbID === row.attributes.dbID)) form.rows.set(id, row)
    }
  }

  /** The same for rows that the server proposes. What it has proposed before stays as it is by now. */
  propose(formNo: number, rows: readonly string[]): void {
    const proposed = rows.join('')
    if (this.#proposed.get(formNo) === proposed) return
    this.take(formNo, rows)
    this.#proposed.set(formNo, proposed)
  }

  /** There are no rows in a form, and its user has taken out none, nor all that he had typed into one. */
  isBlank(formNo: number): boolean {
    const { rows, removed } = this.#form(formNo)
    return removed === undefined && ![...rows.values()].some((row) => isThere(row) || isEmptied(row))
  }

  /** The same, or there are only proposals that nobody has touched. */
  isOpen = (formNo: number): boolean => this.isBlank(formNo) || (this.#proposed.has(formNo) && !lastChange(this.#form(formNo)))

  /** Also rows that are to be deleted. */
  all = (formNo: number): RecordRow[] => [...this.#form(formNo).rows.values()].filter(isThere)

  get = (formNo: number, domID: string): RecordRow | undefined => this.#form(formNo).rows.get(normalDomID(domID))

  /** The row, made where there is none. */
  need(formNo: number, domID: string): RecordRow {
    const form = this.#form(formNo)
    const row = form.rows.get(normalDomID(domID)) ?? { form: formNo, domID, attributes: {}, fields: new Map() }
    form.rows.set(normalDomID(domID), row)
    return row
  }

  /** `isSaid`: something of the field is another now that the server knows, too, not merely what is wrong with it. */
  setField(row: RecordRow, name: string, field: RecordField, isSaid: boolean): void {
    const fields = this.#held.has(row.fields) ? new Map(row.fields) : (row.fields as Map<string, RecordField>)
    fields.set(name, field)
    row.fields = fields
    row.isChanged ||= isSaid
    this.#form(row.form).version = ++this.#versions
  }

  /** Puts a row in the place of the one with its id, or behind the others: then its user has added it. */
  put({ form: formNo, domID, attributes, fields }: DetailRow): void {
    const form = this.#form(formNo)
    const before = form.rows.get(normalDomID(domID))
    const said = before ? fields : new Map([[attributeNode, newAttribute], ...fields])
    this.#held.add(said)
    const row = { added: ++this.now, ...before, form: formNo, domID, attributes, fields: said, isChanged: true }
    form.rows.set(normalDomID(domID), row)
    this.#renew(form)
  }

  /** Puts rows behind the others from which the user may choose. They are no change of his. */
  offer(rows: readonly RecordRow[]): void {
    for (const row of rows) this.#form(row.form).rows.set(normalDomID(row.domID), { ...row, isChanged: true })
    if (rows[0]) this.#renew(this.#form(rows[0].form))
  }

  /** Takes a row into the record, or out of it again: it stays among those from which the user may choose. */
  choose(row: RecordRow, isWanted: boolean): void {
    if (isChosen(row) === isWanted) return
    const { attributes } = row.fields.get(attributeNode) ?? {
      attributes: { ...newRowAttributes, updateFlag: row.attributes.dbID ? 'E' : 'A' },
    }
    const isNew = isNewRow(attributes.updateFlag, row.attributes.dbID)
    const updateFlag = isNew ? 'A' : isWanted ? 'E' : 'D'
    const said = { ...attributes, updateFlag, selected: isWanted ? 'Y' : 'N', IS_CHANGE: 'Y' }
    const changed = ++this.now
    // A row that came with the record is missed there.
    if (!isWanted && row.fields.get(attributeNode)?.changed === undefined) this.#form(row.form).removed = changed
    this.setField(row, attributeNode, { value: writeXml('attribute', '', said), attributes: said, changed }, true)
    if (isNew) this.setField(row, selectBox, { attributes: {}, ...row.fields.get(selectBox), value: String(isWanted), changed }, true)
  }

  /** Marks a row for deletion; one that the server has never seen goes. */
  remove(formNo: number, domID: string, object: string): void {
    const form = this.#form(formNo)
    const row = form.rows.get(normalDomID(domID))
    if (!row) return
    const source = markDeleted(this.#write([row], formNo, object), formNo)
    if (source) form.rows.set(normalDomID(domID), { ...readDetails(source, formNo)[0]!, source })
    else this.#drop(form, domID)
    form.removed = ++this.now
    this.#renew(form)
  }

  /** Forgets the rows of a form, or one of them, as if they had never been there. */
  clear(formNo: number, domID?: string): void {
    if (domID === undefined) this.take(formNo, [])
    else if (this.#drop(this.#form(formNo), domID)) this.#renew(this.#form(formNo))
  }

  /** A new row was there, and its user has given it up. */
  isGone(formNo: number, domID: string): boolean {
    const row = this.get(formNo, domID)
    return !(row && isThere(row)) && this.#form(formNo).gone?.has(normalDomID(domID)) === true
  }

  /** A number that is another one after every change in the form: what was made of its rows is up to date while the number stays. */
  version = (formNo: number): number => this.#form(formNo).version

  /** Whether the user has changed a value since then, or added or taken out a row. */
  isChangedSince = (moment: number): boolean => [...this.#forms.values()].some((form) => lastChange(form) > moment)

  /** The fields of which something holds, in all rows that count and have been read. */
  fieldsWhere(holds: (field: RecordField) => boolean): FieldId[] {
    const rows = [...this.#forms.values()].flatMap((form) => [...form.rows.values()].filter(isChosen))
    return rows.flatMap(({ form, domID, fields }) =>
      [...fields].flatMap(([name, field]): FieldId[] => (holds(field) ? [`Detail${form}.${domID}.${name}`] : [])),
    )
  }

  snapshot = (forms: readonly number[]): Snapshot => new Map(forms.map((formNo) => [formNo, this.#copy(this.#form(formNo))]))

  /** Puts forms back as they were. Their rows are new objects, so that late replies no longer find the rows that they are about. */
  restore(before: Snapshot): void {
    for (const [formNo, form] of before) {
      this.#forms.set(formNo, this.#copy(form))
      this.#renew(this.#form(formNo))
    }
  }

  restoreRow(before: Snapshot, formNo: number, domID: string): void {
    const [id, form] = [normalDomID(domID), this.#form(formNo)]
    const row = this.#copy(before.get(formNo)!).rows.get(id)
    if (row) form.rows.set(id, row)
    else form.rows.delete(id)
    this.#renew(form)
  }

  /** Whether a form, or one of its rows, says what it said then. */
  isAsBefore(before: Snapshot, formNo: number, domID?: string): boolean {
    const [then, now] = [before.get(formNo)!.rows, this.#form(formNo).rows]
    const ids = domID === undefined ? [...new Set([...then.keys(), ...now.keys()])] : [normalDomID(domID)]
    return ids.every((id) => isSame(then.get(id), now.get(id)))
  }

  /** The rows of a form as they are sent: those that nobody has changed as they came, and none that are only offered. */
  write(formNo: number, object: string): string {
    const unread = this.#unread.get(formNo)
    if (unread && !unread.some((row) => row.includes(`<${selectBox}`))) return unread.join('')
    return this.#write(
      this.all(formNo).filter((row) => !isOffered(row)),
      formNo,
      object,
    )
  }

  #drop(form: Form, domID: string): boolean {
    form.gone = (form.gone ?? new Set()).add(normalDomID(domID))
    return form.rows.delete(normalDomID(domID))
  }

  #renew(form: Form): void {
    form.version = ++this.#versions
    this.redraw?.()
  }

  #write(rows: readonly RecordRow[], formNo: number, object: string): string {
    const sources = rows.map(({ source = '' }) => source).join('')
    const changed = rows.filter(({ isChanged }) => isChanged)
    return changed.length ? mergeRows(sources, writeRows(object, changed), formNo) : sources
  }

  #form(formNo: number): Form {
    const known = this.#forms.get(formNo)
    if (known) return known
    const sources = this.#unread.get(formNo) ?? []
    const rows = sources.length ? readDetails(sources.join(''), formNo) : []
    const form: Form = { rows: new Map(), version: ++this.#versions }
    for (const [index, row] of rows.entries()) form.rows.set(normalDomID(row.domID), { ...row, source: sources[index] })
    this.#unread.delete(formNo)
    this.#forms.set(formNo, form)
    return form
  }

  #copy({ rows, ...form }: Form): Form {
    for (const { fields } of rows.values()) this.#held.add(fields)
    return { ...form, rows: new Map([...rows].map(([id, row]) => [id, { ...row }])) }
  }
}
