/*
 * Finds the different periods for which surveys with the same template exist, and lets the user
 * pick one of them from a popup sheet. The choice comes back through a promise that also settles
 * when the sheet is dismissed, so a caller never has to tell a closed sheet from an unchanged
 * choice.
 */
import { html, render } from 'lit'
import check from 'lucide-static/icons/check.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { placeAt } from '../../../kit/popups/placeAt.ts'
import { openPopup } from '../../../kit/popups/popup.ts'
import type { SurveyRecord } from '../../../wire/surveys/surveys.ts'
import { text } from '../texts.ts'

interface Period {
  from: string
  until: string
}

const isSame = (one: Period, other: Period): boolean => one.from === other.from && one.until === other.until

/** The periods for which there is a survey with the same questions. */
export function periodsOf(surveys: readonly SurveyRecord[], { survey_template }: SurveyRecord): Period[] {
  const all = surveys.filter((one) => one.survey_template === survey_template)
  const periods = all.map(({ templ_eff_from: from, templ_valid_upto: until }) => ({ from, until }))
  // Keeps the first of equal periods, in the order of the surveys. With January, January and April
  // the first matches are found at 0, 0 and 2, so the one at index 1 is dropped.
  return periods.filter((period, index) => periods.findIndex((one) => isSame(one, period)) === index)
}

/** Lets the user choose another period. Nothing: he stays with the one that he has. */
export const showOptionPopupPanel = (
  button: Element,
  periods: readonly Period[],
  current: Period,
  until: AbortSignal,
): Promise<Period | undefined> =>
  new Promise((resolve) => {
    const sheet = document.createElement('div')
    Object.assign(sheet, { id: 'filter-menuPopupPanel', className: 'sheet options poupPanel assessmentHistPopupPanel', role: 'dialog' })
    sheet.ariaLabel = text.otherPeriods
    sheet.style.setProperty('--at-button', placeAt(button))
    // Both a tap on a row and a dismissal end here. It uses the close function assigned at the
    // very end, so it must not run before the popup has been opened.
    const end = (period?: Period): void => {
      close()
      resolve(period && !isSame(period, current) ? period : undefined)
    }
    const drawOptionAction = (period: Period) => {
      const isCurrent = isSame(period, current)
      return html`<button type="button" class="row short ${isCurrent ? 'current' : ''}" aria-current=${isCurrent} @click=${() => end(period)}>
        <span>${text.fromUntil.replace('{from}', period.from).replace('{until}', period.until)}</span>${isCurrent ? icon(check) : null}
      </button>`
    }
    render(
      html`<div class="sheet-head"><h2>${text.periodOfAssessment}</h2></div>
        <div id="filter-PopupVertPnl" class="filterInnerPoppanel">${periods.map(drawOptionAction)}</div>`,
      sheet,
    )
    const close = openPopup(sheet, { glass: 'bgGlass', dismiss: () => end(), outside: true, until })
  })
