/*
 * Draws surveys as strings of HTML: drawSurvey a survey by itself, drawSummary the same questions
 * about a person. Both pass through drawQuestions, which numbers the questions and has each drawn
 * as a scale or as a choice. The names of the fields (Detail1 for what the survey is about,
 * Detail2 for questions, Detail3 for remarks) match the form, row and column by which before finds
 * earlier answers, so names and lookups have to change together. What stands inside a tag is
 * joined as finished markup, so plain text must go through writeText first.
 */
import { writeText, writeXml } from '../../../kit/texts/xml.ts'
import type { Answers } from '../../../wire/surveys/answers.ts'
import type { About, OwnSurvey, Question } from './surveyData.ts'

type Attributes = Record<string, string | undefined>

/** An element; an attribute without a value is left out. */
const tag = (name: string, attributes: Attributes, ...inside: string[]): string =>
  writeXml(
    name,
    inside.join(''),
    Object.fromEntries(Object.entries(attributes).filter((one): one is [string, string] => one[1] !== undefined)),
  )

const drawing = (...paths: string[]): string =>
  tag('svg', { class: 'icon', viewBox: '0 0 24 24', 'aria-hidden': 'true' }, ...paths.map((d) => tag('path', { d })))
/**
 * These icons are drawn once, when the module loads, and shared by all surveys.
 */
const search = drawing('m21 21-4.34-4.34', 'M19 11a8 8 0 1 1-16 0a8 8 0 0 1 16 0')
const info = drawing('M22 12a10 10 0 1 1-20 0a10 10 0 0 1 20 0', 'M12 16v-4', 'M12 8h.01')
const check = drawing('M20 6 9 17l-5-5')

/**
 * Gives undefined and not "false", so that tag leaves the attribute out.
 */
const yes = (isSo: unknown): 'true' | undefined => (isSo ? 'true' : undefined)
/**
 * In HTML the mere presence of checked ticks a box, even with the value "false", so it has to be
 * missing when the answer wasn't chosen.
 */
const checked = (isSo: boolean): string | undefined => (isSo ? 'checked' : undefined)

/** What was answered before in a column of a row; boxes have several answers. */
const before = (answers: Answers | undefined, form: number, domID: string, column: string): string[] =>
  (answers?.rows ?? [])
    .filter((row) => row.form === form && row.domID === domID)
    .flatMap(({ fields }) => fields.flatMap(([name, value]) => (name === column ? [value] : [])))

function drawAbout({ name, label, required, context, object, pictured }: About, answers?: Answers): string {
  // Contexts count from 1: context 2 with the name "unit" gives "scope_context.2.unit" and reads
  // its value from contexts[1]. Without a context the field is a column of form 1, row 1.
  const id = context ? `scope_context.${context}.${name}` : `Detail1.1.${name}`
  // Takes the first answer. Without one the value is undefined, and the input gets no value
  // attribute at all.
  const [value] = context
    ? (answers?.contexts[context - 1] ?? []).flatMap(([column, one]) => (column === name ? [one] : []))
    : before(answers, 1, '1', name)
  // Set only for a field that has an object to look up; otherwise spreading it into the input adds
  // nothing.
  const lookup = object && { MINLENGTHAUTO: '2', onkeyup: `getAutocompleteData(this,'${name}',2)`, autocomplete: 'off' }
  const about = { id, name: id, value, isReq: yes(required), validName: label, contextName: context && name, onblur: 'gotFocus(this)' }
  const picture = pictured ? tag('span', { class: 'customMenuImage mark' }, tag('img', { id: `${id}_img`, alt: '' })) : ''
  const input = tag('input', { ...about, ...lookup } as Attributes)
  return tag(
    'div',
    { class: `field${required ? ' required' : ''}` },
    input,
    tag('label', { for: id }, writeText(label)),
    picture,
    object ? search : '',
  )
}

const hidden = (name: string, value: string, more: Attributes = {}): string => tag('input', { type: 'hidden', name, value, ...more })

/**
 * Draws a scale in one of two shapes. A coarse one has a dial and keeps its result in a hidden
 * field; a fine one has a field to type the result into. In either case exactly one input bears
 * the name of the result, so the form sends it once. The percentage is hidden in both.
 */
function drawScale(question: Question, number: number, answers?: Answers): string {
  const { ask = '', scale = [], required, missing } = question
  // Without a scale of its own a question would run from 1 to 5 in steps of 1.
  const [min = 1, max = 5, step = 1] = scale
  const name = (column: string): string => `Detail2.${number}.${column}`
  // An unanswered column gives '' here, so these inputs have an empty value attribute instead of
  // none.
  const value = (column: string): string => before(answers, 2, String(number), column)[0] ?? ''
  // Counts the steps: 1 to 5 by 1 makes 4 and 0 to 10 by 1 makes 10, which are both still coarse;
  // 0 to 100 by 5 makes 20 and is fine.
  const isFine = (max - min) / step > 10
  const asked = { isReq: yes(required), validName: ask, errMsg: missing, class: 'result' }
  const typed = { ...asked, name: name('result'), value: value('result'), inputmode: 'decimal', 'aria-label': ask }
  const range = {
    restype: 'S',
    resformat: 'I',
    idNum: String(number),
    minVal: String(min),
    maxVal: String(max),
    interval: String(step),
    defVal: '',
  }
  const dial = tag('input', { class: 'dial', name: name('chart'), value: value('chart'), 'aria-label': `Percentage of question ${number}` })
  return [
    tag('div', { class: 'sldr surveySlider', ...range }),
    tag('div', { class: 'rng' }, isFine ? tag('input', { ...typed, onchange: `setSlidePos(${number},${min},${max},this)` }) : dial),
    isFine ? '' : hidden(name('result'), value('result'), asked),
    hidden(name('result_pers'), value('result_pers'), { class: 'result_pers' }),
  ].join('')
}

/**
 * Buttons win where a question has both: they allow one answer, kept as "answer", while boxes
 * allow several, kept as "seen".
 */
function drawChoice({ ask = '', buttons, boxes = [], required, missing }: Question, number: number, answers?: Answers): string {
  const name = `Detail2.${number}.${buttons ? 'answer' : 'seen'}`
  // Holds each value given before, so the earlier answers A and C tick both of these boxes.
  const chosen = before(answers, 2, String(number), buttons ? 'answer' : 'seen')
  const about = { name, isReq: yes(required), validName: ask, errMsg: missing }
  // All inputs of a question share one name, which is what makes radio buttons exclude each other.
  // An earlier answer is matched by its exact text, so a reworded option is no longer ticked.
  const input = (type: string, value: string): string => tag('input', { type, value, ...about, checked: checked(chosen.includes(value)) })
  return buttons
    ? tag(
        'div',
        { class: 'choices', role: 'radiogroup', 'aria-label': ask },
        ...buttons.map((one) => tag('label', { class: 'chip' }, input('radio', one), writeText(one))),
      )
    : tag(
        'div',
        { class: 'ticks' },
        ...boxes.map((one) =>
          tag('label', { class: 'tick' }, input('checkbox', one), tag('span', { class: 'check' }, check), writeText(one)),
        ),
      )
}

function drawQuestion(question: Question, number: number, answers?: Answers): string {
  const { ask = '', required, scale, info: about } = question
  // The button below passes the same number to openOverlay, so the two have to stay in step.
  const id = `surveyOverlay${number}`
  const words = tag(
    'div',
    { class: `question${required ? ' required' : ''}` },
    tag('span', { class: 'container' }, String(number)),
    tag('span', {}, writeText(ask)),
  )
  const explains = {
    type: 'button',
    class: 'button',
    'aria-label': `What is meant by question ${number}`,
    onclick: `return openOverlay(${number})`,
  }
  // Button and overlay both hang on the explanation, so neither appears without the other.
  const explanation = about ? tag('button', explains, info) : ''
  const overlay = about ? tag('div', { id, class: 'surveyOverlay', title: ask }, tag('p', {}, writeText(about))) : ''
  // A scale comes first: a question that also has buttons or boxes is still drawn as a scale.
  const answer = scale ? drawScale(question, number, answers) : drawChoice(question, number, answers)
  return tag(scale ? 'div' : 'fieldset', { class: 'asked' }, words, explanation, answer, overlay)
}

/** Headings have no number. */
function drawQuestions({ questions, count = questions.length }: OwnSurvey, answers?: Answers): string {
  // Repeats the questions until count is reached: 3 questions with a count of 5 give the first,
  // second, third, first and second. A smaller count cuts them off. Headings are among the
  // questions and use up places in it.
  const all = Array.from({ length: count }, (_, index) => questions[index % questions.length]!)
  // Raised before a question is drawn and left alone by headings, so the questions run 1, 2, 3
  // without gaps. These numbers are also the rows of Detail2, so moving a question changes where
  // its answer is found.
  let number = 0
  return all
    .map((one) => (one.title ? tag('h2', { class: 'list-head titlesSurvey' }, writeText(one.title)) : drawQuestion(one, ++number, answers)))
    .join('')
}

/**
 * Only makes the place for a figure: the strong element stays empty, for no total is reckoned
 * here, and its id is what it can be found by.
 */
const figure = (label: string, id: string, large = false): string =>
  tag('span', { class: large ? 'amount' : undefined }, writeText(label), tag('strong', { id, class: large ? 'figure' : undefined }, ''))

function drawRemarks(label: string, answers?: Answers): string {
  const id = 'Detail3.1.remarks'
  // A textarea has its text between its tags and not in a value attribute, hence the earlier
  // remarks go inside.
  const text = tag('textarea', { id, name: id, rows: '2' }, writeText(before(answers, 3, '1', 'remarks')[0] ?? ''))
  return tag('div', { class: 'fields' }, tag('div', { class: 'field' }, text, tag('label', { for: id }, writeText(label))))
}

/** A whole document, in which several calls stand in one attribute. */
const writeDocument = (title: string, page: string): string =>
  `<!DOCTYPE html><html lang="en"><head><title>${writeText(title)}</title></head><body>${page
    .replace(/return (openOverlay\(\d+\))/g, '$1;return false;')
    .replaceAll('="setSlidePos', '="gotFocus(this);setSlidePos')}</body></html>`

/** A survey as the markup that clients place into their page. */
export function drawSurvey(survey: OwnSurvey, answers?: Answers): string {
  const { title = '', about, remarks, isDocument } = survey
  const page = tag(
    'form',
    { class: 'survey' },
    tag('div', { class: 'survey-total totals' }, figure('Total ', 'result'), figure('Average ', 'result_pers', true)),
    about ? tag('div', { class: 'fields' }, ...about.map((one) => drawAbout(one, answers))) : '',
    drawQuestions(survey, answers),
    remarks ? drawRemarks(remarks, answers) : '',
  )
  // For a document the handlers are rewritten by their exact words: "return openOverlay(3)"
  // becomes "openOverlay(3);return false;", and setSlidePos gets gotFocus in front. Whoever
  // rewords those handlers above must change the patterns too.
  return isDocument ? writeDocument(title, page) : page
}

export interface Person {
  code: string
  name: string
  /** Where his picture lies, if there is one. */
  picture?: string
}

/** The same questions about somebody, for a period. */
export function drawSummary(survey: OwnSurvey, { code, name, picture }: Person, period: string, answers?: Answers): string {
  // Takes the first letters of the first two parts, parted at spaces and hyphens: "Mary-Ann Lee"
  // gives "MA". An empty part adds nothing.
  const initials = name
    .split(/[\s-]+/)
    .slice(0, 2)
    .map((part) => part[0] ?? '')
  // The initials are shown only when there is no picture.
  const mark = tag('span', { class: 'mark' }, picture ? tag('img', { src: picture, alt: '' }) : writeText(initials.join('')))
  const who = tag('span', {}, tag('strong', {}, writeText(name)), writeText(period))
  // Here form 1 consists of three hidden fields that say which survey, which person and which
  // period the answers belong to. The survey's own about fields are not drawn, and isDocument
  // plays no part: what comes back is the bare form.
  return tag(
    'form',
    { class: 'survey' },
    tag('div', { class: 'survey-total totals' }, mark, who, figure('Average ', 'result_pers', true)),
    ...[hidden('Detail1.1.survey_id', survey.code), hidden('Detail1.1.assessee_code', code), hidden('Detail1.1.period', period)],
    tag('h2', { class: 'list-head titlesSurvey' }, writeText(survey.title ?? '')),
    drawQuestions(survey, answers),
    survey.remarks ? drawRemarks(survey.remarks, answers) : '',
  )
}
