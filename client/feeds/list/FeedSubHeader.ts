import { readWords } from '../../../kit/plainText.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import { ZynSubHeader } from '../../objects/actions/ZynSubHeader.ts'
import { canFollow, followLink } from '../actions/followLink.ts'
import type { Feed, FeedRow } from './Feed.ts'

/** The links of a feed's object, and the search among the rows that have arrived. */
export class FeedSubHeader {
  /** The first row that holds all words is marked. */
  found?: FeedRow
  #words: readonly string[] = []
  #bar?: ZynSubHeader

  constructor(
    private readonly feed: Feed,
    private readonly selected: () => readonly FeedRow[],
    private readonly onFind: () => void,
  ) {}

  /** Null until the object is known. Whoever has no rows, or no network for them, can add one all the same. */
  content(): Content {
    if (!this.feed.details.forms.length) return null
    if (this.#bar) this.#bar.draw()
    else this.#bar = this.makeBar()
    return this.#bar.widgetCount ? this.#bar.element : null
  }

  private makeBar(): ZynSubHeader {
    const { details, object, page } = this.feed
    const links = details.getLinkActionInfoBeans(details.object.feedForm || '1').filter(canFollow)
    return new ZynSubHeader({
      ...{ object, links, until: page.left },
      follow: (link) => followLink(this.feed, link, this.selected()),
      find: (words) => this.find(words),
      found: () => this.countFound(),
    })
  }

  private find(given?: string): void {
    this.onFind()
    this.#words = readWords(given ?? '')
    this.found = given === undefined ? undefined : this.feed.rows.find(this.fits)
    this.feed.filter(this.#words.length ? this.fits : undefined)
  }

  private readonly fits = (row: FeedRow): boolean => this.#words.every((word) => this.feed.textOf(row).includes(word))

  private countFound(): string {
    const { rows } = this.feed
    return this.#words.length ? `${rows.filter(this.fits).length} / ${rows.length}` : ''
  }
}
