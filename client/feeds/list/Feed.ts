import type { Content, WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import type { MenuEntry } from '../../core/screens.ts'
import type { ActedRecord } from '../../objects/actions/Acted.ts'
import type { ObjDetails } from '../../objects/details/ObjDetails.ts'
import type { RowLayout } from './RowLayout.ts'

/** One record of a feed. */
export interface FeedRow extends ActedRecord {
  /** What "Find" looks through. */
  readonly searchText: string
  /** What one field says: for thousands of rows far sooner than by their data. */
  value(field: string): string
}

/** What selection, search and actions need to know of a feed. */
export interface Feed {
  /** The menu entry by which the user has opened the feed: several entries may lead to the same object. */
  readonly entry: MenuEntry
  readonly object: string
  readonly details: ObjDetails
  /** The names of the records' key fields, each followed by ":". */
  readonly keyNames: string
  /** What is known of the fields in its rows. */
  readonly layout: RowLayout
  /** The page that shows the feed. */
  readonly page: WallToWallPanel
  /** The rows that have arrived, in their order. */
  readonly rows: readonly FeedRow[]
  /** The rows that pass every test of `filter`. */
  readonly shown: readonly FeedRow[]
  /** The row's element, while it is drawn: only rows near the screen are. */
  elementOf(row: FeedRow): HTMLElement | undefined
  /** The keys go on from this row, or from what its user sees where the row is far away. */
  focus(row: FeedRow): void
  /**
   * Shows only rows that hold this test, those that are still to come included. Each test has a name ("find"), and all must hold:
   * whoever has set one changes or ends his own, and no other.
   */
  filter(name: string, wanted?: (row: FeedRow) => boolean): void
  /** Has all rows know the words that they show, for the search; `read` is called whenever more of them do. */
  readShownWords(manner: { isWanted(): boolean; read(): void }): Promise<void>
  /** New values after an action; the row is drawn again. False: it looks as before, or isn't in sight. */
  update(row: FeedRow, values: Record<string, string>): Promise<boolean>
  /** Asks the server what has become of these rows, where an action doesn't say it: they may be gone. */
  renew(rows: readonly FeedRow[]): Promise<void>
  /** The sub-header or the footer of the actions has something new to show. */
  refresh(): void
}

/** Selection, gestures and actions of a feed. */
export interface FeedActions {
  /** Each time a row is drawn, also when it comes back into sight: marks what is selected, hangs on gestures and swipe strips. */
  rowDrawn(row: FeedRow, element: HTMLElement): void
  /** A tap that came through the row's own markup, by its key. */
  rowTapped(key: string): void
  /** The row is chosen beside those that are, or no more. */
  rowAdded(row: FeedRow): void
  /** How many rows are chosen. */
  readonly chosen: number
  /** Nothing is chosen any more. */
  clear(): void
  /** Begins a new record of the object; null where no link does. */
  newRecord(): Content
  /** Links of the object, and the search within the feed; null where it has none. */
  subHeader(): Content
  /** What can be done with the selected rows; null while nothing is selected. */
  footer(): Content
}
