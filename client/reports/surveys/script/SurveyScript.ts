/*
 * Puts the functions that the markup and scripts of surveys call by name within their reach.
 * Importing it is enough: both calls of offer run on loading, and nothing is exported. The first
 * set is offered without options, the second with scriptsOnly. What has no code of its own here is
 * passed on from the neighbouring modules.
 */
import { cleanMarkup } from '../../../../kit/texts/markup.ts'
import { offer, onPage } from '../../../../kit/window.ts'
import { pagePart } from '../../../../wire/surveys/pagePart.ts'
import { ZynAlert } from '../../../core/frame/popups/ZynAlert.ts'
import { ask } from '../../../core/requests/ask.ts'
import { session } from '../../../core/session.ts'
import { buildEnteredXmlString, buildSurveyXmlString, getContextValue, handleMandatory } from './buildSurveyXmlString.ts'
import { enter, openSurvey } from './OpenSurvey.ts'
import { openOverlay } from './openOverlay.ts'
import * as pictures from './pictures.ts'
import { setKnobByClass, setSurveyResult, setTotlResult } from './results.ts'
import { loadSurveyData, setSlidePos } from './scales.ts'
import { getAutocompleteData, getCacheValue, getHostUrl, getPopupData, showAutoSerach } from './suggestions.ts'

/**
 * Enters a value only if trimming changes it: " Ann " becomes "Ann", while "Ann" is left alone and
 * isn't entered again.
 */
function gotFocus(field: HTMLInputElement): void {
  if (field.value.trim() !== field.value) enter(field, field.value.trim())
}

/** Brings a further part of the survey into it. */
async function loadPageAdv(url: string): Promise<void> {
  // Taken before the request, so that a late reply goes into the survey that asked for it, even if
  // another one has been opened meanwhile.
  const survey = openSurvey()
  const { hostUrl } = session.server
  const answer = await ask(pagePart, { path: hostUrl && url.startsWith(hostUrl) ? url.slice(hostUrl.length) : url })
  if (answer.kind === 'reply') survey?.find('prv_amt')?.replaceChildren(cleanMarkup(answer.reply))
  else if (answer.kind === 'failed') await ZynAlert.showAlert(`Error loading page\n${answer.status}:${answer.message}`)
  else if (answer.kind === 'refused') await ZynAlert.showAlert(`Error loading page\n${answer.message}`)
}

/** What the markup of surveys calls. */
offer({
  setSlidePos,
  openOverlay,
  gotFocus,
  getAutocompleteData,
  loadPageAdv: (url: string) => void loadPageAdv(url),
  // Looked up at each call, as the page may define it later than this runs; while it is missing,
  // the call gives undefined.
  getAssesseeInfo: () => onPage<() => unknown>('setAssesseeInfo')?.(),
})

const { getInitialLetters, getInitialLettersDiv, setInitialLettersDiv, setCachedImage, setValues } = pictures
offer(
  {
    getHostUrl,
    loadSurveyData,
    setKnobByClass,
    setSurveyResult,
    setTotlResult,
    getPopupData,
    showAutoSerach,
    getCacheValue,
    setValues,
    setCachedImage,
    getInitialLetters,
    getInitialLettersDiv,
    setInitialLettersDiv,
    buildSurveyXmlString,
    buildEnteredXmlString,
    handleMandatory,
    getContextValue,
  },
  { scriptsOnly: true },
)
