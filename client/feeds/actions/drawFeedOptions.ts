/*
 * Draws the bar for the chosen rows from options that are made elsewhere. One test, `isUsable`,
 * serves both the bar and its menu, so they can't disagree on what the number of chosen rows
 * allows. What doesn't get the middle button goes to a popup.
 */
import { html } from 'lit'
import { guard } from 'lit/directives/guard.js'
import ellipsis from 'lucide-static/icons/ellipsis.svg?raw'
import x from 'lucide-static/icons/x.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { PopupOptions } from '../../core/frame/popups/PopupOptions.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import type { RecordOption } from '../../objects/actions/recordOptions.ts'
import type { Feed } from '../list/Feed.ts'
import { text } from '../texts.ts'

/** The way out on the left, the first option at the thumb unless it is grave, the others in a menu. */
export function drawFeedOptions(page: Feed['page'], count: number, options: readonly RecordOption[], clear: () => void): Content {
  const isUsable = ({ forSeveral }: RecordOption): boolean => forSeveral || count === 1
  // With two rows chosen, an option for one record is skipped, and so is a grave one, even if it
  // comes first. If none is left, the middle button opens the menu with all options.
  const first = options.find((option) => isUsable(option) && !option.isGrave)
  const others = options.filter((option) => option !== first)
  const showOthers = ({ currentTarget }: Event): void => showMenu(page, others, isUsable, currentTarget as Element)
  // The icon is made again only when the title of the first option changes.
  return html`<div class="three-columns">
    <button class="button" aria-label="${text.clearSelection}: ${count}" @click=${clear}>${icon(x)}${count}</button>
    ${
      first
        ? html`<button class="button primary actionLblHzPnl" @click=${first.run}>${guard([first.title], first.icon)}${first.title}</button>`
        : html`<button class="button primary" @click=${showOthers}>${text.actions}</button>`
    }
    ${
      first && others.length
        ? html`<button class="button" aria-label=${text.moreActions} @click=${showOthers}>${icon(ellipsis)}</button>`
        : html`<span></span>`
    }
  </div>`
}

/** What takes one record at a time stays in sight, and says so. */
function showMenu(
  page: Feed['page'],
  options: readonly RecordOption[],
  isUsable: (option: RecordOption) => boolean,
  button: Element,
): void {
  const toEntry = (option: RecordOption) => {
    // These names hide the imported `text` and `icon` within this function, so the wording for the
    // refusal is read outside, in `tellWhy`.
    const { title: text, icon, isGrave } = option
    const style = `${isUsable(option) ? 'actionLblHzPnl' : 'multipleSelected away'} ${isGrave ? 'bad' : ''}`
    return { text, icon: icon(), style, run: isUsable(option) ? option.run : () => tellWhy(option) }
  }
  const menu = new PopupOptions(text.moreActions, options.map(toEntry))
  menu.element.classList.add('slidePopupPanel', 'optionPnl-slideIn')
  menu.show(page.left, button)
}

/**
 * The title of the option goes along, so the user sees which one takes a single record.
 */
const tellWhy = ({ title }: RecordOption): Promise<void> => ZynAlert.showAlert(text.oneRowOnly, title)
