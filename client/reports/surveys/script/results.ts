import { enter, type OpenSurvey, openSurvey } from './OpenSurvey.ts'

const numberOf = (text: string): number => Number.parseFloat(text) || 0
/** Without what machines add to a sum of fractions. */
const tidy = (value: number): number => Number(value.toPrecision(12))
/** With one decimal, halves rounded up. */
const writeShare = (share: number): string => `${(Math.round(tidy(share * 10)) / 10).toFixed(1)}%`

/** The percentage of a question. An empty dial stays empty: 0% would be an answer. */
function drawDial(dial: HTMLInputElement): void {
  const share = Number.parseFloat(dial.value)
  dial.readOnly = true
  dial.style.setProperty('--share', String(share || 0))
  if (!Number.isNaN(share)) dial.value = `${Math.round(share)}%`
}

const dials = new WeakSet<HTMLInputElement>()

/** Every input of this class is a dial from 0 to 100, which follows its value. */
export function setKnobByClass(name = 'dial'): void {
  for (const dial of openSurvey()?.all(CSS.escape(name)) ?? []) {
    drawDial(dial)
    if (!dials.has(dial)) dial.addEventListener('change', () => drawDial(dial))
    dials.add(dial)
  }
}

function say(survey: OpenSurvey, id: string, value: string): void {
  const place = survey.element.querySelector(`[id="${id}"]`)
  if (place instanceof HTMLInputElement) place.value = value
  else if (place) place.textContent = value
}

/** What the page comes to. Questions without an answer count as 0 in the average. */
export function setTotlResult(): void {
  const survey = openSurvey()
  if (!survey) return
  const sum = (name: string): number => survey.all(name).reduce((total, { value }) => total + numberOf(value), 0)
  say(survey, 'result', String(tidy(sum('result'))))
  const { length } = survey.all('result_pers')
  if (length) say(survey, 'result_pers', writeShare(sum('result_pers') / length))
}

/** A question has been answered on its scale. The percentage is that of the highest answer, wherever the scale begins. */
export function setSurveyResult(question: number, value: number, _min: number, max: number): void {
  const find = (column: string) => openSurvey()?.find(`Detail2.${question}.${column}`)
  const [result, percentage, dial] = [find('result'), find('result_pers'), find('chart')]
  const share = writeShare(max ? (value * 100) / max : 0)
  if (result) result.value = String(value)
  if (percentage) percentage.value = share
  if (dial) enter(dial, share)
  setTotlResult()
}
