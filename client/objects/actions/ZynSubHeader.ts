import { html, render } from 'lit'
import { guard } from 'lit/directives/guard.js'
import ellipsis from 'lucide-static/icons/ellipsis.svg?raw'
import textSearch from 'lucide-static/icons/text-search.svg?raw'
import { icon } from '../../../kit/icon.ts'
import type { LinkActionInfoBean } from '../../../wire/details/LinkActionInfoBean.ts'
import { SearchField } from '../../core/frame/lists/SearchField.ts'
import { PopupOptions } from '../../core/frame/popups/PopupOptions.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import { text } from '../texts.ts'
import { setIconLabel } from './linkIcons.ts'

interface Bar {
  object: string
  links: readonly LinkActionInfoBean[]
  /** "A" and "E" for a record that is being edited: then there is no link "Edit". */
  editFlag?: string
  follow(link: LinkActionInfoBean): unknown
  /** Shows only the rows that hold the words; undefined ends the search. */
  find?(words?: string): void
  /** How many rows hold the words: "3 / 60". */
  found?(): string
  /** What else narrows the rows. */
  beside?(): Content
  /** The page that the bar stands in has been left. */
  until: AbortSignal
}

/** How many links stand side by side; the others are in a menu. */
const columns = 4

/** The row below a page's header: where the object's links lead, and a search among the rows that the page has. */
export class ZynSubHeader {
  readonly element = document.createElement('div')
  links: readonly LinkActionInfoBean[] = []
  /** The search has the whole row; the server's own stands above it, so this one opens with a tap. */
  #isSearching = false

  constructor(private readonly bar: Bar) {
    this.element.className = 'links'
    this.show(bar.links)
  }

  /** These links and no others; a search goes on. */
  show(links: readonly LinkActionInfoBean[]): void {
    const isEdited = /^[ae]$/i.test(this.bar.editFlag ?? '')
    this.links = links.filter(({ title }) => !(isEdited && title.trim() === 'Edit'))
    this.draw()
  }

  /** A bar without widgets is not shown. */
  get widgetCount(): number {
    return this.links.length + (this.bar.find ? 1 : 0)
  }

  /** Draws the bar anew, with the number of rows that are found now. */
  draw(): void {
    render(
      html`<div id="SubHeader_Flow_Pnl" class="links">
          <div id="Horizontal_Panel_SubHeader" class="links" ?hidden=${this.#isSearching}>${guard([this.links], () => this.drawLinks())}</div>
          ${this.bar.find && this.drawSearch()}
        </div>
        <div id="Search_Flow_Pnl" ?hidden=${this.#isSearching}>${this.bar.find && this.addSearchOptionInSubheader()}</div>
        ${this.bar.beside?.()}`,
      this.element,
    )
  }

  private drawLinks(): Content {
    const more = this.links.slice(columns)
    return html`${this.links.slice(0, columns).map(
      (link) => html`<button class="button upright" title=${link.title} @click=${() => this.bar.follow(link)}>
        ${setIconLabel(link, this.bar.object)}<span class="actionPnlLblVertPnl">${link.title}</span>
      </button>`,
    )}${
      more.length
        ? html`<button id="Option" class="button upright optionLblViewMode" title=${text.option} @click=${(event: Event) => this.showMore(event, more)}>
            ${icon(ellipsis)}<span class="actionPnlLblVertPnl">${text.option}</span>
          </button>`
        : null
    }`
  }

  private showMore({ currentTarget }: Event, links: readonly LinkActionInfoBean[]): void {
    const options = links.map((link) => ({ text: link.title, icon: setIconLabel(link, this.bar.object), run: () => this.bar.follow(link) }))
    new PopupOptions(text.option, options, { label: 'actionLblPnl' }).show(this.bar.until, currentTarget as Element)
  }

  private addSearchOptionInSubheader(): Content {
    return html`<button class="button upright" title=${text.find} @click=${() => this.search(true)}>
      ${icon(textSearch)}<span class="searchIcnlbl-css actionPnlLblVertPnl">${text.find}</span>
    </button>`
  }

  private drawSearch(): Content {
    return SearchField({
      id: 'searchTextBox',
      panelId: 'Horizontal_Search_Pnl',
      label: text.findInList,
      drawing: textSearch,
      found: this.bar.found?.(),
      hidden: !this.#isSearching,
      find: (typed) => this.find(typed),
      end: () => this.search(false),
    })
  }

  private find(words?: string): void {
    this.bar.find?.(words)
    this.draw()
  }

  private search(isSearching: boolean): void {
    if (!isSearching) this.find()
    this.#isSearching = isSearching
    this.draw()
    if (isSearching) this.element.querySelector<HTMLInputElement>('#searchTextBox')?.focus()
  }
}
