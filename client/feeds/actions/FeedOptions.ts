/*
 * Works out what can be done with the selected rows and draws it as a bar of at most three
 * buttons. `feedOptions` turns the actions of the feed into options, adds the client's own for
 * viewing and comments, and sorts them by the number of rows. `drawFeedOptions` takes the first
 * that is both usable and plain for the middle button and leaves the rest to the menu, so the
 * order of the list decides what lies there.
 */
import { html } from 'lit'
import { guard } from 'lit/directives/guard.js'
import ellipsis from 'lucide-static/icons/ellipsis.svg?raw'
import eye from 'lucide-static/icons/eye.svg?raw'
import message from 'lucide-static/icons/message-square.svg?raw'
import x from 'lucide-static/icons/x.svg?raw'
import { icon } from '../../../kit/icon.ts'
import type { ActionInfoBean } from '../../../wire/details/ActionInfoBean.ts'
import { PopupOptions } from '../../core/frame/PopupOptions.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import { ZynAlert } from '../../core/frame/ZynAlert.ts'
import { canOpen } from '../../core/screens.ts'
import { getActionImg } from '../../objects/actions/linkIcons.ts'
import { asksFirst, editorMode } from '../../objects/actions/performAction.ts'
import type { Feed, FeedRow } from '../list/Feed.ts'
import { text } from '../texts.ts'
import { canOpenComments, getcomments } from './getcomments.ts'
import { isDone, rowActions } from './rowActions.ts'
import { viewSelectedRows } from './viewSelectedRows.ts'

export interface FeedOption {
  title: string
  /**
   * A node can be in one place at a time, so each drawing makes its own.
   */
  icon: () => Node
  /** It can be done with all rows that are selected. */
  isUsable: boolean
  /** It may lie at the thumb: it changes nothing that the user isn't asked about. */
  isPlain: boolean
  run(): unknown
}

/** What can be done with the selected rows: one is opened most of the time, several are there to be worked on. */
export function feedOptions(feed: Feed, rows: readonly FeedRow[], run: (action: ActionInfoBean) => unknown): FeedOption[] {
  const { details, object } = feed
  const isOne = rows.length === 1
  const records = rows.map(({ data }) => data)
  // With several rows an action is usable only if its `multiRowOpt` is "1"; with one row it always
  // is.
  const toOption = (action: ActionInfoBean): FeedOption => ({
    title: action.title,
    icon: () => getActionImg(action, object),
    isUsable: isOne || action.multiRowOpt.trim() === '1',
    isPlain: !asksFirst(action),
    run: () => run(action),
  })
  // Actions of mode A, and those already done for these records, are left out before the rest is
  // split.
  const actions = rowActions(details).filter((action) => editorMode(action) !== 'A' && !isDone(action, details.object, records))
  // An action with a mode opens something; one with an empty mode belongs to the others.
  const opening = actions.filter(editorMode).map(toOption)
  const others = actions.filter((action) => !editorMode(action)).map(toOption)

  const own = { isPlain: true, isUsable: true }
  // Added only where no action of mode V is there, or viewing would be offered twice.
  if (canOpen('editor') && !actions.some((action) => editorMode(action) === 'V'))
    opening.unshift({ ...own, title: text.view, icon: () => icon(eye), run: () => viewSelectedRows(feed, rows) })
  // `isUsable` stands after the spread and overrides the one in `own`. With two rows the option
  // stays in the list but can't be used.
  if (canOpenComments())
    others.push({ ...own, title: text.comments, icon: () => icon(message), isUsable: isOne, run: () => getcomments(feed, rows[0]!) })
  // With View and Confirm, one row gives View first and two rows give Confirm first.
  return isOne ? [...opening, ...others] : [...others, ...opening]
}

/** The way out on the left, the first option at the thumb, the others in a menu. */
export function drawFeedOptions(page: Feed['page'], count: number, options: readonly FeedOption[], clear: () => void): Content {
  const first = options.find(({ isUsable, isPlain }) => isUsable && isPlain)
  // Compared by identity. Without a first option nothing is taken out, and the middle button opens
  // the whole menu.
  const others = options.filter((option) => option !== first)
  const showOthers = ({ currentTarget }: Event): void => showMenu(page, others, currentTarget as Element)
  // `guard` makes the icon again only when the title changes, not at each drawing of the bar.
  return html`<div class="three-columns">
    <button class="button" aria-label="${text.clearSelection} (${count})" @click=${clear}>${icon(x)}${count}</button>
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
function showMenu(page: Feed['page'], options: readonly FeedOption[], button: Element): void {
  // An option that can't be used keeps its entry, but a tap explains why instead of running it.
  const menu = new PopupOptions(
    text.moreActions,
    options.map(({ title, icon: draw, isUsable, isPlain, run }) => ({
      text: title,
      icon: draw(),
      style: `${isUsable ? 'actionLblHzPnl' : 'multipleSelected away'} ${isPlain ? '' : 'bad'}`,
      run: isUsable ? run : () => ZynAlert.showAlert(text.oneRowOnly, title),
    })),
  )
  menu.element.classList.add('slidePopupPanel', 'optionPnl-slideIn')
  menu.show(page.left, button)
}
