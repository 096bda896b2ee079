/*
 * Builds the scales of the open survey and takes in the numbers typed beside them. On loading,
 * each scale is placed by what the form's fields already hold; pictures, dials and totals follow.
 * Typed numbers later reach the same Scale, found again through its slider element. Without an
 * open survey nothing happens.
 */
import { ZynAlert } from '../../../core/frame/popups/ZynAlert.ts'
import { openSurvey } from './OpenSurvey.ts'
import { showPictures } from './pictures.ts'
import { setKnobByClass, setTotlResult } from './results.ts'
import { roomOfScale, Scale, scaleOf } from './Scale.ts'

const numberIn = (element: Element, name: string): number | undefined => {
  const value = Number.parseFloat(element.getAttribute(name) ?? '')
  return Number.isNaN(value) ? undefined : value
}

/** The words of a question, for readers of the screen. */
function wordsOf(place: Element): string {
  const parts = place.closest('.asked')?.querySelector('.question')?.childNodes ?? []
  return [...parts].map(({ textContent }) => textContent?.trim()).join(' ')
}

/** Sets up the page: scales, each as it has been answered, and dials. */
export function loadSurveyData(): void {
  const survey = openSurvey()
  if (!survey) return
  const room = roomOfScale()
  for (const place of survey.element.querySelectorAll('.surveySlider[restype="S"][resformat="I"]')) {
    const question = place.getAttribute('idNum') ?? ''
    const [min, max] = [Math.trunc(numberIn(place, 'minVal') ?? 0), Math.trunc(numberIn(place, 'maxVal') ?? 0)]
    const scale = new Scale(question, { min, max, step: numberIn(place, 'interval') || 1 }, wordsOf(place), room)
    place.replaceChildren(scale.element)
    // Some questions have no field for the number itself.
    const [result, share] = ['result', 'result_pers'].map((column) =>
      Number.parseFloat(survey.find(`Detail2.${question}.${column}`)?.value ?? ''),
    ) as [number, number]
    // The number itself goes first, else it is worked out from the percentage: 60% on a scale up
    // to 5 gives 3. If both are missing, the scale stands at its default or lowest number and
    // counts as unanswered.
    const answer = [result, (share * max) / 100].find((one) => !Number.isNaN(one))
    scale.place(answer ?? numberIn(place, 'defVal') ?? min, answer !== undefined)
  }
  showPictures(survey)
  setKnobByClass()
  setTotlResult()
}

/** The user has typed a number in place of pulling the knob. */
export function setSlidePos(question: number, min: number, max: number, input: HTMLInputElement): void {
  const scale = scaleOf(openSurvey()?.find(`slider${question}`))
  if (!scale) return
  if (!input.value.trim()) {
    scale.answer(0)
    return
  }
  const value = Number.parseFloat(input.value)
  // Put as a negation so that text without a number is turned away, too: comparisons with NaN are
  // false.
  if (!(value >= min && value <= max)) {
    void ZynAlert.showAlert(`Please Enter Value between ${min} and ${max}.`)
    input.value = scale.isAnswered ? String(scale.value) : ''
    // Waits until the current event is over, so that its own handling of the focus doesn't undo
    // this.
    setTimeout(() => input.focus())
    return
  }
  scale.answer(value)
  // The scale may have moved the number to one of its steps, as 63 to 65 with steps of 5; the
  // field has to say the same.
  if (scale.isWhole) input.value = String(Math.round(scale.value))
}
