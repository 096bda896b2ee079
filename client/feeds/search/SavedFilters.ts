import { filterKey } from '../../../rules/conditions.ts'
import type { SavedFilter } from '../../../wire/search/objectSearch.ts'
import { deleteFilters, saveFilter } from '../../../wire/search/savedFilters.ts'
import type { ObjDetails } from '../../objects/details/ObjDetails.ts'
import { loadObjDetails, outdateObjDetails } from '../../objects/details/objectDetails.ts'
import { text } from '../texts.ts'
import { sendChange } from './sendChange.ts'

/** The filters of an object that its user has: those that the server keeps, and those that hold until the page is left. */
export class SavedFilters {
  #own: readonly SavedFilter[] = []

  constructor(private readonly details: ObjDetails) {}

  /** The newest first. One of this page hides its namesake. */
  get all(): readonly SavedFilter[] {
    return [...this.#own, ...without([...this.#kept].reverse(), this.#own)]
  }

  isKept = ({ name }: SavedFilter): boolean => without([{ name }], this.#kept).length === 0

  /** For this page alone, in the place of `before`, which the server keeps as it was. */
  hold(filter: SavedFilter, before?: SavedFilter): void {
    this.#own = [filter, ...without(this.#own, before ? [filter, before] : [filter])]
  }

  /** In the place of `before`. False: the filters are as they were, and the user knows why. */
  async saveFltrNameAndExpInDB(filter: SavedFilter, before?: SavedFilter): Promise<boolean> {
    const object = this.details.name
    const words = { busy: text.savingFilter, failure: text.filterNotSaved }
    if (!(await sendChange(saveFilter, { object, filter }, words))) return false
    // By another name the server would have both.
    const old = before && this.isKept(before) && filterKey(before.name) !== filterKey(filter.name) ? [before] : []
    this.#own = without(this.#own, before ? [filter, before] : [filter])
    await this.#take([...without(this.#kept, [filter]), filter])
    if (old.length) await this.remove(old)
    return true
  }

  async remove(filters: readonly SavedFilter[]): Promise<boolean> {
    const [object, names] = [this.details.name, filters.filter(this.isKept).map(({ name }) => name)]
    const words = { busy: text.removingFilters, failure: text.filterNotRemoved }
    if (names.length && !(await sendChange(deleteFilters, { object, names }, words))) return false
    this.#own = without(this.#own, filters)
    if (names.length) await this.#take(without(this.#kept, filters))
    return true
  }

  get #kept(): readonly SavedFilter[] {
    return this.details.search?.filters ?? []
  }

  /** What the device has kept of the object knows only the filters from before: it is asked for anew. */
  async #take(filters: readonly SavedFilter[]): Promise<void> {
    const answer = await loadObjDetails(this.details.name, undefined, { fresh: true, busy: text.savingFilter })
    const { search } = this.details
    if (answer.kind === 'reply' && !answer.stored) return
    if (search) this.details.search = { ...search, filters }
    outdateObjDetails(this.details.name)
  }
}

const without = <Of extends Pick<SavedFilter, 'name'>>(filters: readonly Of[], gone: readonly Pick<SavedFilter, 'name'>[]): Of[] =>
  filters.filter(({ name }) => !gone.some((one) => filterKey(one.name) === filterKey(name)))
