import { logged } from '../../../kit/log.ts'
import { byName } from '../../../kit/texts/byName.ts'
import { ChangeSetEnvelope, writeChangeSetHeader } from '../../../wire/records/changeSet.ts'
import {
  attributeNode,
  detailParameters,
  isChosen,
  isDeleted,
  isOffered,
  isProtected,
  isVisible,
  readDetails,
} from '../../../wire/records/detailXml.ts'
import { text } from '../texts.ts'
import { type FieldId, type FieldKey, isWholeKey, readFieldKey } from './fieldKey.ts'
import { isUnmatched, type RecordField, type RecordRow, RowStore, writeRows } from './RowStore.ts'
import { WatchedFields } from './WatchedFields.ts'

/** A row by its field names. */
export type RowMap = Record<string, string>

/** What a form shows of a field. */
export interface Field {
  value: string
  /** The elements that stand in its place, such as the taxes of a row. */
  xml?: string
  protect: boolean
  visible: boolean
  error: string
}

const writeFlags = (flags: Record<string, boolean | undefined>): Record<string, string> =>
  Object.fromEntries(Object.entries(flags).flatMap(([name, on]) => (on === undefined ? [] : [[name, on ? 'Y' : 'N']])))

/** What an editor knows of a record: the rows of all its forms, and their fields by key ("Detail2.13.qty"). */
export class FormDataModel {
  /** The keys that `processAttribute` has made of single attributes. */
  readonly attributeKeys = new Set<string>()
  readonly #watched = new WatchedFields((key) => this.#show(key))
  #formNo = 1
  #domID = ''
  #settled = 0

  /** `holdsSeveral`: whether a field has several values. */
  constructor(
    private readonly store = new RowStore(),
    private readonly holdsSeveral: (form: number, field: string) => boolean = () => false,
  ) {
    store.redraw = () => this.#watched.redraw()
  }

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

  /**
   * On every input event, so that neither another drawing nor a late reply takes back what is being typed. `moment`: when its user has entered what
   * has brought the value along.
   */
  type = (id: FieldId, value: string, moment?: number): void => this.setFieldValue(id, value, moment)

  /** Puts whole elements into a field, such as the taxes of a row. */
  putElements(id: FieldId, xml: string): void {
    const place = readFieldKey(id)
    this.#set(place, { value: '', xml, changed: ++this.store.now })
    this.#watched.redraw(place)
  }

  /** Whether somebody here has changed the value, or has done so since a moment; else the record came with it. */
  isEntered = (id: FieldId, since = 0): boolean => (this.#find(readFieldKey(id))?.changed ?? 0) > since

  /** The last value that nobody here has entered: checks hold nothing against it. */
  cameWith(id: FieldId): string {
    const { came, value = '' } = this.#find(readFieldKey(id)) ?? {}
    return came ?? value
  }

  /** The value to which belongs what stands beside a field, where that isn't its own. */
  matchOf = (id: FieldId): string | undefined => this.#find(readFieldKey(id))?.unmatched?.other

  /** What belongs to the value of a field couldn't be looked up, and beside it still stands what belongs to `other`. Nothing: all fits. */
  noteMatch(id: FieldId, other?: string): void {
    const place = readFieldKey(id)
    if (other === undefined && this.matchOf(id) === undefined) return
    this.#set(place, { unmatched: other === undefined ? undefined : { value: this.get(id).value, other } })
    this.#watched.redraw(place)
  }

  /** The fields of the record beside which stands what belongs to other values, as far as its user hasn't been asked about them. */
  unmatched = (): FieldId[] => this.store.fieldsWhere((field) => isUnmatched(field) && !field.unmatched?.isAsked)

  noteAsked(id: FieldId): void {
    const place = readFieldKey(id)
    const unmatched = this.#find(place)?.unmatched
    if (unmatched) this.#set(place, { unmatched: { ...unmatched, isAsked: true } })
  }

  /** When a request leaves: its reply brings this moment back, and spares the values that were changed since then. */
  leaving = (): number => this.store.now

  /** What a reply or a check says of fields. Scripts of the page change them as users do, by `setFieldValue`. */
  take(fields: Iterable<readonly [FieldId, Partial<Field>]>, since = this.leaving()): void {
    for (const [id, { protect, visible, ...said }] of fields)
      this.#set(readFieldKey(id), { ...said, attributes: writeFlags({ protect, visible }) }, since)
    this.#watched.redraw()
  }

  /** Draws a field again whenever there is something else to be shown of it. */
  watch = (id: FieldId, draw: (field: Field) => void, until: AbortSignal): void => this.#watched.add(readFieldKey(id), draw, until)

  /**
   * Takes over the rows of a reply; rows that it doesn't name stay. `since`: what has been entered later stays, too. `isOwn`: a script of the
   * page says it, not the server. Throws when it can't be read.
   */
  loadDetailXml(formNo: number, reply: string, since?: number, isOwn = since === undefined): void {
    const rows = readDetails(reply, formNo)
    this.#formNo = formNo
    for (const { domID, attributes, fields } of rows) {
      this.#domID = domID
      // A script only knows the rows that are there: one that it names is another.
      if (!isOwn && this.store.isGone(formNo, domID)) continue
      const row = this.store.need(formNo, domID)
      // Until the record is booked the server still has what its user has taken out.
      if (isDeleted(row)) continue
      const { dbID } = row.attributes
      Object.assign(row, { isChanged: true, attributes: { ...row.attributes, ...attributes, ...(dbID && { dbID }) } })
      for (const [name, said] of fields) {
        const place = isWholeKey(name) ? readFieldKey(name) : { form: formNo, domID, field: name }
        if (this.getRow(place.form, place.domID)) this.#set(place, { xml: undefined, ...said }, since)
      }
    }
    this.#watched.redraw()
  }

  /** Forgets the rows of a form, or one of them, before it is loaded anew or put together field by field. */
  clear = (formNo: number, domID?: string): void => this.store.clear(formNo, domID)

  /** There is something that its user would lose: since the record was settled he has changed a value, or added or taken out a row. */
  get isChanged(): boolean {
    return this.store.isChangedSince(this.#settled)
  }

  /** The record has been opened, booked or stored, or its user gives up what he has entered. */
  settle(): void {
    this.#settled = this.store.now
  }

  /** Also a flag ("Detail2.13.qty~protect~"), as the server wrote it; null when there is none. */
  getFieldValue(key: string): string | null {
    const place = readFieldKey(key)
    const field = this.#find(place)
    return (place.flag ? field?.attributes[place.flag] : field?.value) ?? null
  }

  /** The same, but only of form 1, the header of the record. */
  getHeaderValue = (key: string): string | null => (readFieldKey(key).form === 1 ? this.getFieldValue(key) : null)

  setFieldValue(key: string, value: string | null, moment?: number): void {
    const place = readFieldKey(key)
    const text = value ?? ''
    this.#set(
      place,
      place.flag ? { attributes: { [place.flag]: text } } : { value: text, xml: undefined, changed: moment ?? ++this.store.now },
    )
    this.#watched.redraw(place)
  }

  /** The same record for as long as the row is there. */
  getRow = (formNo: number, domID: string): RecordRow | undefined => this.store.get(formNo, domID)

  /** The fields of a row by name, with its id: how feeds and titles read a record. The current row when none is named. */
  buildRowMap(formNo = this.#formNo, domID = this.#domID): RowMap {
    const row = this.getRow(formNo, domID)
    const fields = [...(row?.fields ?? [])].map(([name, { value }]) => [name, value] as const)
    return byName(Object.fromEntries(fields), { domID: row?.domID ?? '' })
  }

  /**
   * The keys of the current row that stand for its "attribute" element: one for the whole of it, and one an attribute when they are
   * taken apart.
   */
  processAttribute(element: Element, takeAttributesApart: boolean): Map<string, string> {
    const row = `Detail${this.#formNo}.${this.#domID}`
    const apart = takeAttributesApart ? [...element.attributes].map(({ name, value }) => [`${row}.${name}`, value] as const) : []
    if (takeAttributesApart && !apart.length) return new Map()
    for (const [key] of apart) this.attributeKeys.add(key)
    return new Map([...apart, [`${row}.${attributeNode}`, element.outerHTML]])
  }

  /** All rows of a form, as transactions send them. */
  getEditorXMLFromMap = (object: string, formNo: number): string => this.#write(object, this.#sent(formNo))

  /** One row of a form, as wizards, processes and reports send it; the current one when none is named. */
  getWizardDetailXml(object: string, formNo: number, domID = ''): string {
    const row = this.getRow(formNo, domID || this.#domID)
    return this.#write(object, row ? [row] : [])
  }

  /** The fields of the current form as parameters of a request. */
  getFormParamString = (): string => detailParameters(this.#sent(this.#formNo))

  /** What a process sends beside its rows when a field has changed. */
  getChangeSetHeader(objName: string, objContext: number, focusedColumn = ''): string {
    const leftOut = { elementName: undefined, taxKeyValue: undefined, taxInFocus: undefined }
    return ChangeSetEnvelope(writeChangeSetHeader({ ...leftOut, objName, objContext: String(objContext), focusedColumn }))
  }

  /** How many rows a form has, without those that are to be deleted or only offered. */
  getDetailCount = (formNo: number): number => this.store.all(formNo).filter(isChosen).length

  #sent = (formNo: number): RecordRow[] => this.store.all(formNo).filter((row) => !isOffered(row))

  #write = (object: string, rows: readonly RecordRow[]): string =>
    logged('FormDataModel', 'getEditorXMLFromMap', () => writeRows(object, rows)) ?? ''

  #find = ({ form, domID, field }: FieldKey): RecordField | undefined => this.getRow(form, domID)?.fields.get(field)

  #set({ form, domID, field }: FieldKey, { attributes, ...said }: Partial<RecordField>, since = this.leaving()): void {
    const row = this.store.need(form, domID)
    // Scripts of the page join several values by it, records by a ",". In any other text it stays.
    if (said.value?.includes('~~') && this.holdsSeveral(form, field)) said.value = said.value.replaceAll('~~', ',')
    const before = row.fields.get(field)
    const isSpared = before?.changed !== undefined && before.changed > since
    // What was wrong with a value isn't said of another.
    const isOther = said.value !== undefined && said.value !== before?.value && !isSpared
    const now = {
      value: '',
      ...before,
      ...(isOther && { error: '' }),
      ...said,
      ...(isSpared && { value: before.value, xml: before.xml }),
      came: said.changed === undefined ? (isOther ? undefined : before?.came) : (before?.came ?? before?.value ?? ''),
      // Whether a row is chosen stands there.
      attributes: isSpared && field === attributeNode ? before.attributes : { ...before?.attributes, ...attributes },
    }
    this.store.setField(row, field, now, said.value !== undefined || Object.keys(attributes ?? {}).length > 0)
  }

  #show(key: FieldKey): Field {
    const field = this.#find(key)
    return {
      value: field?.value ?? '',
      xml: field?.xml,
      protect: field !== undefined && isProtected(field),
      visible: field === undefined || isVisible(field),
      error: field?.error || (field && isUnmatched(field) ? text.unmatched : ''),
    }
  }
}
