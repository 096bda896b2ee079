import { expect, test } from 'vitest'
import type { Exchange } from '../exchange.ts'
import { readEnd } from '../readEnd.ts'
import { answerKey, parseSurveyList, submitSurvey, surveyList, surveyName, surveyPage } from './surveys.ts'
import { getEditorXMLFromMap, getOnDemandSurveyTrackingList, trackingList, trackingWith } from './tracking.ts'

const survey = (name: string): string => `<survey><survey_id>${name}</survey_id><unknown>x</unknown></survey>`

test.each([
  [`<all>${survey('A')}${survey('B')}</all>`, ['A', 'B']],
  [`<all>${survey('A')}${survey('B')}<survey><survey_id>C`, ['A', 'B']],
  [`<all>${survey('A')}${survey('R&D')}${survey('C')}</all>`, ['A', 'C']],
  ['<all/>', []],
  ['', []],
  [survey('A'), ['A']],
])('of the list %s all surveys are read that are whole', (text, names) => {
  expect(parseSurveyList(text).map(surveyName)).toEqual(names)
})

test('where the server writes "null", or fills up codes with blanks, each survey has answers of its own', () => {
  const [read] = parseSurveyList(
    '<survey><survey_id>A   </survey_id><last_status_date>null</last_status_date><offline_id>null</offline_id></survey>',
  )
  expect([answerKey(read!), read!.last_status_date]).toEqual(['A', ''])
})

const guestPage = '<?xml version="1.0"?><!DOCTYPE html><html xmlns="http://www.w3.org/1999/xhtml"><body>Wi-Fi</body></html>'
test.each(['Bad gateway', '<Reply>Please wait</Reply>', guestPage])('what is no list at all is no empty one: %s', (text) => {
  for (const list of [surveyList, trackingList])
    expect(readEnd(list as Exchange<never, unknown>, { status: 200, text }).kind).toBe('unknown')
})

test.each([
  ['true', 'reply'],
  ['<Root><Detail1>Saved</Detail1></Root>', 'reply'],
  ['', 'refused'],
  ['null', 'refused'],
  ['<Root><Errors>Closed</Errors></Root>', 'refused'],
])('answers that were sent: %j says "%s"', (text, kind) => expect(readEnd(submitSurvey, { status: 200, text }).kind).toBe(kind))

test('what is ticked off is sent as done, and a value that scripts have left empty as an empty one', () => {
  const record = trackingWith({ descr: 'a]]>b', status: 'N', remarks: 'null' })
  expect(getOnDemandSurveyTrackingList(getEditorXMLFromMap(record))).toEqual([{ ...record, status: 'Y', remarks: '' }])
})

test.each([
  ['<!DOCTYPE html><title>Van check</title><form><input name="Detail2.1.result"></form>', 'reply'],
  ['<html><form><input name="user"></form></html>', 'unknown'],
  ['<script>let scales = 5</script><input name="Detail2.1.result">', 'reply'],
  ['<script>top.location = "/login"</script>', 'unknown'],
])('a survey has fields for its answers: %s', (text, kind) => {
  expect(readEnd(surveyPage, { status: 200, text }).kind).toBe(kind)
})
