import { html } from 'lit'
import { classMap } from 'lit/directives/class-map.js'
import plus from 'lucide-static/icons/plus.svg?raw'
import { icon } from '../../../kit/icon.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import { canOpen, openScreen } from '../../core/screens.ts'
import { canPerform } from '../../objects/actions/performAction.ts'
import { performActionOnSelectedFeeds } from '../../objects/actions/performActionOnSelectedFeeds.ts'
import type { Feed } from '../list/Feed.ts'
import { text } from '../texts.ts'

/**
 * Begins a new record, where its user may; null where he may not. `preset`: what the list is asked for holds for that record, too.
 * `isSmall`: it leaves the rows in sight.
 */
export function createAddButtonHeader(feed: Feed, preset: Record<string, string>, isSmall: boolean): Content {
  const { object, details } = feed
  if (!details.forms.length || !canOpen('editor') || !details.canAdd) return null
  const styles = classMap({ button: true, primary: true, afloat: true, add_Button: true, small: isSmall })
  return html`<button type="button" id="add_${object}" class=${styles} title=${text.addNew} @click=${() => onAddClick(feed, preset)}>
    ${icon(plus)}<span class="words">${text.new}</span>
  </button>`
}

/** By the object's own action, where it has one. */
function onAddClick({ details, entry, page }: Feed, preset: Record<string, string>): void {
  const actions = details.getActionInfoBeans(details.object.feedForm || '1')
  const add = actions.find((action) => /^[ai]$/i.test(action.id.trim()) && canPerform(action))
  if (add) void performActionOnSelectedFeeds({ entry, details, records: [], from: () => page }, add, { done: () => true })
  else void openScreen('editor', { object: entry, mode: 'A', preset }, page)
}
