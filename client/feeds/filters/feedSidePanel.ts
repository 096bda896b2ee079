/*
 * Joins a list to its smart filter and to the tagging of its rows. One panel serves both: it holds
 * the tags and filters that the server reported and narrows the feed through the functions handed
 * over in `begin`. Tagging goes the other way, from the sheet to the server, after which the panel
 * checks its tag filter again. `begin` has to run before anything can be filtered, and everything
 * ends with the page.
 */
import tagIcon from 'lucide-static/icons/tag.svg?raw'
import { isOnline, watchNetwork } from '../../../bridges/phone/network.ts'
import { icon } from '../../../kit/icon.ts'
import { waitFor } from '../../../kit/popups/busy.ts'
import { fillIn } from '../../../kit/texts/fillIn.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { RecordOption } from '../../objects/actions/recordOptions.ts'
import { text as objects } from '../../objects/texts.ts'
import { countUnseen } from '../actions/countUnseen.ts'
import type { Feed, FeedRow } from '../list/Feed.ts'
import { text } from '../texts.ts'
import type { FilteredRow } from './columns.ts'
import { TagHandler } from './TagHandler.ts'
import { isTagged, tagsOf, updateTaggingDtl } from './tagRows.ts'
import { ZynSidePanelContainer } from './ZynSidePanelContainer.ts'

export interface FeedSidePanel extends Pick<ZynSidePanelContainer, 'drawOption' | 'drawInForce' | 'close'> {
  /** The object is known. */
  begin(): void
  /** Tags for the selected rows; nothing where the object has none. Where nobody knows yet, they are asked for once more. */
  tagOption(rows: readonly FeedRow[]): RecordOption | undefined
}

/** The smart filter of a list, and its tags. */
export function feedSidePanel(feed: Feed): FeedSidePanel {
  const { details } = feed
  const until = feed.page.left

  const container = new ZynSidePanelContainer({ details, form: '1', layout: feed.layout, until })
  const { panel } = container

  async function addTaggingPnl(rows: readonly FeedRow[]): Promise<void> {
    // An empty string means that the tags are known. Otherwise the server is asked again, and its
    // reason for failing, or a general one, is shown.
    const missing = panel.isMissing ? ((await waitFor(text.tag, panel.begin)) ?? text.filtersMissing) : ''
    if (missing || until.aborted) return missing ? ZynAlert.showAlert(missing) : undefined
    if (!panel.tags.length) return ZynAlert.showAlert(text.noTags)
    if (!details.object.refSeries.trim()) return ZynAlert.showAlert(text.noRefSeries)
    // Selected rows may be hidden by a filter, and they would be tagged as well; hence the
    // question first.
    const unseen = countUnseen(feed, rows)
    const question = `${fillIn(text.tagRecords, rows.length)}\n${fillIn(objects.outOfSight, unseen)}`
    if (unseen && !(await ZynAlert.confirm(question, text.tag, objects.goBack))) return
    new TagHandler({
      count: rows.length,
      until,
      tags: () => panel.tags,
      // Set only if all rows have it: with two of three tagged the box is empty, and a tap tags
      // all three.
      isSet: ({ id }) => rows.every((row) => isTagged(details, row.key, id)),
      async updateTaggingDtl({ id }, isOn) {
        const tagging = await updateTaggingDtl(details, rows, id, isOn)
        // Rows that just lost or gained a chosen tag leave or enter the view before the sheet
        // shows the outcome.
        panel.follow()
        return tagging
      },
      save: (changed) => panel.updateUserTagSetting(changed),
    })
  }

  return {
    drawOption: () => container.drawOption(),
    drawInForce: () => container.drawInForce(),
    close: container.close,
    begin() {
      panel.take({
        // Getters, so that the panel sees the rows as they are when it asks, including those
        // loaded later.
        get all() {
          return feed.rows
        },
        get found() {
          return feed.shown.length
        },
        filter: (test) => feed.filter('smart filter', test),
        redraw: () => feed.refresh(),
        tagsOf: (row: FilteredRow) => tagsOf(details, feed.keyNames, row),
      })
      void panel.begin()
      // What holds from the start does so as soon as the server has said what that is.
      watchNetwork(() => isOnline() && panel.isMissing && void panel.begin(), until)
    },
    // Offered while the tags are still unknown, too, because choosing it is what asks for them
    // again.
    tagOption: (rows) =>
      panel.tags.length || panel.isMissing
        ? { title: text.tag, icon: () => icon(tagIcon), forSeveral: true, isGrave: false, run: () => addTaggingPnl(rows) }
        : undefined,
  }
}
