import type { FeedFile } from '../../../wire/records/feedRows.ts'
import type { ObjDetails } from '../../objects/details/ObjDetails.ts'
import { keyFieldNames } from '../../objects/record/keyInfo.ts'
import type { FeedRow } from './Feed.ts'
import { FeedRecord, hasId, writeKey } from './FeedRecord.ts'
import { fromStart, type Loading, type Missing, nextPage, type Paging, pageArrived, pageFailed } from './feedLoading.ts'
import { hasKey } from './feedSelection.ts'

/** As the lines of an order do, where a list knows them by the order alone. */
const shareKeys = (rows: readonly FeedRecord[]): boolean => new Set(rows.map(({ key }) => key)).size < rows.length

interface Renewed {
  changed: readonly FeedRecord[]
  gone: readonly FeedRecord[]
  /** New ones that are to be seen. */
  come: readonly FeedRecord[]
}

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
  /** What the user has entered since: it stands first. */
  readonly #entered = new Set<FeedRecord>()
  /** How many have been deleted: for the server all that follow have moved up. */
  #gone = 0

  constructor(
    private readonly details: ObjDetails,
    private readonly pageSize: number,
  ) {}

  get isComplete(): boolean {
    return this.paging.kind === 'complete'
  }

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
    this.#entered.clear()
    this.#gone = 0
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
    const all = this.#read(file)
    const added = this.arrived.length ? this.#without(all) : all
    // Some servers give fewer rows at a time than they are asked for.
    const next = asked.from + file.rows.length
    const isShort = !isWhole && added.length > 0 && file.rows.length < this.pageSize
    if (isShort && next - this.#gone <= (file.total ?? 0)) this.paging = { kind: 'more', from: next }
    const wanted = this.#wanted(added)
    this.arrived = [...this.arrived, ...added]
    this.shown = [...this.shown, ...wanted]
    return wanted
  }

  /** No rows are asked for until the user has said which. */
  wait(): void {
    this.paging = { kind: 'unasked' }
  }

  /** The next page is missing; a complete list has none. */
  fail(why: Missing): void {
    if ('from' in this.paging) this.paging = pageFailed(this.paging, why)
  }

  /** A new record stands first, whatever the order of the others: its user has just entered it. */
  enter(text: string): void {
    const row = new FeedRecord(text, this.#form, this.arrived.length, this.keyNames)
    this.arrived = [row, ...this.arrived]
    // Its user has just entered it, and would miss it under a filter that he has set before.
    this.shown = [row, ...this.shown]
    this.#entered.add(row)
    if (this.total !== undefined) this.total++
  }

  /**
   * Takes over what a new file says of these rows, and which have come or gone between those that are here. Lines may share a key: then only
   * their order tells them apart, and what is said of one is taken over for all of them. `most`: how many were asked for, where not all were.
   */
  renew(given: readonly FeedRow[], file?: FeedFile, most = Infinity): Renewed {
    const { keyNames } = this
    const keyOf = (row: FeedRow): string => writeKey(keyNames, row)
    const keys = new Set(given.map(keyOf))
    const rows = file ? this.#read(file) : []
    const found = this.#find(rows)
    const met = new Set(found)
    const last = file && this.#isPart(file, most) ? this.arrived.findLastIndex((row) => met.has(row)) : this.arrived.length
    // What its user has entered may have its own place among rows that are still to come.
    const isGone = (row: FeedRecord): boolean => !met.has(row) && (keys.has(keyOf(row)) || !this.#entered.has(row))
    const gone = new Set(this.arrived.slice(0, last).filter(isGone))
    // What follows the last row that is here comes with the next page.
    const told = rows.slice(0, this.isComplete ? undefined : found.findLastIndex(Boolean) + 1)
    for (const row of [...gone, ...told.filter((_, index) => !found[index])]) keys.add(keyOf(row))
    /** By the row behind which they stand. */
    const come = new Map<FeedRecord | undefined, FeedRecord[]>()
    const changed: FeedRecord[] = []
    let before: FeedRecord | undefined
    for (const [index, row] of told.entries()) {
      const known = found[index]
      if (!known) come.set(before, [...(come.get(before) ?? []), row])
      else if (keys.has(keyOf(known))) changed.push(known.renew(row))
      before = known ?? before
    }
    for (const row of gone) if (!this.#entered.delete(row)) this.#gone++
    const left = this.arrived.filter((row) => !gone.has(row))
    this.arrived = [...(come.get(undefined) ?? []), ...left.flatMap((row) => [row, ...(come.get(row) ?? [])])]
    const wanted = this.#wanted([...come.values()].flat())
    const seen = new Set([...this.shown, ...wanted])
    this.shown = this.arrived.filter((row) => seen.has(row))
    this.total = file?.total
    // So many have come to a list that was complete that there may be more.
    if (this.isComplete && file?.rows.length === most) this.paging = { kind: 'more', from: most + 1 + this.#gone }
    return { changed, gone: [...gone], come: wanted }
  }

  get #form(): string {
    return this.details.object.feedForm || '1'
  }

  /** For each of these rows the one that is here. Rows that share a key have kept their order. */
  #find(rows: readonly FeedRecord[]): (FeedRecord | undefined)[] {
    const { keyNames } = this
    const here = new Map<string, FeedRecord[]>()
    for (const row of this.arrived) {
      const key = writeKey(keyNames, row)
      const others = here.get(key)
      if (others) others.push(row)
      else here.set(key, [row])
    }
    return rows.map((row) => here.get(writeKey(keyNames, row))?.shift())
  }

  /** Further pages have come since it was asked for; and some servers give one at a time, whatever they are asked for. */
  #isPart({ total, rows: { length } }: FeedFile, most: number): boolean {
    return length <= this.arrived.length && (length === most || (total === undefined ? length === this.pageSize : length < total))
  }

  /**
   * Whenever somebody enters a record, the server counts its pages anew, and the next one begins with rows that are here. One that was changed may
   * come back from anywhere. Lines are known by all that they say, which two of them may have in common.
   */
  #without(rows: readonly FeedRecord[]): readonly FeedRecord[] {
    const before = this.arrived.filter(hasKey)
    const areLines = this.#form !== '1' || shareKeys(before) || shareKeys(rows)
    const [sign, near] = areLines ? (['words', before.slice(-this.pageSize)] as const) : (['key', before] as const)
    const known = new Set(near.map((row) => row[sign]))
    return rows.filter((row) => !known.has(row[sign]))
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
