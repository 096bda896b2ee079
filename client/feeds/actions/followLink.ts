/*
 * Decides whether a link can be followed and opens what it leads to: a component host screen, the
 * editor, or an object's list. followLink doesn't repeat the checks of canFollow, so kind "3",
 * refused there, would open a list here.
 */
import { isHostLink, type LinkActionInfoBean } from '../../../wire/details/LinkActionInfoBean.ts'
import { isYes } from '../../../wire/flags.ts'
import { ZynAlert } from '../../core/frame/ZynAlert.ts'
import { canOpen, openScreen, type Screens } from '../../core/screens.ts'
import type { Feed, FeedRow } from '../list/Feed.ts'
import { entryOf } from '../menus/entryOf.ts'
import { text } from '../texts.ts'
import { canOpenHostLink, openHostLink } from './hostLink.ts'

/** By the kind of a link. */
const editorModes: Record<string, Screens['editor']['mode']> = { 1: 'V', 2: 'E', 4: 'A' }
/** Reports and processes. */
const others = ['3', '6']

/** Links that aren't for one record lead to the list of another object. */
export function canFollow(link: LinkActionInfoBean): boolean {
  const { linkType, targetObject, recordSpecific } = link
  if (isHostLink(link)) return canOpenHostLink(link)
  const kind = linkType.trim()
  if (editorModes[kind]) return canOpen('editor')
  // A list needs a target of its own: followLink would fall back to the feed's object for a blank
  // one.
  return !others.includes(kind) && targetObject.trim() !== '' && !isYes(recordSpecific)
}

export async function followLink(
  feed: Pick<Feed, 'object' | 'page'>,
  link: LinkActionInfoBean,
  rows: readonly Pick<FeedRow, 'key'>[],
): Promise<void> {
  const { linkType, targetObject, title } = link
  // Its argument is the component's input, and names no key columns.
  if (isHostLink(link)) return openHostLink({ entry: entryOf(feed.object), left: feed.page.left }, { ...link, query: link.linkArg })
  const mode = editorModes[linkType.trim()]
  // An editor link may leave its target blank, and then stays on the feed's own object.
  const object = entryOf(targetObject.trim() || feed.object, title)
  if (!mode) return openScreen('object', { object }, feed.page)
  // Adding needs no row, so this comes before the check for one.
  if (mode === 'A') return openScreen('editor', { object, mode }, feed.page)
  // Further rows are ignored; the editor gets the key of the first.
  const [row] = rows
  if (!row) return ZynAlert.showAlert(text.noRowSelected)
  await openScreen('editor', { object, mode, keys: row.key }, feed.page)
}
