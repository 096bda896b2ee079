import { isDeleted } from '../../../../wire/records/detailXml.ts'
import type { ObjDetails } from '../../../objects/details/ObjDetails.ts'
import type { FormDataModel } from '../../../objects/record/FormDataModel.ts'
import type { RecordRow, RowStore } from '../../../objects/record/RowStore.ts'
import type { Place } from '../../Editor.ts'

const valueIn = ({ fields }: RecordRow, column: string): string => fields.get(column)?.value ?? ''

/** The key of a row before and now, and its id. */
type Renamed = [former: string, key: string, domID: string]
const isKept = ([former, key]: Renamed): boolean => former === key

/** Which rows of sub-forms belong to which row: both have the same value in one column, the key. */
export class SubFormRowStore {
  /** The sub-forms that take no entries for a row: "<formNo>:<key>". */
  protectedKeys = new Set<string>()
  /** The keys by which the parts of a row go, each by its sub-form: of several with the same column each has still to follow. */
  readonly #keys = new WeakMap<RecordRow, Map<number, string>>()
  /** By sub-form: the version of the parent form whose keys its rows have. */
  readonly #followed = new Map<number, number>()

  constructor(
    private readonly details: ObjDetails,
    private readonly model: FormDataModel,
    private readonly store: RowStore,
    /** The field that the user is in. */
    private readonly typedIn: () => string | null,
  ) {}

  /** The sub-forms of a form. */
  formsOf(formNo: number): number[] {
    const { details } = this
    const forms = details.forms.map(({ no }) => Number(no))
    return forms.filter((form) => details.isSubForm(form) && details.getParentFormNo(form) === formNo)
  }

  /** The column of the key. Without one the rows of a sub-form belong to the whole record. */
  parentKeyCol = (formNo: number): string =>
    this.details.isSubForm(formNo) ? (this.details.getFormDetails(formNo)?.parentKeyCol.trim() ?? '') : ''

  /** What the rows of a sub-form have in that column when they belong to this row. */
  parentOf(formNo: number, row?: RecordRow): string {
    this.follow(formNo)
    return row ? this.#keyOf(row, formNo) : ''
  }

  /** What they have there when they belong to what stands before the user. */
  parentIn(formNo: number, place: Place): string | undefined {
    if (place.kind === 'form') return this.parentOf(formNo, this.store.get(place.formNo, place.domID))
    return place.kind === 'rows' ? place.parent : undefined
  }

  #keyOf = (row: RecordRow, formNo: number): string => this.#keys.get(row)?.get(formNo) ?? valueIn(row, this.parentKeyCol(formNo))

  /**
   * The rows of a sub-form get the new key of the row that they belong to. Not while the user is still in its field: a "1" on the way
   * to "12" would give them to line 1 for good.
   */
  follow(formNo: number): void {
    const column = this.parentKeyCol(formNo)
    if (!column) return
    const parentForm = this.details.getParentFormNo(formNo)
    const version = this.store.version(parentForm)
    if (this.#followed.get(formNo) === version) return
    const typed = this.typedIn()
    const keys: Renamed[] = []
    let isTyping = false
    for (const row of this.store.all(parentForm)) {
      if (isDeleted(row)) continue
      const former = this.#keyOf(row, formNo)
      const isTyped = typed === `Detail${parentForm}.${row.domID}.${column}`
      const key = isTyped ? former : valueIn(row, column)
      isTyping ||= isTyped
      this.#keys.set(row, (this.#keys.get(row) ?? new Map()).set(formNo, key))
      keys.push([former, key, row.domID])
    }
    if (!isTyping) this.#followed.set(formNo, version)
    if (!keys.every(isKept)) this.#rename(formNo, column, keys)
  }

  #rename(formNo: number, column: string, rows: readonly Renamed[]): void {
    // What belonged to several rows from the first stays with the one that has kept its key.
    const keys = new Map([...rows, ...rows.filter(isKept)].map(([former, key]) => [former, key]))
    const renamed = this.store.all(formNo).flatMap((row) => {
      const key = valueIn(row, column)
      const sharing = rows.filter(([former]) => former === key)
      if (sharing.length === 1) row.owner = sharing[0]![2]
      const [, own] = sharing.find(([, , domID]) => domID === row.owner) ?? []
      const value = own ?? keys.get(key) ?? key
      return value === key || isDeleted(row) ? [] : [[`Detail${formNo}.${row.domID}.${column}`, { value }] as const]
    })
    this.model.take(renamed)
    const closed = [...keys].filter(([former]) => this.protectedKeys.has(`${formNo}:${former}`))
    for (const [former] of closed) this.protectedKeys.delete(`${formNo}:${former}`)
    for (const [, key] of closed) this.protectedKeys.add(`${formNo}:${key}`)
  }
}
