import type { DetailRow } from '../../../wire/records/detailXml.ts'
import type { Editor, Place } from '../Editor.ts'
import { storedRows, storeRows } from './storedForms.ts'

/** A row by its field names. */
export type RowMap = Record<string, string>

const toMap = ({ domID, fields }: DetailRow): RowMap & { domID: string } => ({
  ...Object.fromEntries([...fields].map(([name, { value }]) => [name, value])),
  domID,
})

/** The rows of sub-forms by what they belong to. They lie in the stored XML of their forms, and nowhere else. */
export class SubFormRowStore {
  /** The sub-forms that take no entries for a row: "<formNo>:<parent key value>". */
  protectedKeys = new Set<string>()

  constructor(private readonly editor: Pick<Editor, 'model' | 'details' | 'entry'>) {}

  clear = (): void => this.protectedKeys.clear()

  /** The sub-forms of a form. */
  formsOf(formNo: number): number[] {
    const { details } = this.editor
    const forms = details.forms.map(({ no }) => Number(no))
    return forms.filter((form) => details.isSubForm(form) && details.getParentFormNo(form) === formNo)
  }

  /** The column whose value the rows of a sub-form share with the row that they belong to. Without one they belong to the whole record. */
  parentKeyCol = (formNo: number): string =>
    this.editor.details.isSubForm(formNo) ? (this.editor.details.getFormDetails(formNo)?.parentKeyCol.trim() ?? '') : ''

  /** What the rows of a sub-form have in that column when they belong to this row. */
  parentOf = (formNo: number, row: RowMap): string => row[this.parentKeyCol(formNo)] ?? ''

  /** The same of what stands before the user. */
  parentIn(formNo: number, place: Place): string | undefined {
    if (place.kind === 'form') return this.parentOf(formNo, this.rowOf(place.formNo, place.domID))
    return place.kind === 'rows' ? place.parent : undefined
  }

  /** All rows of a form where nothing is said of their parent. */
  get(formNo: number, parent?: string): (RowMap & { domID: string })[] {
    const column = this.parentKeyCol(formNo)
    const rows = storedRows(this.editor, formNo).map(toMap)
    return column && parent !== undefined ? rows.filter((row) => this.parentOf(formNo, row) === parent) : rows
  }

  /** A row as it is stored: what belongs to it has the key from there, whatever its user is typing. */
  rowOf(formNo: number, domID: string): RowMap {
    const row = storedRows(this.editor, formNo).find((one) => one.domID === domID)
    return row ? toMap(row) : this.editor.model.buildRowMap(formNo, domID)
  }

  /** Rows of a form have been stored anew: where one has another key than `before`, what belongs to it gets that, too. */
  follow(formNo: number, before: readonly DetailRow[]): void {
    for (const form of this.formsOf(formNo).filter(this.parentKeyCol)) {
      const keyOf = ({ fields }: DetailRow): string => fields.get(this.parentKeyCol(form))?.value ?? ''
      const formerKeys = new Map(before.map((row) => [row.domID, keyOf(row)]))
      const keys = storedRows(this.editor, formNo).map((row) => [formerKeys.get(row.domID) ?? '', keyOf(row)] as const)
      // What belonged to several rows stays with the one that has kept its key.
      this.#rename(form, new Map([...keys, ...keys.filter(([former, key]) => former === key)]))
    }
  }

  #rename(form: number, keys: ReadonlyMap<string, string>): void {
    const { model } = this.editor
    const column = this.parentKeyCol(form)
    const renamed = storedRows(this.editor, form).flatMap((row) => {
      const field = { value: '', attributes: {}, ...row.fields.get(column) }
      const value = keys.get(field.value) ?? field.value
      return value === field.value ? [] : { ...row, fields: new Map(row.fields).set(column, { ...field, value }) }
    })
    if (renamed.length) storeRows(this.editor, form, renamed)
    // A reply about one of them may still be on its way, and is stored with all that is known of the row.
    const known = renamed.filter(({ domID }) => model.getRow(form, domID))
    model.take(known.map(({ domID, fields }) => [`Detail${form}.${domID}.${column}`, { value: fields.get(column)!.value }]))
    const closed = [...keys].filter(([former]) => this.protectedKeys.has(`${form}:${former}`))
    for (const [former] of closed) this.protectedKeys.delete(`${form}:${former}`)
    for (const [, key] of closed) this.protectedKeys.add(`${form}:${key}`)
  }
}
