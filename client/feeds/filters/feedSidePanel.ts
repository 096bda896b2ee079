import tagIcon from 'lucide-static/icons/tag.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { ZynAlert } from '../../core/frame/ZynAlert.ts'
import type { RecordOption } from '../../objects/actions/recordOptions.ts'
import { downloadFormMetadata } from '../../objects/details/formMetadata.ts'
import type { Feed, FeedRow } from '../list/Feed.ts'
import { text } from '../texts.ts'
import { type Column, columnsOf, type FilteredRow } from './columns.ts'
import { TagHandler } from './TagHandler.ts'
import { isTagged, tagsOf, updateTaggingDtl } from './tagRows.ts'
import { ZynSidePanelContainer } from './ZynSidePanelContainer.ts'

export interface FeedSidePanel extends Pick<ZynSidePanelContainer, 'drawOption' | 'drawInForce' | 'close'> {
  /** The object is known. */
  begin(): void
  /** Tags for the selected rows; nothing where the object has none. */
  tagOption(rows: readonly FeedRow[]): RecordOption | undefined
}

/** The smart filter of a list, and its tags. */
export function feedSidePanel(feed: Feed): FeedSidePanel {
  const { details } = feed
  const until = feed.page.left

  async function loadColumns(): Promise<readonly Column[]> {
    const form = details.object.feedForm || '1'
    const answer = await downloadFormMetadata(details, form, 'transaction', { busy: false, signal: until })
    return answer.kind === 'reply' ? columnsOf(answer.reply, details, form) : []
  }

  const container = new ZynSidePanelContainer({ details, form: '1', loadColumns, until })
  const { panel } = container

  function addTaggingPnl(rows: readonly FeedRow[]): void {
    if (!details.object.refSeries.trim()) return void ZynAlert.showAlert(text.noRefSeries)
    new TagHandler({
      ...{ count: rows.length, until, tags: () => panel.tags },
      isSet: ({ id }) => rows.every((row) => isTagged(details, row.key, id)),
      async updateTaggingDtl({ id }, isOn) {
        const tagging = await updateTaggingDtl(details, rows, id, isOn)
        panel.follow()
        return tagging
      },
      save: (changed) => panel.updateUserTagSetting(changed),
    })
  }

  return {
    ...{ drawOption: () => container.drawOption(), drawInForce: () => container.drawInForce(), close: container.close },
    begin() {
      panel.take({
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
    },
    tagOption: (rows) =>
      panel.tags.length
        ? { title: text.tag, icon: () => icon(tagIcon), forSeveral: true, isGrave: false, run: () => addTaggingPnl(rows) }
        : undefined,
  }
}
