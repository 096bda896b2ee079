import { html } from 'lit'
import { guard } from 'lit/directives/guard.js'
import { shared } from '../../../kit/shared.ts'
import { readWords } from '../../../kit/texts/plainText.ts'
import { isHostLink, type LinkActionInfoBean } from '../../../wire/details/LinkActionInfoBean.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import { whenHostComes } from '../../core/hosted/componentHost.ts'
import type { Acted } from '../../objects/actions/Acted.ts'
import { beginsRecord, canFollow, followLink } from '../../objects/actions/followLink.ts'
import { setIconLabel } from '../../objects/actions/linkIcons.ts'
import { ZynSubHeader } from '../../objects/actions/ZynSubHeader.ts'
import type { Feed, FeedRow } from './Feed.ts'

/** The links of a feed's object, and the search among the rows that have arrived. */
export class FeedSubHeader {
  /** The first row that holds all words is marked. */
  found?: FeedRow
  #words: readonly string[] = []
  #bar?: ZynSubHeader

  constructor(
    private readonly feed: Feed,
    private readonly selected: () => Acted,
    /** The way to the smart filter. */
    private readonly beside: () => Content,
  ) {}

  /** Null until the object is known. The links don't wait for the rows: a record can be added without them. */
  content(): Content {
    if (!this.feed.details.forms.length) return null
    // Rows may have come that the search doesn't know yet.
    if (this.#words.length) void this.#readRows()
    if (this.#bar) this.#bar.draw()
    else this.#bar = this.makeBar()
    return this.#bar.widgetCount ? this.#bar.element : null
  }

  /** The first link that begins a new record of the object hangs where the thumb is. `isSmall`: it leaves the rows in sight. */
  newRecord(isSmall: boolean): Content {
    const { object } = this.feed
    const link = this.links.find((one) => beginsRecord(one, object))
    return link
      ? html`<button class="button primary afloat ${isSmall ? 'small' : ''}" @click=${() => this.follow(link)}>
          ${guard([link.title], () => setIconLabel(link, object))}<span class="words">${link.title}</span>
        </button>`
      : null
  }

  private get allLinks(): readonly LinkActionInfoBean[] {
    const { details } = this.feed
    return details.getLinkActionInfoBeans(details.object.feedForm || '1')
  }

  private get links(): LinkActionInfoBean[] {
    return this.allLinks.filter((link) => canFollow(link, this.feed.details))
  }

  private readonly follow = (link: LinkActionInfoBean): Promise<void> => followLink(this.selected(), link)

  /** All but the one that hangs where the thumb is. */
  private get linksInBar(): LinkActionInfoBean[] {
    const afloat = this.links.find((one) => beginsRecord(one, this.feed.object))
    return this.links.filter((one) => one !== afloat)
  }

  private makeBar(): ZynSubHeader {
    const { object, page } = this.feed
    if (this.allLinks.some(isHostLink)) whenHostComes(() => this.#bar?.show(this.linksInBar), page.left)
    return new ZynSubHeader({
      object,
      links: this.linksInBar,
      until: page.left,
      follow: this.follow,
      find: (words) => this.find(words),
      found: this.countFound,
      beside: this.beside,
    })
  }

  private find(given?: string): void {
    this.#words = readWords(given ?? '')
    this.#filter()
    this.found = given === undefined ? undefined : this.feed.shown[0]
  }

  #filter(): void {
    const words = this.#words
    this.feed.filter('find', words.length ? ({ searchText }) => words.every((word) => searchText.includes(word)) : undefined)
  }

  readonly #readRows = shared(() =>
    this.feed.readShownWords({
      isWanted: () => this.#words.length > 0 && !this.feed.page.left.aborted,
      read: () => {
        this.#filter()
        this.found = this.feed.shown[0]
      },
    }),
  )

  private readonly countFound = (): string => (this.#words.length ? `${this.feed.shown.length} / ${this.feed.rows.length}` : '')
}
