/*
 * Draws the row of buttons under a calendar: export, handing in the month's plan and syncing, or a
 * lone refresh, as setup, rights and plan allow. Work is passed to the caller's run function when
 * a button is pressed, not started here. Buttons are disabled while the phone is offline and,
 * except for refresh, until the entries have loaded.
 */
import { html } from 'lit'
import calendarSync from 'lucide-static/icons/calendar-sync.svg?raw'
import sheet from 'lucide-static/icons/file-spreadsheet.svg?raw'
import refresh from 'lucide-static/icons/refresh-cw.svg?raw'
import { isOnline } from '../../../bridges/phone/network.ts'
import { icon } from '../../../kit/icon.ts'
import { fillIn } from '../../../kit/texts/fillIn.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import { text } from '../texts.ts'
import { confirmPeriod } from './entries/changeEntry.ts'
import { hasPlan } from './entries/planRules.ts'
import { getMonthName } from './grid/dateWords.ts'
import type { OpenCalendar } from './OpenCalendar.ts'
import { downloadExportFiles } from './transfers/downloadExportFiles.ts'
import { syncCalendar } from './transfers/syncCalendar.ts'

type Run = (work: () => Promise<void>) => void

/** What can be done with the whole plan. All of it needs the server. */
export function createCalFooterComponent(calendar: OpenCalendar, run: Run): Content {
  const { state, letters } = calendar
  const isAway = !isOnline()
  // The plan and the files that are taken along come with the entries.
  const isMissing = isAway || !state.loaded
  const upright = (style: string, drawing: string, words: string, isDisabled: boolean, work: () => Promise<void>): Content =>
    html`<button type="button" class="button upright ${style}" ?disabled=${isDisabled} @click=${() => run(work)}>${icon(drawing)}${words}</button>`
  // Refresh doesn't wait for loaded entries as the others do, since it is the way to get them.
  if (state.setup.footer === 'baseline') {
    const again = upright('refresh_Button', refresh, text.refresh, isAway, () => state.refreshCalendar())
    return html`<div class="three-columns spaced">${again}<span></span><span></span></div>`
  }
  const plan = hasPlan(calendar, state.planDay) ? drawPlanButton(calendar, isMissing, run) : null
  // A list has no files.
  if (state.setup.isList) return plan && html`<div class="three-columns spaced"><span></span>${plan}<span></span></div>`
  // Empty spans keep the three places filled, so sync stays in the third even if export and plan
  // are both absent.
  return html`<div class="three-columns spaced">
    ${letters.has('B') ? upright('export2Xsl_Button', sheet, text.export, isMissing, () => downloadExportFiles(calendar)) : html`<span></span>`}
    ${plan ?? html`<span></span>`}
    ${upright('sync_Button', calendarSync, text.sync, isMissing, () => syncCalendar(calendar))}
  </div>`
}

/** The button names the month that is handed in, for a week may lie in two. */
function drawPlanButton(calendar: OpenCalendar, isMissing: boolean, run: Run): Content {
  const { state, letters } = calendar
  // Months of a Date count from 0, those of getMonthName from 1: January is 0 here and is passed
  // as 1.
  const month = getMonthName(state.planDay.getMonth() + 1)
  // A month without a known plan counts as neither confirmed nor submitted, so its button isn't
  // disabled on that account.
  const status = state.planOf(state.planDay)?.status ?? ''
  const draw = (style: string, words: string, action: 'CONFIRM' | 'SUBMIT', isSettled: boolean): Content =>
    html`<button type="button" class="button primary ${style}" ?disabled=${isMissing || isSettled}
      @click=${() => run(() => confirmPeriod(calendar, action))}>${fillIn(words, month)}</button>`
  // Confirming goes before submitting: who holds both letters sees just the confirm button. With
  // status "F" it can still be pressed, while the submit button is disabled for "F" as well as
  // "Y".
  if (letters.has('C')) return draw('confirm_Button', text.confirmMonth, 'CONFIRM', status === 'Y')
  return letters.has('F') ? draw('submit_Button', text.submitMonth, 'SUBMIT', /^[YF]$/.test(status)) : null
}
