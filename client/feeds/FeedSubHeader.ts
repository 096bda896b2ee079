import type { Content } from '../core/WallToWallPanel.ts'
import { ZynSubHeader } from '../objects/ZynSubHeader.ts'
import type { Feed, FeedRow } from './FeedRow.ts'
import { canFollow, followLink } from './followLink.ts'

/** What a row's data hold beside its fields. */
const notes = new Set(['titleKey', 'ROW_DATA_MAP_IDX', 'pkNames', 'domID', 'dbID', 'ATTRIBUTE_NODE', 'ORIG_ATTRIBUTE_NODE'])

/** Made once a row, and again when its data have changed. */
const texts = new WeakMap<FeedRow['data'], string>()

/** The names of a row's fields and their values, in small letters. */
function textOf({ data }: FeedRow): string {
  const known = texts.get(data)
  if (known !== undefined) return known
  let text = ''
  for (const [name, value] of Object.entries(data)) if (!notes.has(name) && !name.includes('~')) text += `${name}=${value}\n`
  text = text.toLowerCase()
  texts.set(data, text)
  return text
}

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
    const words = given?.trim().toLowerCase() ?? ''
    this.#words = words
    this.found = given === undefined ? undefined : this.feed.rows.find((row) => textOf(row).includes(words))
    this.feed.filter(words ? (row) => textOf(row).includes(words) : undefined)
  }

  private countFound(): string {
    const { rows } = this.feed
    const words = this.#words
    return words ? `${rows.filter((row) => textOf(row).includes(words)).length} / ${rows.length}` : ''
  }
}
