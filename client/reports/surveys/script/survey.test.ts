/*
 * Tries surveys in a real browser, from the markup to the XML that is handed out. Each test shows
 * a survey, acts on it by clicks, typed text or calls over the bridge, and then reads its fields,
 * totals or XML. Importing the survey script for its effect makes the functions available that the
 * markup calls. One AbortController, shared by the tests, ends a survey before the next one is
 * shown, so a test works with the survey it showed last.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { cleanMarkup } from '../../../../kit/texts/markup.ts'
import { phone } from '../../../../standin/phone/phone.ts'
import { beginWork } from '../../../../tools/openEditor.ts'
import { readAnswers } from '../../../../wire/surveys/answers.ts'
import { setPageValue } from '../../window.ts'
import { callJSFunction } from '../callJSFunction.ts'
import { Changes } from './Changes.ts'
import { fillAnswers } from './fillAnswers.ts'
import { OpenSurvey } from './OpenSurvey.ts'
import { openOverlay } from './openOverlay.ts'
import './SurveyScript.ts'

let left = new AbortController()

/**
 * One question with all that an answer writes to: the dial, the number and the percentage. The
 * classes matter as much as the names: totals are summed by class, single answers are found by
 * name.
 */
const scale = (question: number, attributes: string): string => `<div class="asked"><div class="question">Question ${question}</div>
  <div class="surveySlider" restype="S" resformat="I" idNum="${question}" ${attributes}></div>
  <input class="dial" name="Detail2.${question}.chart">
  <input type="hidden" class="result" name="Detail2.${question}.result"><input type="hidden" class="result_pers" name="Detail2.${question}.result_pers"></div>`

/** A survey as the server sends it. */
function show(markup: string, [before, behind] = ['<form>', '</form>']): OpenSurvey {
  // Ends the survey from before and takes its element out of the page. Otherwise two surveys would
  // hold fields and ids of the same names.
  left.abort()
  left = new AbortController()
  const element = document.body.appendChild(document.createElement('div'))
  left.signal.addEventListener('abort', () => element.remove())
  // The two b elements receive the totals of the page; they are no inputs, so the totals become
  // their text.
  element.append(cleanMarkup(`${before}<b id="result"></b><b id="result_pers"></b>${markup}${behind}`))
  const survey = new OpenSurvey(element, left.signal)
  return survey
}
const read = (survey: OpenSurvey, name: string): string | undefined => survey.find(name)?.value
const totals = (survey: OpenSurvey): (string | null | undefined)[] =>
  ['result', 'result_pers'].map((id) => survey.element.querySelector(`[id="${id}"]`)?.textContent)

/** Where a number stands on a scale. */
const press = (survey: OpenSurvey, question: number, share: number): void => {
  const place = survey.find<HTMLElement>(`slider${question}`)!
  // The first and the last number mark the ends of the scale. A share of 3/5 between 0 and 5 is
  // thus a click on 3, and a share of 0 is one on the lowest number, whatever it is.
  const [first, last] = [...place.querySelectorAll('span')].flatMap((one, index, all) =>
    index === 0 || index === all.length - 1 ? [one.getBoundingClientRect().x] : [],
  )
  place.dispatchEvent(new MouseEvent('click', { bubbles: true, clientX: first! + share * (last! - first!) }))
}

beforeEach(async () => {
  await beginWork()
  // This name belongs to the page and outlives a survey. The XML and the requests for suggestions
  // read it, so each test begins with the same one.
  setPageValue('global_obj_name', 'emp_survey')
  phone.answers['AppNetworkBandwidth.checkBandwidth'] = 'Good'
  // Vitest calls a returned function after the test, so the last survey goes even if the test has
  // failed.
  return () => left.abort()
})

test('a scale looks unanswered until its user has chosen a number, also the lowest; questions without an answer lower the average', () => {
  const survey = show(scale(1, 'minVal="0" maxVal="5"') + scale(2, 'minVal="1" maxVal="5"') + scale(3, 'minVal="1" maxVal="10"'))
  callJSFunction('surveyData')
  expect([read(survey, 'Detail2.1.chart'), survey.element.querySelector('.answered')]).toEqual(['', null])
  press(survey, 1, 3 / 5)
  // The lowest number of a scale from 1 to 5 is an answer as well: 1 of 5, so 20%.
  press(survey, 2, 0)
  expect([1, 2].map((question) => read(survey, `Detail2.${question}.result_pers`))).toEqual(['60.0%', '20.0%'])
  // The sum is 3 + 1 = 4. The average is (60 + 20 + 0) / 3 = 26.7%, since the third question has
  // no answer but is counted. The dial shows whole percentages, the field beside it one decimal.
  expect([read(survey, 'Detail2.1.chart'), totals(survey), survey.isChanged]).toEqual(['60%', ['4', '26.7%'], true])
})

// First both fields are filled, then only the percentage, where 60% of 5 gives 3 again. An empty
// percentage is no answer: the default of 2 must not look like one.
test.each([
  ['<input name="Detail2.1.result" value="3"><input name="Detail2.1.result_pers" value="60.0%">', 3],
  ['<input name="Detail2.1.result_pers" value="60.0%">', 3],
  ['<input name="Detail2.1.result_pers">', undefined],
])('a scale stands where it was answered: %s', (fields, value) => {
  const { element } = show(`<div class="surveySlider" restype="S" resformat="I" idNum="1" minVal="1" maxVal="5" defVal="2"></div>${fields}`)
  callJSFunction('surveyData')
  const isAnswered = element.querySelector('.answered') !== null
  expect(isAnswered ? Number(element.querySelector('output')!.value) : undefined).toBe(value)
})

// Each of these scales has eleven steps; only the length of the numbers differs. The longer they
// are, the fewer are written: eleven, six and three.
test.each([
  ['minVal="0" maxVal="10"', '0 1 2 3 4 5 6 7 8 9 10'],
  ['minVal="0" maxVal="1000" interval="100"', '0 200 400 600 800 1000'],
  ['minVal="0" maxVal="100000" interval="10000"', '0 50000 100000'],
])('on a scale with %s stand the numbers that can be told apart', (attributes, numbers) => {
  const { element } = show(scale(1, attributes))
  callJSFunction('surveyData')
  expect([...element.querySelectorAll('.scale > span')].map(({ textContent }) => textContent).join(' ')).toBe(numbers)
})

test('what is answered over the page, beside the explanation of a question, counts as well', async () => {
  const survey = show(`<div id="surveyOverlay1" title="More">${scale(1, 'minVal="1" maxVal="5"')}</div>`)
  callJSFunction('surveyData')
  openOverlay(1)
  // The question now stands in the sheet, outside the element of the survey, and must still be
  // found and counted.
  press(survey, 1, 1)
  // Closing puts the explanation back into the form; the answer is read only after that, so it has
  // to survive the move.
  await page.getByRole('dialog').getByRole('button', { name: 'Close' }).click()
  expect([read(survey, 'Detail2.1.result'), read(survey, 'Detail2.1.chart'), totals(survey)]).toEqual(['5', '100%', ['5', '100.0%']])
})

test('a typed number moves the scale; what is no answer is told, and the number from before comes back', async () => {
  const typed =
    '<input class="result" name="Detail2.1.result" onchange="setSlidePos(1,0,100,this)"><input class="result_pers" name="Detail2.1.result_pers">'
  const survey = show(`<div class="surveySlider" restype="S" resformat="I" idNum="1" minVal="0" maxVal="100" interval="5"></div>${typed}`)
  callJSFunction('surveyData')
  const input = survey.find('Detail2.1.result')!
  // 63 lies between two steps of 5 and becomes 65. The other two are refused, one as too high and
  // one as no number, and leave 65 and its percentage as they were.
  for (const [given, shown, share] of [
    ['63', '65', '65.0%'],
    ['120', '65', '65.0%'],
    ['often', '65', '65.0%'],
  ] as const) {
    input.value = given
    input.dispatchEvent(new Event('change', { bubbles: true }))
    expect([input.value, read(survey, 'Detail2.1.result_pers')], given).toEqual([shown, share])
  }
  // Both refusals have been told by now without anyone closing the first, so the alerts are read
  // and closed one after the other.
  for (const _ of ['120', 'often']) {
    await expect.element(page.getByRole('alertdialog')).toHaveTextContent('Please Enter Value between 0 and 100.')
    await page.getByRole('alertdialog').getByRole('button').click()
  }
})

/**
 * The order counts: the fields of Detail1.1 are interrupted by one of Detail1.2. Contexts 9 and 12
 * leave gaps before them, and the values hold characters that could break XML or a comment in it.
 */
const fields = `
  <input name="scope_context.12.shop" contextName="shop" value="Ærø --> Als"><input name="scope_context.9.street" contextName="street">
  <input type="file" name="Detail1.1.photo"><input name="Detail1.1.a" value="a&b"><input name="Detail1.2.b"><input name="Detail1.1.c" value="c">
  <input type="radio" name="Detail2.5.answer" value="Yes" isReq="true" validName="how it ended"><input type="radio" name="Detail2.5.answer" value="No">
  <input type="checkbox" name="Detail2.6.seen" value="film"><input type="checkbox" name="Detail2.6.seen" value="price">`

test('answers are written as the server reads them, and come back into the same survey', () => {
  const survey = show(fields)
  // While a required answer is missing, the message comes in place of the XML. Either button of
  // the group would do as an answer.
  expect(callJSFunction('getSurveyDataXML')).toBe('Please Enter how it ended.')
  for (const value of ['No', 'price']) survey.element.querySelector<HTMLInputElement>(`[value="${value}"]`)!.click()
  const xml = callJSFunction('getSurveyDataXML')
  expect(xml).toContain('<a><![CDATA[a%26b]]></a>')
  const { contexts, rows } = readAnswers(xml)
  // Contexts are numbered from 1, so 9 and 12 are found at 8 and 11; the list is filled up to
  // twelve with empty ones.
  expect([contexts.length, contexts[8], contexts[11]]).toEqual([12, [['street', '']], [['shop', 'Ærø --> Als']]])
  // Detail1.1 comes twice, because a row ends where another number begins. The chosen button
  // answers once for its group, while each box has its own entry, empty if it isn't ticked.
  expect(rows.map(({ form, domID, fields }) => [form, domID, ...fields.flat()])).toEqual([
    [1, '1', 'photo', '', 'a', 'a&b'],
    [1, '2', 'b', ''],
    [1, '1', 'c', 'c'],
    [2, '5', 'answer', 'No'],
    [2, '6', 'seen', '', 'seen', 'price'],
  ])
  // The same form without its typed values, so that what the second XML holds can only come from
  // the answers put back.
  const again = show(fields.replaceAll(/ value="(a&b|c|Ærø --> Als)"/g, ''))
  // No script may choose a file: what was sent of one holds up no other answer.
  fillAnswers(again, readAnswers(xml.replace('<photo><![CDATA[', '$&shelf.png')))
  expect(callJSFunction('getSurveyDataXML')).toBe(xml)
})

// Once there is no form at all, and once the form stands directly in a table, where an HTML parser
// closes it at once and leaves it empty. Fields must therefore be looked for in the whole survey,
// not in its form.
test.each([
  ['<div>', '</div>'],
  ['<table><form><tr><td>', '</td></tr></form></table>'],
])('no answer is lost in a survey within %s', (...around) => {
  show('<input name="Detail2.1.result" value="5">', around)
  expect(readAnswers(callJSFunction('getSurveyDataXML')).rows).toMatchObject([{ fields: [['result', '5']] }])
})

test('to another page of a survey comes what was changed, box by box, and no hidden field', () => {
  // Within this test page is a function that writes markup; it hides the page imported from
  // vitest.
  const page = (period: string, seen: string): string =>
    `<input type="hidden" name="Detail1.1.period" value="${period}"><input name="Detail1.1.note" value="${period}">${[
      'film',
      'price',
      'taste',
    ]
      .map((one) => `<input type="checkbox" name="Detail2.6.seen" value="${one}" ${seen.includes(one) ? 'checked' : ''}>`)
      .join('')}`
  const survey = show(page('winter', 'film taste'))
  const changes = new Changes(survey)
  changes.begin()
  // Unticks film and ticks price, while taste stays ticked and the note stays as it was.
  for (const value of ['film', 'price']) survey.element.querySelector<HTMLInputElement>(`[value="${value}"]`)!.click()
  const { entries } = changes
  const autumn = show(page('autumn', 'film'))
  new Changes(autumn).bring(entries)
  // The period and the note keep the values of autumn. The boxes of one name come over together:
  // film loses its tick, price gains one, and taste is ticked although autumn came without it and
  // nobody clicked it.
  expect(readAnswers(callJSFunction('getSurveyDataXML')).rows.flatMap(({ fields }) => fields.map(([, value]) => value))).toEqual([
    ...['autumn', 'autumn'],
    ...['', 'price', 'taste'],
  ])
})

// The field's own message goes first. A name of fewer than two characters is passed over, and the
// column stands in its place.
test.each([
  ['isReq="true" errMsg="Whom have you met?"', 'Whom have you met?'],
  ['isReq="true" validName="x"', 'Please Enter result.'],
  ['isReq="true" validName="the aim"', 'Please Enter Result for the aim.'],
])('of a missing answer with %s its user reads "%s"', (attributes, message) => {
  show(`<input name="Detail2.1.result" ${attributes}>`)
  expect(callJSFunction('getSurveyDataXML')).toBe(message)
  // What has been entered so far is handed out all the same.
  expect(callJSFunction('getFormDataXML')).toContain('<result>')
})

test('people are suggested from so many letters on, asked for once, and the chosen one has his picture beside him', async () => {
  const fetching = vi.spyOn(globalThis, 'fetch')
  const survey =
    show(`<input id="Detail1.1.emp_code" name="Detail1.1.emp_code" MINLENGTHAUTO="3" onkeyup="getAutocompleteData(this,'emp_code',1)">
    <span><img id="Detail1.1.emp_code_img"></span>`)
  await userEvent.type(survey.find('Detail1.1.emp_code')!, 'ar')
  // The attribute asks for three letters and outweighs the 1 in the call, so two letters must not
  // cause a request yet.
  expect(fetching).not.toHaveBeenCalled()
  await userEvent.keyboard('tin')
  await page.getByRole('option', { name: 'Renée Martin' }).click()
  // The third, fourth and fifth letter all look for suggestions but share one request. Only calls
  // for suggestions are counted, as others may go through fetch as well.
  expect(fetching.mock.calls.filter(([address]) => String(address).includes('PopupDataServlet'))).toHaveLength(1)
  fetching.mockRestore()
  expect(read(survey, 'Detail1.1.emp_code')).toBe('Renée Martin')
  // Without plugins of the page there are initials.
  expect(survey.find('Detail1.1.emp_code_img')?.textContent).toBe('RM')
})

test('the bridge hands its arguments to the function that they are for, and says which ones it does not know', async () => {
  const isValidDate = vi.fn(() => 'no')
  // The bridge finds its functions by name on the page, so a global one is enough to see what it
  // passes on.
  vi.stubGlobal('isValidDate', isValidDate)
  // The first part is the name, the rest are arguments in their order. An unknown function gives
  // an empty text instead of throwing.
  expect([callJSFunction('isValidDate~SEP~01-01-2020~SEP~dd-MM-yyyy~SEP~x'), callJSFunction('somewhere~SEP~x')]).toEqual(['no', ''])
  expect(isValidDate).toHaveBeenCalledWith('01-01-2020', 'dd-MM-yyyy', 'x')
  vi.unstubAllGlobals()
  callJSFunction('somewhere')
  await page.getByRole('alertdialog').getByText('function somewhere is undefined!!!').click()
  await page.getByRole('alertdialog').getByRole('button').click()
})
