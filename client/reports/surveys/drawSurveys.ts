import { html } from 'lit'
import clipboardList from 'lucide-static/icons/clipboard-list.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { type SurveyRecord, surveyName } from '../../../wire/surveys/surveys.ts'
import { drawEmpty } from '../../core/frame/lists/drawEmpty.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import { text } from '../texts.ts'

export const drawNoSurveys = drawEmpty(clipboardList, text.noSurveys)

/** How it stands with a survey on this phone. */
export interface Standing {
  /** Needs a network, which there isn't. */
  isAway?: boolean
  mark?: Content
  note?: Content
}

/** From when to when something holds, as far as that is known. */
export function drawPeriod(from: string, until: string): Content {
  const parts = [from && text.effectiveFrom + from, until && text.effectiveTo + until].filter(Boolean)
  return html`<small class="dispDataStyle">${parts.map((part) => html`<span class="together">${part}</span> `)}</small>`
}

/** A survey as a row that opens it. */
export const drawSurvey = (survey: SurveyRecord, open: () => void, { isAway, mark, note }: Standing = {}): Content =>
  html`<button type="button" class="row ${isAway ? 'away' : ''}" @click=${open}>
    ${mark ?? html`<span class="mark">${icon(clipboardList)}</span>`}
    <span><strong class="pkFeedStyle">${surveyName(survey)}</strong>${drawPeriod(survey.templ_eff_from, survey.templ_valid_upto)}
      ${note ? html`<small>${note}</small>` : null}</span>
  </button>`
