import { filterKey } from '../../../rules/conditions.ts'
import type { SavedFilter } from '../../../wire/search/objectSearch.ts'
import { deleteFilters, saveFilter } from '../../../wire/search/savedFilters.ts'
import type { ObjDetails } from '../../objects/details/ObjDetails.ts'
import { loadObjDetails, outdateObjDetails } from '../../objects/details/objectDetails.ts'
import { text } from '../texts.ts'
import { saveAtServer } from './saveAtServer.ts'

/** The filters of an object that its user has: those that the server keeps, and those that hold until the page is left. */
export class SavedFilters {
  #own: readonly SavedFilter[] = []

  constructor(private readonly details: ObjDetails) {}

  /** The newest first. One of this page hides its namesake. */
  get all(): readonly SavedFilter[] {
    return [...this.#own, ...without([...this.#kept].reverse(), this.#own)]
  }

  /** Whether the server keeps this filter. One that holds for this page only isn't kept, though it may hide a namesake that is. */
  isKept = (filter: SavedFilter): boolean => isAmong(filter, this.#kept) && !isAmong(filter, this.#own)

  /** For this page alone, in the place of `before`, which the server keeps as it was. */
  hold(filter: SavedFilter, before?: SavedFilter): void {
    this.#own = [filter, ...without(this.#own, before ? [filter, before] : [filter])]
  }

  /** In the place of `before`. False: the filters are as they were, and the user knows why. */
  async saveFltrNameAndExpInDB(filter: SavedFilter, before?: SavedFilter): Promise<boolean> {
    const object = this.details.name
    const words = { busy: text.savingFilter, failure: text.filterNotSaved, renew: this.#renew }
    if (!(await saveAtServer(saveFilter, { object, filter }, words))) return false
    // By another name the server would have both.
    const old = before && this.isKept(before) && !isAmong(filter, [before]) ? [before] : []
    this.#own = without(this.#own, before ? [filter, before] : [filter])
    await this.#take([...without(this.#kept, [filter]), filter])
    if (old.length) await this.remove(old, text.oldFilterStays)
    return true
  }

  /** What these filters have hidden shows again. `before`: what has happened already, should the server refuse. */
  async remove(filters: readonly SavedFilter[], before?: string): Promise<boolean> {
    const gone = filters.filter(this.isKept)
    const [object, names] = [this.details.name, gone.map(({ name }) => name)]
    const words = { busy: text.removingFilters, failure: text.filterNotRemoved, before, renew: this.#renew }
    if (names.length && !(await saveAtServer(deleteFilters, { object, names }, words))) return false
    this.#own = without(this.#own, filters)
    if (names.length) await this.#take(without(this.#kept, gone))
    return true
  }

  get #kept(): readonly SavedFilter[] {
    return this.details.search?.filters ?? []
  }

  readonly #renew = (): Promise<void> => this.#take(this.#kept)

  /** What the device has kept of the object knows only the filters from before: it is asked for anew. */
  async #take(filters: readonly SavedFilter[]): Promise<void> {
    const answer = await loadObjDetails(this.details.name, undefined, { fresh: true, busy: text.savingFilter })
    const { search } = this.details
    if (answer.kind === 'reply' && !answer.stored) return
    if (search) this.details.search = { ...search, filters }
    outdateObjDetails(this.details.name)
  }
}

type Named = Pick<SavedFilter, 'name'>
const isAmong = ({ name }: Named, filters: readonly Named[]): boolean => filters.some((one) => filterKey(one.name) === filterKey(name))
const without = <Of extends Named>(filters: readonly Of[], gone: readonly Named[]): Of[] => filters.filter((one) => !isAmong(one, gone))
