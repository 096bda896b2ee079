/*
 * Shows what can narrow down the search for one object, and sends that search as an event. The
 * first look at an object loads its details and lookups together; the result is kept by object
 * name, with a `MenuSearch` that gathers all that is entered. The boxes, the filter list and the
 * filter editor all work on that one `MenuSearch`, so coming back to an object finds everything as
 * it was left. A submit writes the search from it, unless a box is invalid or the `MenuSearch`
 * refuses.
 */
import { html, nothing, type PropertyValues, type TemplateResult } from 'lit'
import { customElement, state } from 'lit/decorators.js'
import { keyed } from 'lit/directives/keyed.js'
import { Refusal } from '../../../rules/Refusal.ts'
import { objectDetails } from '../../../wire/details/objectDetails.ts'
import type { PophelpDescriptor } from '../../../wire/lookups/PophelpDescriptor.ts'
import { popHelp } from '../../../wire/lookups/popHelp.ts'
import type { ObjectSearch, SavedFilter, SearchArgument } from '../../../wire/search/objectSearch.ts'
import { askServer } from '../../host/askServer.ts'
import { drawFailure, spinner } from '../../host/drawWaiting.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import { tellUser } from '../../host/messages.ts'
import { openOver } from '../../host/openOver.ts'
import './AddFilterComponent.ts'
import { CustomFilterComponent } from './CustomFilterComponent.ts'
import { drawBox, drawValue } from './drawValue.ts'
import { MenuSearch } from './MenuSearch.ts'
import { drawLookup } from './openSuggest.ts'
import { inWords } from './texts.ts'

/** What the panel knows of an object, and what was entered for it: whoever looks at another object finds it again. */
type Known =
  { kind: 'loading' } | { kind: 'failed'; message: string } | { kind: 'known'; entry: MenuSearch; lookups: readonly PophelpDescriptor[] }

/**
 * Used for an object whose details say nothing of a search: the panel then says that it can't be
 * narrowed down, and the search button still works.
 */
const nothingToSet: ObjectSearch = { operators: 'full', period: '', yearStart: '', yearEnd: '', fields: [], args: [], filters: [] }

/** Says which records of an object are looked for: by its arguments, by its filters, and by those that the user writes. */
@customElement('home-page-popuppanel')
export class HomePagePopupPanelComponent extends HostElement {
  @input('objName') objName = ''
  @input('dateFormat') dateFormat = ''
  /** What stands before the arguments. */
  @input(undefined, { attribute: false }) choice: unknown
  @input(undefined, { attribute: false }) until = new AbortController().signal
  /**
   * Replaced by a copy at each change, because Lit compares the map itself and not what it holds.
   */
  @state() private known: ReadonlyMap<string, Known> = new Map()

  /**
   * An object that isn't in the map counts as failed and is loaded. One that did fail is tried
   * again when the user comes back to it, while one that is loading or known is left alone.
   */
  protected override willUpdate(changed: PropertyValues<this>): void {
    // What is on its way comes once: a second reply would take away what has been entered since the first.
    if (changed.has('objName') && (this.known.get(this.objName)?.kind ?? 'failed') === 'failed') void this.load()
  }

  private async load(): Promise<void> {
    // Fixed before the wait: `objName` may be another by the time the replies come, and they must
    // be filed under the object they were asked for.
    const object = this.objName
    const take = (known: Known): void => {
      this.known = new Map(this.known).set(object, known)
    }
    take({ kind: 'loading' })
    const [details, lookups] = await Promise.all([
      askServer(objectDetails, { object }, this.until),
      askServer(popHelp, { object, shared: false }, this.until),
    ])
    // Without details there is nothing to draw, so this failure counts for the whole object, and
    // its message is shown with the offer to try again.
    if (details.kind === 'failed') return take(details)
    const entry = new MenuSearch(details.reply.search ?? nothingToSet, this.dateFormat)
    // Without the lookups all can be typed.
    take({ kind: 'known', entry, lookups: lookups.kind === 'reply' ? lookups.reply : [] })
  }

  protected override render(): TemplateResult {
    const known = this.known.get(this.objName) ?? { kind: 'loading' }
    // `keyed` builds these parts anew for another object, so no box carries its text or focus over
    // to the next one. `choice` stands outside and stays.
    return html`<form novalidate @submit=${this.onSearchClick}>
      <div class="fields">${this.choice}${keyed(this.objName, known.kind === 'known' ? this.drawArguments(known) : nothing)}</div>
      ${keyed(this.objName, this.drawRest(known))}
    </form>`
  }

  private drawArguments({ entry, lookups }: Extract<Known, { kind: 'known' }>): unknown {
    const { objName: object, dateFormat: pattern, until } = this
    // Two or more dates are drawn at half width, a single one at full width.
    const dates = entry.search.args.filter(({ type }) => type === 'date')
    return entry.search.args.map((argument: SearchArgument) => {
      const { name, title: label, type, mandatory: isRequired } = argument
      const id = `argument_${name}`
      const take = (value: string): void => {
        entry.enter(name, value)
        this.requestUpdate()
      }
      // Names are matched without regard to capitals: `cust_code` finds `CUST_CODE`. A date goes
      // to `drawValue` even if there is a lookup for it; any other argument without a lookup
      // becomes a plain box.
      const descriptor = lookups.find(({ FIELD_NAME }) => FIELD_NAME.toUpperCase() === name.toUpperCase())
      const value = entry.value(name)
      if (type !== 'date' && descriptor) return drawLookup({ id, object, argument, descriptor, value, take, until })
      if (type !== 'date') return drawBox({ id, label, value, isRequired, take })
      // An argument isn't a field, but `drawValue` works with fields, so one is made up from the
      // argument's name and title and compared with "=".
      const field = { displayName: label, logicalName: name, physicalName: name, type }
      return drawValue({ id, label, value, isRequired, isHalf: dates.length > 1, field, operator: '=', pattern, until, take })
    })
  }

  private drawRest(known: Known): TemplateResult {
    if (known.kind === 'loading') return spinner
    if (known.kind === 'failed') return drawFailure('This can’t be searched now', () => void this.load(), { more: known.message })
    const { entry } = known
    const { args, fields, filters } = entry.search
    // An event without a detail carries null, which `createPopup` must get as undefined to open
    // the editor for a new filter.
    return html`${
      args.length || fields.length || filters.length
        ? html`<add-filter .entry=${entry} dateFormat=${this.dateFormat} .until=${this.until}
              @edit=${({ detail }: CustomEvent<SavedFilter | undefined>) => this.createPopup(entry, detail ?? undefined)}></add-filter>`
        : html`<p class="empty">These records can’t be narrowed down. “Search” shows all of them.</p>`
    }
      <footer class="outerFooter"><div class="three-columns"><span></span><button class="button primary">Search</button><span></span></div></footer>`
  }

  /** Over the page a filter is written. */
  private createPopup(entry: MenuSearch, editFilterJson?: SavedFilter): void {
    // All properties are set before the editor enters the page, so its first update finds `entry`
    // and the filter to change together.
    const editor = Object.assign(new CustomFilterComponent(), {
      className: 'withForm',
      entry,
      editFilterJson,
      dateFormat: this.dateFormat,
      until: this.until,
    })
    const close = openOver('edge', {
      title: 'Filter',
      content: editor,
      style: 'custom-filter-popup',
      entry: editor,
      until: this.until,
      foot: html`<button type="button" class="button primary" @click=${() => void editor.finish()}>Done</button>`,
    })
    // The change is made first, then the editor closes. `add-filter` must be told to draw again,
    // since it still has the same `entry` object and would notice nothing.
    const end = (change: (filter: SavedFilter) => void) => (event: Event) => {
      change((event as CustomEvent<SavedFilter>).detail)
      close()
      this.querySelector<HostElement>('add-filter')?.requestUpdate()
    }
    // `keep` also gets the filter that was opened, which is undefined when a new one was written.
    editor.addEventListener(
      'onDone',
      end((filter) => entry.keep(filter, editFilterJson)),
    )
    editor.addEventListener(
      'onRemove',
      end((filter) => entry.remove(filter)),
    )
  }

  private readonly onSearchClick = async (event: Event): Promise<void> => {
    event.preventDefault()
    const known = this.known.get(this.objName)
    // The form is there while loading and after a failure too, so a submit can come before there
    // is anything to search with.
    if (known?.kind !== 'known') return
    const { entry } = known
    // What is wrong in a filter that isn't ticked harms nobody.
    const fault = this.querySelector<HTMLElement>(':is(.fields, .selected-feed) [aria-invalid="true"]')
    const written = entry.write()
    // An invalid box stops the search even when `write` found nothing to refuse, and the other way
    // round.
    if (!fault && !(written instanceof Refusal)) {
      this.emit('search', { object: this.objName, filters: entry.own, ...written })
      return
    }
    if (written instanceof Refusal) await tellUser(inWords(written))
    // The message comes first, then the focus: to the invalid box if there is one, else to the
    // first required box that is blank. An invalid box alone brings no message, just the focus.
    const empty = [...this.querySelectorAll<HTMLInputElement>('input[required]')].find(({ value }) => !value.trim())
    ;(fault ?? empty)?.focus()
  }
}
