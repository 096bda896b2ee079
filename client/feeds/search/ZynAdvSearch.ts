import { html, render } from 'lit'
import search from 'lucide-static/icons/search.svg?raw'
import sliders from 'lucide-static/icons/sliders-horizontal.svg?raw'
import x from 'lucide-static/icons/x.svg?raw'
import { isOnline } from '../../../bridges/phone/network.ts'
import { icon } from '../../../kit/icon.ts'
import { waitFor } from '../../../kit/popups/busy.ts'
import { shared } from '../../../kit/shared.ts'
import { fillIn } from '../../../kit/texts/fillIn.ts'
import { filterKey } from '../../../rules/conditions.ts'
import { Refusal } from '../../../rules/Refusal.ts'
import { criteriaArguments, firstScope, nothingSet, type Scope, writeScope } from '../../../rules/Scope.ts'
import { everything, type FeedSearch } from '../../../wire/search/feedSearch.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import type { GivenSearch } from '../../core/screens.ts'
import { shortDate } from '../../fields/values/dateText.ts'
import { populatePopHelpFieldsList } from '../../objects/lookup/popHelp.ts'
import type { Feed } from '../list/Feed.ts'
import { text } from '../texts.ts'
import { inForce } from './inForce.ts'
import { inWords } from './inWords.ts'
import { SavedFilters } from './SavedFilters.ts'
import { suggestSearches } from './suggestSearches.ts'
import { ZynAdvanceSearch } from './ZynAdvanceSearch.ts'

/** A list that can be asked for other rows. */
interface SearchedFeed extends Feed {
  /** Its rows have been asked for. */
  readonly isAsked: boolean
  viewData(search: FeedSearch): Promise<void>
  /** Shows nothing until it is asked for something. */
  waitForSearch(): void
}

/** The search of a list: the box for words, the scope, and what is set by now. */
export class ZynAdvSearch {
  /** Filled here: what is typed there must outlast each drawing of the page. */
  readonly #band = Object.assign(document.createElement('div'), { className: 'seek' })
  readonly #filters: SavedFilters
  #scope: Scope = nothingSet
  #text = ''

  /** `given`: its user has said elsewhere what he looks for. */
  constructor(
    private readonly feed: SearchedFeed,
    private readonly given?: GivenSearch,
  ) {
    this.#filters = new SavedFilters(feed.details)
    for (const filter of given?.filters ?? []) this.#filters.hold(filter)
  }

  get isGiven(): boolean {
    return this.given !== undefined
  }

  /** Once the object is known: what its list shows first, or why that can't be said yet. */
  begin(): FeedSearch | string {
    const { search } = this.feed.details
    if (search) this.#scope = this.given?.scope ?? firstScope(search, shortDate().pattern)
    return this.#write()
  }

  /** The box for words, and the way to the scope. */
  createScopeSearchHeader(): Content {
    const { search: known, forms } = this.feed.details
    const isAway = !isOnline()
    render(
      html`<form class="search searchboxform" role="search" @submit=${this.#onSubmit}>
          ${icon(search)}
          <input class="searchboxinput searchInputTextBox" inputmode="search" enterkeyhint="search" autocomplete="off" aria-label=${text.search}
            role="combobox" aria-expanded="false" aria-autocomplete="list"
            placeholder=${isAway ? text.needsNetwork : text.search} ?disabled=${isAway || !forms.length} @focus=${this.#suggest}>
          ${
            this.#text
              ? html`<button type="button" class="button closePopup" aria-label=${text.endSearch} @click=${() => this.#ask(this.#scope, '')}>${icon(x)}</button>`
              : html`<span></span>`
          }
        </form>
        ${
          known
            ? html`<button type="button" id="searchBar-searchOpt" class="button upright sidePaneloptionsIcon" title=${text.searchOption} ?disabled=${isAway}
                @click=${() => void this.showSearchOptions()}>${icon(sliders)}<span class="ScopeLbl-css">${text.scope}</span></button>`
            : null
        }`,
      this.#band,
    )
    return this.#band
  }

  /** Above the rows: what the list is asked for, each to be taken away with a tap, and `others` that narrow it. */
  drawInForce(others: readonly Content[]): Content {
    const { search } = this.feed.details
    const chips = search ? inForce(search, this.#filters.all, this.#scope, this.feed.layout.columns) : []
    const draw = ({ title, without }: (typeof chips)[0]): Content =>
      html`<button type="button" class="chip" aria-pressed="true" aria-label=${fillIn(without ? text.takeAway : text.change, title)}
        @click=${() => (without ? this.#ask(without) : void this.showSearchOptions())}>${title} ${without ? icon(x) : icon(sliders)}</button>`
    return chips.length || others.length ? html`<div class="chips inForce">${chips.map(draw)}${others}</div>` : null
  }

  /** At the opening of a list that can't be shown yet. `message`: why, where its user could expect it to be. */
  async openSearchBoxMainArea(message: string): Promise<void> {
    if (message) await ZynAlert.showAlert(message)
    await this.showSearchOptions(message !== '')
  }

  /** The scope, over the page. `isMissing`: what it still lacks is marked. */
  showSearchOptions = shared(async (isMissing = false): Promise<void> => {
    const { details, page, layout } = this.feed
    const way = { busy: false, signal: page.left } as const
    await waitFor(text.scope, () => Promise.all([layout.load(), populatePopHelpFieldsList(details, {}, way)]))
    if (!details.search || page.left.aborted) return
    const before = this.#write()
    const sheet = new ZynAdvanceSearch({
      details,
      columns: layout.columns,
      search: details.search,
      filters: this.#filters,
      scope: this.#scope,
      until: page.left,
      done: (scope) => this.#ask(scope),
      renamed: (one, other) => {
        const [from, to] = [filterKey(one.name), filterKey(other.name)]
        const filters = new Map([...this.#scope.filters].map(([key, answers]) => [key === from ? to : key, answers]))
        this.#scope = { ...this.#scope, filters }
      },
      // Filters that the rows were asked for with may be gone by now, or ask for something else.
      closed: () => {
        if (this.feed.isAsked && JSON.stringify(before) !== JSON.stringify(this.#write())) this.#ask(this.#scope)
        else this.feed.refresh()
      },
    })
    if (isMissing) sheet.showMissing()
  })

  /** The values that all rows have now. */
  get criteria(): Record<string, string> {
    const { search } = this.feed.details
    const { values } = this.#scope
    return Object.fromEntries((search ? criteriaArguments(search) : []).flatMap(({ name }) => (values[name] ? [[name, values[name]]] : [])))
  }

  #onSubmit = (event: Event): void => {
    event.preventDefault()
    const box = this.#box!
    box.blur() // the keyboard would cover what is found
    this.#ask(this.#scope, box.value.trim())
  }

  get #box(): HTMLInputElement | null {
    return this.#band.querySelector('input')
  }

  /** False: the rows stay as they are, and the user knows why. */
  #ask(scope: Scope, words = this.#text): boolean {
    if (!isOnline()) {
      void ZynAlert.showAlert(text.rowsNeedNetwork)
      return false
    }
    this.#scope = scope
    this.#text = words
    if (this.#box) this.#box.value = words
    const found = this.#write()
    if (typeof found !== 'string') void this.feed.viewData(found)
    else {
      // The rows of the question before would seem to be the answer.
      this.feed.waitForSearch()
      void this.openSearchBoxMainArea(found)
    }
    return true
  }

  #write(): FeedSearch | string {
    const { search } = this.feed.details
    const scope = search ? writeScope(search, this.#filters.all, this.#scope, shortDate().pattern) : everything
    if (scope instanceof Refusal) return inWords(scope)
    return this.#text ? { ...scope, text: this.#text } : scope
  }

  #suggest = (event: Event): void =>
    suggestSearches(event.target as HTMLInputElement, this.feed.object, {
      choose: (words) => void this.#ask(this.#scope, words),
      until: this.feed.page.left,
    })
}
