import { logged } from '../../../kit/log.ts'
import { ChangeSetEnvelope, writeChangeSetHeader } from '../../../wire/records/changeSet.ts'
import {
  attributeNode,
  type DetailField,
  type DetailRow,
  detailParameters,
  isDeleted,
  isProtected,
  isVisible,
  normalDomID,
  readDetails,
  writeDetail,
} from '../../../wire/records/detailXml.ts'
import { type FieldId, type FieldKey, readFieldKey } from './fieldKey.ts'
import { WatchedFields } from './WatchedFields.ts'

/** What a form shows of a field. */
export interface Field {
  value: string
  protect: boolean
  visible: boolean
  error: string
}

interface StoredField extends DetailField {
  error?: string
  /** The moment at which somebody here changed its value last. */
  changed?: number
}
interface StoredRow extends DetailRow {
  fields: Map<string, StoredField>
  /** It says something else than the form's XML. */
  isChanged?: boolean
}

const writeFlags = (flags: Record<string, boolean | undefined>): Record<string, string> =>
  Object.fromEntries(Object.entries(flags).flatMap(([name, on]) => (on === undefined ? [] : [[name, on ? 'Y' : 'N']])))

/** A row without fields is none: sent back, it would become a blank one on the server. */
const writeRows = (object: string, rows: readonly DetailRow[]): string =>
  rows.map((row) => (row.fields.size ? writeDetail(row, object) : '')).join('')

/** What an editor knows of a record: the rows of all its forms, and their fields by key ("Detail2.13.qty"). */
export class FormDataModel {
  /** Each form's XML as the server sent it, by number: so it is walked from the first form to the last. */
  readonly formXml: Record<number, string> = {}
  /** The keys that `processAttribute` has made of single attributes. */
  readonly attributeKeys = new Set<string>()
  readonly #forms = new Map<number, Map<string, StoredRow>>()
  /** The XML of the forms of which all rows are here. */
  readonly #loaded = new Map<number, string | undefined>()
  readonly #watched = new WatchedFields((key) => this.#show(key))
  #formNo = 1
  #domID = ''
  #now = 0

  get formNo(): number {
    return this.#formNo
  }
  setFormNo(formNo: number): void {
    this.#formNo = formNo
  }

  /** The current row: the last one of a load, until another is named. */
  get domID(): string {
    return this.#domID
  }
  setDomId(domID: string): void {
    this.#domID = domID
  }

  /** What is to be shown of a field. */
  get = (id: FieldId): Field => this.#show(readFieldKey(id))

  /** On every input event, so that neither another drawing nor a late reply takes back what is being typed. */
  type = (id: FieldId, value: string): void => this.setFieldValue(id, value)

  /** Whether somebody here has changed the value; else the record came with it. */
  isEntered = (id: FieldId): boolean => this.#find(readFieldKey(id))?.changed !== undefined

  /** When a request leaves: its reply brings this moment back, and spares the values that were changed since then. */
  leaving = (): number => this.#now

  /** What a reply or a check says of fields. Scripts of the page change them as users do, by `setFieldValue`. */
  take(fields: Iterable<readonly [FieldId, Partial<Field>]>, since = this.leaving()): void {
    for (const [id, { protect, visible, ...said }] of fields)
      this.#store(readFieldKey(id), { ...said, attributes: writeFlags({ protect, visible }) }, since)
    this.#watched.redraw()
  }

  /** Draws a field again whenever there is something else to be shown of it. */
  watch = (id: FieldId, draw: (field: Field) => void, until: AbortSignal): void => this.#watched.add(readFieldKey(id), draw, until)

  /** Takes over the rows of a reply; rows that it doesn't name stay. Throws when it can't be read. */
  loadDetailXml(formNo: number, reply: string, since = this.leaving()): void {
    const rows = readDetails(reply, formNo)
    this.#formNo = formNo
    for (const { domID, attributes, fields } of rows) {
      this.#domID = domID
      const row = this.#row(formNo, domID)
      Object.assign(row, { domID, attributes: { ...row.attributes, ...attributes } })
      for (const [field, said] of fields) this.#store({ form: formNo, domID, field }, { xml: undefined, ...said }, since)
    }
    this.#watched.redraw()
  }

  /** Forgets the rows of a form, or one of them, before it is loaded anew or put together field by field. */
  clear(formNo: number, domID?: string): void {
    this.#loaded.delete(formNo)
    if (domID === undefined) this.#forms.delete(formNo)
    else this.#forms.get(formNo)?.delete(normalDomID(domID))
    this.#watched.redraw()
  }

  /** Also a flag ("Detail2.13.qty~protect~"), as the server wrote it; null when there is none. */
  getFieldValue(key: string): string | null {
    const place = readFieldKey(key)
    const field = this.#find(place)
    return (place.flag ? field?.attributes[place.flag] : field?.value) ?? null
  }

  /** The same, but only of form 1, the header of the record. */
  getHeaderValue = (key: string): string | null => (readFieldKey(key).form === 1 ? this.getFieldValue(key) : null)

  setFieldValue(key: string, value: string | null): void {
    const place = readFieldKey(key)
    const text = value ?? ''
    this.#store(place, place.flag ? { attributes: { [place.flag]: text } } : { value: text, xml: undefined, changed: ++this.#now })
    this.#watched.redraw(place)
  }

  /** The same record for as long as the row is there. */
  getRow = (formNo: number, domID: string): Readonly<DetailRow> | undefined => this.#forms.get(formNo)?.get(normalDomID(domID))

  /** The fields of a row by name, with its id: how feeds and titles read a record. The current row when none is named. */
  buildRowMap(formNo = this.#formNo, domID = this.#domID): Record<string, string> {
    const row = this.getRow(formNo, domID)
    return { ...Object.fromEntries([...(row?.fields ?? [])].map(([name, { value }]) => [name, value])), domID: row?.domID ?? '' }
  }

  /** The keys of the current row that stand for its "attribute" element: one for the whole of it, and one an attribute when they are taken apart. */
  processAttribute(element: Element, takeAttributesApart: boolean): Map<string, string> {
    const row = `Detail${this.#formNo}.${this.#domID}`
    const apart = takeAttributesApart ? [...element.attributes].map(({ name, value }) => [`${row}.${name}`, value] as const) : []
    if (takeAttributesApart && !apart.length) return new Map()
    for (const [key] of apart) this.attributeKeys.add(key)
    return new Map([...apart, [`${row}.${attributeNode}`, element.outerHTML]])
  }

  /** All rows of a form, as transactions send them. */
  getEditorXMLFromMap = (object: string, formNo: number): string => this.#write(object, this.#rows(formNo))

  /** Those of them that have changed since the form was settled. Throws when one can't be written, or it would count as stored. */
  getChangedXml = (object: string, formNo: number): string =>
    writeRows(
      object,
      this.#rows(formNo).filter(({ isChanged }) => isChanged),
    )

  /** The rows that are here say what the form's XML says; `isWhole`: there are no others in it. */
  settle(formNo: number, isWhole: boolean): void {
    for (const row of this.#rows(formNo)) row.isChanged = false
    if (isWhole) this.#loaded.set(formNo, this.formXml[formNo])
  }

  /** Whether all rows of the form's XML are here. */
  isLoaded = (formNo: number): boolean => this.#loaded.has(formNo) && this.#loaded.get(formNo) === this.formXml[formNo]

  /** One row of a form, as wizards, processes and reports send it; the current one when none is named. */
  getWizardDetailXml(object: string, formNo: number, domID = ''): string {
    const row = this.#forms.get(formNo)?.get(normalDomID(domID || this.#domID))
    return this.#write(object, row ? [row] : [])
  }

  /** The fields of the current form as parameters of a request. */
  getFormParamString = (): string => detailParameters(this.#rows(this.#formNo))

  /** What a process sends beside its rows when a field has changed. */
  getChangeSetHeader(objName: string, objContext: number, focusedColumn = ''): string {
    const leftOut = { elementName: undefined, taxKeyValue: undefined, taxInFocus: undefined }
    return ChangeSetEnvelope(writeChangeSetHeader({ ...leftOut, objName, objContext: String(objContext), focusedColumn }))
  }

  /** How many rows of a form there are on the server, without those that are to be deleted. */
  getDetailCount(formNo: number): number {
    const xml = this.formXml[formNo]
    if (!xml) return 0
    return logged('FormDataModel', 'getDetailCount', () => readDetails(xml, formNo).filter((row) => !isDeleted(row)).length) ?? 0
  }

  #write = (object: string, rows: readonly DetailRow[]): string =>
    logged('FormDataModel', 'getEditorXMLFromMap', () => writeRows(object, rows)) ?? ''

  #rows = (form: number): StoredRow[] => [...(this.#forms.get(form)?.values() ?? [])]

  #find = ({ form, domID, field }: FieldKey): StoredField | undefined => this.#forms.get(form)?.get(normalDomID(domID))?.fields.get(field)

  #row(form: number, domID: string): StoredRow {
    const rows = this.#forms.get(form) ?? new Map<string, StoredRow>()
    this.#forms.set(form, rows)
    const row = rows.get(normalDomID(domID)) ?? { form, domID, attributes: {}, fields: new Map() }
    rows.set(normalDomID(domID), row)
    return row
  }

  #store({ form, domID, field }: FieldKey, { attributes, ...said }: Partial<StoredField>, since = this.#now): void {
    const row = this.#row(form, domID)
    row.isChanged = true
    const before = row.fields.get(field)
    const isSpared = before?.changed !== undefined && before.changed > since
    // What was wrong with a value isn't said of another.
    const isOther = said.value !== undefined && said.value !== before?.value && !isSpared
    row.fields.set(field, {
      ...{ value: '', ...before, ...(isOther && { error: '' }), ...said },
      ...(isSpared && { value: before.value, xml: before.xml }),
      attributes: { ...before?.attributes, ...attributes },
    })
  }

  #show(key: FieldKey): Field {
    const field = this.#find(key)
    return {
      value: field?.value ?? '',
      protect: field !== undefined && isProtected(field),
      visible: field === undefined || isVisible(field),
      error: field?.error ?? '',
    }
  }
}
