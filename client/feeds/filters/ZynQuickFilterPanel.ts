import { shared } from '../../../kit/shared.ts'
import { fillIn } from '../../../kit/texts/fillIn.ts'
import {
  type Added,
  addQuickFilter,
  type QuickFilter,
  removeQuickFilter,
  saveFilterValues,
  saveTagDescriptions,
  type TagDetail,
  type TaggingMetadata,
  taggingMetadata,
  writeConditionNames,
} from '../../../wire/search/tagging.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { ask } from '../../core/requests/ask.ts'
import { session } from '../../core/session.ts'
import type { Columns } from '../../fields/describeFields.ts'
import type { ObjDetails } from '../../objects/details/ObjDetails.ts'
import { saveAtServer } from '../search/saveAtServer.ts'
import { text } from '../texts.ts'
import { columnOf, distinct, type FilteredRow } from './columns.ts'
import { filterHolds } from './filterHolds.ts'

/** The rows that are narrowed. */
interface FilteredRows {
  readonly all: readonly FilteredRow[]
  /** How many of them are shown. */
  readonly found: number
  /** Shows those that hold the test, or all. */
  filter(test?: (row: FilteredRow) => boolean): void
  /** Something else is chosen: it is to be seen where they stand. */
  redraw(): void
  /** Missing where rows have no tags. */
  tagsOf?(row: FilteredRow): readonly string[]
}

/** Tags, conditions, and each column by the name of its filter. */
export type GroupKey = 'tag' | 'Filter condition' | `column ${string}`
/** What is chosen: tags by their ids, conditions by their names, of columns the values or what was typed. */
export type FilterSelectionMap = ReadonlyMap<GroupKey, readonly string[]>

export interface FilterManner {
  details: ObjDetails
  /** Of the rows; "1" for those of a list. */
  form: string
  /** How they are described. Where that has to be loaded first, `load` does it, and `follow` calls `draw` whenever there are more words. */
  layout: { readonly columns: Columns; load?(): Promise<void>; follow?(draw: () => void): Promise<void> }
  until: AbortSignal
}

/** What the server reads before the names where no condition stays; so none can be called like it. */
export const allConditions = 'All'

const nothingChosen: FilterSelectionMap = new Map()

/** The quick filters and tags for rows that are here, and what their user has chosen of them. */
export class ZynQuickFilterPanel {
  selection = nothingChosen
  /** The server was asked for the tags and filters, and hasn't said which there are. */
  isMissing = false
  #metadata?: TaggingMetadata
  #rows?: FilteredRows

  constructor(
    private readonly manner: FilterManner,
    /** Something else is chosen, or there is something else to choose from. */
    private readonly changed: () => void,
  ) {}

  get form(): string {
    return this.manner.form
  }

  get columns(): Columns {
    return this.manner.layout.columns
  }

  get tags(): readonly TagDetail[] {
    return this.#metadata?.tags ?? []
  }

  /** The quick filters of the form whose rows are shown. */
  get filters(): readonly QuickFilter[] {
    return (this.#metadata?.filters ?? []).filter(({ form }) => form === this.manner.form)
  }

  get conditions(): readonly QuickFilter[] {
    return this.filters.filter(({ type }) => type === 'E')
  }

  get rows(): FilteredRows | undefined {
    return this.#rows
  }

  /** Tags don't count. */
  get chosenCount(): number {
    return [...this.selection].reduce((count, [key, values]) => (key === 'tag' ? count : count + values.length), 0)
  }

  /** What is chosen holds for these from now on. */
  take(rows: FilteredRows): void {
    this.#rows = rows
    if (this.selection.size) this.#apply()
  }

  /** Asks for what there is to choose from; why there is nothing, in words. Whatever holds from the start is chosen the first time. */
  begin = shared(async (): Promise<string> => {
    const { details, until } = this.manner
    const keep = `GET_TAG_DTL_${details.name}_${session.user.userID}`
    const answer = await ask(taggingMetadata, { object: details.name }, { keep, fresh: true, busy: false, signal: until })
    if (until.aborted) return ''
    this.isMissing = answer.kind !== 'reply' && !this.#metadata
    if (this.isMissing) this.changed()
    if (answer.kind !== 'reply') return 'message' in answer ? answer.message : text.filtersMissing
    const isFirst = !this.#metadata
    this.#metadata = answer.reply
    if (isFirst && this.filters.some(({ isDefault }) => isDefault)) await this.#takeDefaults()
    // Once the network has gone, rows are filtered by what the device has of their form.
    if (this.filters.length) void this.manner.layout.follow?.(this.#drawInWords)
    if (!until.aborted) this.changed()
    return ''
  })

  /** Before anything can be chosen. */
  async load(): Promise<string> {
    const missing = this.#metadata ? '' : await this.begin()
    await this.manner.layout.load?.()
    return missing
  }

  chosen = (key: GroupKey): readonly string[] => this.selection.get(key) ?? []

  /** These values in place of those before. A filter that can't hold for any row is told, and not used. */
  choose(key: GroupKey, values: readonly string[]): void {
    const usable = values.filter((value) => this.#testOf(key, [value]))
    const lost = values.find((value) => !usable.includes(value))
    if (lost !== undefined) void ZynAlert.showAlert(this.#whyUnusable(this.#columnFilter(key)?.title ?? lost))
    this.select(new Map([...this.selection, [key, usable]]))
  }

  /** Sets an earlier selection, as far as its filters still exist. */
  select(selection: FilterSelectionMap): void {
    const names = this.conditions.map(({ name }) => name)
    const known = [...selection]
      .filter(([key]) => !key.startsWith('column ') || this.#columnFilter(key))
      .map(([key, values]) => [key, key === 'Filter condition' ? values.filter((name) => names.includes(name)) : values] as const)
    this.selection = new Map(known.filter(([, values]) => values.length))
    this.#apply()
  }

  clear = (): void => this.select(nothingChosen)

  #telling = (busy: string, failure = text.requestFailed) => ({ busy, failure, renew: this.begin })

  /** Undefined where the server couldn't be asked; the user knows. */
  async addFilter(filter: QuickFilter): Promise<Added['kind'] | undefined> {
    const saved = await saveAtServer(
      addQuickFilter,
      { object: this.manner.details.name, filter },
      this.#telling(text.savingFilter, text.filterNotAdded),
    )
    if (!saved) return undefined
    const { reply: added } = saved
    if (added && added.kind !== 'added') return added.kind
    if (added) this.#metadata = added.metadata
    else await this.begin()
    const chosen = this.chosen('Filter condition')
    const isThere = this.conditions.some(({ name }) => name === filter.name)
    if (isThere && filter.isDefault && !chosen.includes(filter.name)) this.choose('Filter condition', [...chosen, filter.name])
    this.changed()
    return 'added'
  }

  /** A column's filter, or conditions; false: they are as they were. */
  async quickFilterRemove(filters: readonly QuickFilter[]): Promise<boolean> {
    const { details, form } = this.manner
    const names = filters.map(({ name }) => name)
    const isAll = names.length > 1 && names.length === this.conditions.length
    const name = filters[0]?.type === 'E' ? writeConditionNames([...(isAll ? [allConditions] : []), ...names]) : names.join()
    if (!(await saveAtServer(removeQuickFilter, { object: details.name, name, form }, this.#telling(text.removingFilters)))) return false
    const { tags, filters: before } = this.#metadata!
    this.#metadata = { tags, filters: before.filter((one) => !filters.includes(one)) }
    this.select(this.selection)
    return true
  }

  /** What is chosen now is chosen from the start the next time. */
  async updateQuickFilterOptions(filter: QuickFilter): Promise<boolean> {
    const { details, form } = this.manner
    const values = this.chosen(`column ${filter.name}`)
    const sent = await saveAtServer(
      saveFilterValues,
      { object: details.name, name: filter.name, form, values },
      this.#telling(text.savingFilter),
    )
    return sent !== undefined
  }

  /** The user's own words for tags: id -> description. */
  async updateUserTagSetting(changed: ReadonlyMap<string, string>): Promise<boolean> {
    if (!changed.size) return true
    if (!(await saveAtServer(saveTagDescriptions, { object: this.manner.details.name, changed }, this.#telling(text.savingTags))))
      return false
    const { tags, filters } = this.#metadata!
    this.#metadata = { filters, tags: tags.map((tag) => ({ ...tag, DESCR: changed.get(tag.id) ?? tag.DESCR })) }
    this.changed()
    return true
  }

  /** Tags have come to rows, or gone from them. */
  follow = (): void => {
    if (this.chosen('tag').length) this.#apply()
  }

  readonly #drawInWords = (): void => {
    if (!this.manner.until.aborted) this.changed()
  }

  async #takeDefaults(): Promise<void> {
    await this.manner.layout.load?.()
    if (this.manner.until.aborted) return
    const defaults = this.filters.filter(({ isDefault }) => isDefault)
    const conditions = defaults.filter(({ type }) => type === 'E').map(({ name }) => name)
    const usable = conditions.filter((name) => this.#testOf('Filter condition', [name]))
    for (const name of conditions) if (!usable.includes(name)) ZynAlert.showOnce(this.#whyUnusable(name))
    const ofColumns = defaults.filter(({ type }) => type === 'C')
    const columns = ofColumns.map((filter) => [`column ${filter.name}`, distinct(columnOf(this, filter), filter.values)] as const)
    const selection: FilterSelectionMap = new Map<GroupKey, readonly string[]>([['Filter condition', usable], ...columns])
    if ([...selection.values()].some(({ length }) => length)) this.select(selection)
  }

  /** Without the layout nobody knows which fields there are. */
  #whyUnusable = (title: string): string => (this.columns.size ? fillIn(text.conditionGone, title) : text.filtersMissing)

  #columnFilter = (key: GroupKey): QuickFilter | undefined => this.filters.find(({ name }) => key === `column ${name}`)

  /** The rows that these values let through; nothing where their filter is gone, or asks for a field that is. */
  #testOf(key: GroupKey, values: readonly string[]): ((row: FilteredRow) => boolean) | undefined {
    if (key === 'tag') return (row) => this.#rows!.tagsOf!(row).some((tag) => values.includes(tag))
    if (key !== 'Filter condition') {
      const filter = this.#columnFilter(key)
      return filter && filterHolds(filter, values, this.columns)
    }
    const tests = this.conditions.filter(({ name }) => values.includes(name)).map((one) => filterHolds(one, [], this.columns))
    const known = tests.filter((test) => test !== undefined)
    return known.length === values.length ? (row) => known.every((holds) => holds(row)) : undefined
  }

  #apply(): void {
    const tests = [...this.selection].flatMap(([key, values]) => this.#testOf(key, values) ?? [])
    this.#rows?.filter(tests.length ? (row) => tests.every((holds) => holds(row)) : undefined)
    this.changed()
  }
}
