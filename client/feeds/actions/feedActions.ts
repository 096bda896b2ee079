import { waitFor } from '../../../kit/popups/busy.ts'
import { columnValue } from '../../../kit/texts/columnOf.ts'
import type { ActionInfoBean } from '../../../wire/details/ActionInfoBean.ts'
import type { ChangedColumn } from '../../../wire/records/serviceHandler.ts'
import { closeStrips, listenToRow } from '../../core/frame/gestures/rowGestures.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { Acted } from '../../objects/actions/Acted.ts'
import { isDone } from '../../objects/actions/changeOf.ts'
import { getActionImg } from '../../objects/actions/linkIcons.ts'
import { asksFirst } from '../../objects/actions/performAction.ts'
import { performActionOnSelectedFeeds } from '../../objects/actions/performActionOnSelectedFeeds.ts'
import { recordOptions } from '../../objects/actions/recordOptions.ts'
import type { FeedSidePanel } from '../filters/feedSidePanel.ts'
import type { Feed, FeedActions, FeedRow } from '../list/Feed.ts'
import { FeedSubHeader } from '../list/FeedSubHeader.ts'
import { hasKey, isSelected, nothingSelected, onFeedRowTap, onLongPress, onRowAdded, type Selection } from '../list/feedSelection.ts'
import { text } from '../texts.ts'
import { changeIconOnAction } from './changeIconOnAction.ts'
import { countUnseen } from './countUnseen.ts'
import { drawFeedOptions } from './drawFeedOptions.ts'
import { rowForms, setSwipePosition } from './rowActions.ts'

/** For the life of the feed's page. */
export function feedActions(feed: Feed, sidePanel: FeedSidePanel): FeedActions {
  let selection = nothingSelected
  let positions: ReturnType<typeof setSwipePosition> | undefined
  /** A tap comes by its key. Of the lines of an order, which share it, the last one that was touched. */
  const drawn = new Map<string, FeedRow>()
  /** What actions have set, for rows that are drawn again. */
  const changes = new Map<FeedRow, ChangedColumn>()
  const acted = (records = selection.rows): Acted<FeedRow> => ({
    entry: feed.entry,
    details: feed.details,
    records,
    inWords: feed.layout.inWords,
    from: () => feed.page,
    unseen: countUnseen(feed, records),
  })
  const subHeader = new FeedSubHeader(feed, acted, sidePanel.drawOption)
  feed.page.left.addEventListener('abort', closeStrips)

  function mark(row: FeedRow, element: HTMLElement): void {
    const isChosen = isSelected(selection, row)
    element.classList.toggle('selected-feed', isChosen)
    element.querySelector('.mark, .feedImgPnl')?.classList.toggle('feedImgPnl-select', selection.several && isChosen)
    element.ariaSelected = String(isChosen)
  }

  function select(next: Selection): void {
    const touched = new Set([...selection.rows, ...next.rows])
    selection = next
    for (const row of touched) {
      const element = feed.elementOf(row)
      if (element) mark(row, element)
    }
    feed.refresh()
    // What can be done with it would lie on the row that was chosen last.
    const last = next.rows.at(-1)
    if (last) feed.elementOf(last)?.scrollIntoView({ block: 'nearest' })
  }

  /** The button that ends the choice goes with it: keys go on from the last row. */
  function clear(): void {
    const last = selection.rows.at(-1)
    select(nothingSelected)
    if (last) feed.focus(last)
  }

  function onPerformActionSuccess(row: FeedRow, change: ChangedColumn): Promise<boolean> {
    changes.set(row, change)
    return feed.update(row, { [change.column]: change.value })
  }

  const run = async (action: ActionInfoBean, rows: readonly FeedRow[]): Promise<void> => {
    // Whatever the server has done for them: it may have changed them, deleted them, or made others like them.
    const unclear: FeedRow[] = []
    const unsure = (row: FeedRow): void => void unclear.push(row)
    await performActionOnSelectedFeeds(acted(rows), action, {
      async done(row, change) {
        if (change) return onPerformActionSuccess(row, change)
        unsure(row)
        return false
      },
      unsure,
    })
    if (unclear.length) await waitFor(action.title, () => feed.renew(unclear))
    feed.refresh()
  }

  function swipeActions(row: FeedRow) {
    positions ??= setSwipePosition(feed.details)
    const { left, right } = positions
    const toButton = (action: ActionInfoBean) => ({
      text: action.title,
      icon: getActionImg(action, feed.object),
      color: asksFirst(action) ? 'var(--danger)' : '',
      run: () => {
        closeStrips()
        void run(action, [row])
      },
    })
    // While several rows are chosen, a swipe could be meant for all or for one.
    const canSwipe = (action: ActionInfoBean) => hasKey(row) && !selection.several && !isDone(action, feed.details.object, [row])
    return { left: left.filter(canSwipe).map(toButton), right: right.filter(canSwipe).map(toButton) }
  }

  return {
    rowDrawn(row, element) {
      drawn.set(row.key, row)
      const place = element.parentElement
      if (place && !place.classList.contains('swipeHorPnl')) {
        place.classList.add('swipeHorPnl')
        place.addEventListener('click', () => drawn.set(row.key, row), { capture: true })
        listenToRow(place, { onLongPress: () => hasKey(row) && select(onLongPress(selection, row)), actions: () => swipeActions(row) })
      }
      mark(row, element)
      element.classList.toggle('selected-deatilFeed', row === subHeader.found)
      const change = changes.get(row)
      // Something else may have become of the record since.
      if (change && columnValue(row.data, change.column) === change.value) changeIconOnAction(element, change)
    },
    rowTapped(key) {
      closeStrips()
      const row = drawn.get(key)
      if (row && hasKey(row)) select(onFeedRowTap(selection, row))
      else void ZynAlert.showAlert(text.noKey)
    },
    rowAdded: (row) => hasKey(row) && select(onRowAdded(selection, row)),
    get chosen() {
      return selection.rows.length
    },
    clear,
    newRecord: () => subHeader.newRecord(selection.rows.length > 0),
    subHeader: () => subHeader.content(),
    footer() {
      // A new search brings other rows. What is out of sight isn't acted on, unless the user gathers rows.
      const reachable = selection.several ? feed.rows : feed.shown
      const left = selection.rows.filter((row) => reachable.includes(row))
      if (left.length < selection.rows.length) selection = left.length ? { ...selection, rows: left } : nothingSelected
      const { rows } = selection
      const own = rows.length ? recordOptions(acted(), { forms: rowForms(feed.details), run: (action) => run(action, rows) }) : []
      const options = own.concat((rows.length && sidePanel.tagOption(rows)) || [])
      return options.length ? drawFeedOptions(feed.page, rows.length, options, clear) : null
    },
  }
}
