import { html } from 'lit'
import check from 'lucide-static/icons/check.svg?raw'
import chevronDown from 'lucide-static/icons/chevron-down.svg?raw'
import chevronLeft from 'lucide-static/icons/chevron-left.svg?raw'
import chevronRight from 'lucide-static/icons/chevron-right.svg?raw'
import { icon } from '../../../../kit/icon.ts'
import { calendarViews } from '../../../../wire/calendar/calendarSetup.ts'
import type { Content } from '../../../core/frame/WallToWallPanel.ts'
import { session } from '../../../core/session.ts'
import { getRefreshTimeText } from '../../figures/refreshTime.ts'
import { text } from '../../texts.ts'
import type { CalendarState } from '../CalendarState.ts'
import { dateString, monthAndYear } from './dateWords.ts'

const names = { MONTHLY: text.month, WEEKLY: text.week, DAILY: text.day } as const

/** Which days are shown, and the ways to others. */
export function drawBand(state: CalendarState, chooseDay: () => void): Content {
  const { view, day } = state
  const step = (by: 1 | -1, words: string, style: string, drawing: string): Content =>
    html`<button type="button" class="button ${style}" aria-label="${words}: ${names[view]}" @click=${() => state.shiftPeriod(by)}>${icon(drawing)}</button>`
  return html`<div class="period">
      ${step(-1, text.previousPeriod, 'prevCalButtonIcon', chevronLeft)}
      <button type="button" id="dateString-${state.calendar}" class="button dateString" title=${text.selectDate} aria-haspopup="dialog" @click=${chooseDay}>
        ${dateString(view, day)} ${icon(chevronDown)}${drawStanding(state)}
      </button>
      ${step(1, text.nextPeriod, 'nextCalButtonIcon', chevronRight)}
    </div>
    ${configureViewsTabBar(state)}`
}

/** How far the plan of the month is, and how old it is where it comes from the phone. */
function drawStanding(state: CalendarState): Content {
  const { loaded, planDay } = state
  const status = state.planOf(planDay)?.status
  const standing = status === 'Y' ? text.confirmed : status === 'F' ? text.submitted : ''
  // A week may lie in two months, and today in the one that is still open.
  const isInTwo = state.view === 'WEEKLY' && state.days.at(-1)!.getMonth() !== planDay.getMonth()
  const words = standing && isInTwo ? `${monthAndYear(planDay)}: ${standing}` : standing
  const at = loaded?.storedAt
  if (!words && at === undefined) return null
  const age = at === undefined ? '' : `${text.lastUpdate} ${getRefreshTimeText(at)}`
  return html`<em>${words ? html`${icon(check)}${words}` : null}${words && age ? ' · ' : null}${age}</em>`
}

/** A phone has the views that the calendar is set up with, a browser all of them. */
function configureViewsTabBar(state: CalendarState): Content {
  const views = session.page.callerInterface === 'MOBILE' ? state.setup.views : calendarViews
  if (views.length < 2) return null
  return html`<div class="tabs" role="tablist">${views.map(
    (view) =>
      html`<button type="button" role="tab" class="calendarViewsTabBar" aria-selected=${String(view === state.view)} @click=${() => state.onTabSelected(view)}>${names[view]}</button>`,
  )}</div>`
}
