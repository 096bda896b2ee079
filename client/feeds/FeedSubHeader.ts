import type { Content } from '../core/WallToWallPanel.ts'
import { ZynSubHeader } from '../objects/ZynSubHeader.ts'
import type { Feed, FeedRow } from './FeedRow.ts'
import { canFollow, followLink } from './followLink.ts'

/** What a row's data hold beside its fields. */
const notes = /~|^(?:titleKey|ROW_DATA_MAP_IDX|pkNames|domID|dbID|(?:ORIG_)?ATTRIBUTE_NODE)$/

/** Whether a row holds the words, in the names of its fields or in their values. */
export const holds = ({ data }: Pick<FeedRow, 'data'>, words: string): boolean =>
  Object.entries(data).some(([name, value]) => !notes.test(name) && `${name}=${value}`.toLowerCase().includes(words))

/** The links of a feed's object, and the search among the rows that have arrived. */
export class FeedSubHeader {
  /** The first row that holds the words is marked. */
  found?: FeedRow
  #words = ''
  #bar?: ZynSubHeader

  constructor(
    private readonly feed: Feed,
    private readonly selected: () => readonly FeedRow[],
    private readonly onFind: () => void,
  ) {}

  /** Null until there are rows. */
  content(): Content {
    if (!this.feed.rows.length) return null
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
    const words = given?.trim().toLowerCase() ?? ''
    this.#words = words
    this.found = given === undefined ? undefined : this.feed.rows.find((row) => holds(row, words))
    this.feed.filter(words ? (row) => holds(row, words) : undefined)
  }

  private countFound(): string {
    const { rows } = this.feed
    const words = this.#words
    return words ? `${rows.filter((row) => holds(row, words)).length} / ${rows.length}` : ''
  }
}
