import type { FeedFile } from '../../../wire/records/feedRows.ts'
import type { ObjDetails } from '../../objects/details/ObjDetails.ts'
import { keyFieldNames } from '../../objects/record/keyInfo.ts'
import type { FeedRow } from './Feed.ts'
import { FeedRecord, hasId } from './FeedRecord.ts'
import { fromStart, type Loading, type Missing, nextPage, type Paging, pageArrived, pageFailed } from './feedLoading.ts'
import { hasKey } from './feedSelection.ts'

export type RowTest = (row: FeedRow) => boolean

/** The rows of a list as far as they have arrived, and those among them that its user wants to see. */
export class FeedRows {
  /** In their order. */
  arrived: readonly FeedRecord[] = []
  /** The rows that pass every filter. */
  shown: readonly FeedRecord[] = []
  /** How many records there are in all; the server may leave them uncounted. */
  total?: number
  paging: Paging = fromStart
  readonly #tests = new Map<string, RowTest>()
  /** How many records the user has entered since: they stand first. */
  #entered = 0
  /** How many have been deleted: for the server all that follow have moved up. */
  #gone = 0

  constructor(
    private readonly details: ObjDetails,
    private readonly pageSize: number,
  ) {}

  get isFiltered(): boolean {
    return this.#tests.size > 0
  }

  /** The names of the records' key fields, each followed by ":"; empty while neither a row nor the object tells them. */
  get keyNames(): string {
    return this.arrived.find(hasKey)?.keyNames || keyFieldNames(this.details)
  }

  /** Each test has the name of what it is for, and takes the place of an earlier one of that name. Without a test none of that name is left. */
  filter(name: string, wanted?: RowTest): void {
    if (wanted) this.#tests.set(name, wanted)
    else this.#tests.delete(name)
    this.shown = this.#wanted(this.arrived)
  }

  /** Another search brings other rows; the tests hold for those, too. */
  clear(): void {
    this.arrived = this.shown = []
    this.total = undefined
    this.paging = fromStart
    this.#entered = this.#gone = 0
  }

  /** Begins the next page; nothing while one is on its way, and when there is none left. */
  askNext(): Loading | undefined {
    const asked = nextPage(this.paging)
    this.paging = asked ?? this.paging
    return asked
  }

  /** The first row and the last of a page, as the server counts them now. */
  rangeOf({ from }: Loading): [number, number] {
    const first = from - this.#gone
    return [first, first + this.pageSize - 1]
  }

  /** A page has come; without a file it has no rows. `isWhole`: all rows were asked for at once. Gives back the new rows that are to be seen. */
  add(asked: Loading, file: FeedFile | undefined, isWhole: boolean): readonly FeedRecord[] {
    this.paging = pageArrived(asked, file?.rows.length ?? 0, isWhole ? undefined : this.pageSize)
    if (!file) return []
    this.total = file.total
    // Whenever somebody enters a record, the server counts its pages anew, and the next one begins with rows that are here.
    const before = [...this.arrived.slice(0, this.#entered), ...this.arrived.slice(-this.pageSize)]
    const known = new Set(before.filter(hasKey).map(({ key }) => key))
    const all = this.#read(file)
    const added = known.size ? all.filter(({ key }) => !known.has(key)) : all
    const wanted = this.#wanted(added)
    this.arrived = [...this.arrived, ...added]
    this.shown = [...this.shown, ...wanted]
    return wanted
  }

  /** No rows are asked for until the user has said which. */
  wait(): void {
    this.paging = { kind: 'unasked' }
  }

  fail(asked: Loading, why: Missing): void {
    this.paging = pageFailed(asked, why)
  }

  /** A new record stands first, whatever the order of the others: its user has just entered it. */
  enter(text: string): void {
    const row = new FeedRecord(text, this.#form, this.arrived.length, this.keyNames)
    this.arrived = [row, ...this.arrived]
    // Its user has just entered it, and would miss it under a filter that he has set before.
    this.shown = [row, ...this.shown]
    this.#entered++
    if (this.total !== undefined) this.total++
  }

  /** Takes over what a new file says of these rows. Those that aren't in it are gone from the list, and given back. */
  renew(rows: readonly FeedRow[], file?: FeedFile): readonly FeedRecord[] {
    const records = new Map((file ? this.#read(file) : []).map((record) => [record.key, record]))
    const gone = new Set<FeedRecord>()
    this.total = file?.total
    for (const row of this.arrived.filter((one) => rows.includes(one))) {
      const record = records.get(row.key)
      if (record) row.renew(record)
      else gone.add(row)
    }
    const entered = this.arrived.slice(0, this.#entered).filter((row) => gone.has(row)).length
    this.#entered -= entered
    this.#gone += gone.size - entered
    this.arrived = this.arrived.filter((row) => !gone.has(row))
    this.shown = this.shown.filter((row) => !gone.has(row))
    return [...gone]
  }

  get #form(): string {
    return this.details.object.feedForm || '1'
  }

  #read({ rows }: FeedFile): FeedRecord[] {
    const [keys, first] = [keyFieldNames(this.details), this.arrived.length]
    return rows.filter(hasId).map((row, index) => new FeedRecord(row, this.#form, first + index, keys))
  }

  #wanted(rows: readonly FeedRecord[]): readonly FeedRecord[] {
    const tests = [...this.#tests.values()]
    return tests.length ? rows.filter((row) => tests.every((holds) => holds(row))) : rows
  }
}
