import { expect, test } from 'vitest'
import { readEnd } from '../readEnd.ts'
import { parseSurveyList, surveyName, surveyPage } from './surveys.ts'
import { getEditorXMLFromMap, getOnDemandSurveyTrackingList, trackingWith } from './tracking.ts'

const survey = (name: string): string => `<survey><survey_id>${name}</survey_id><unknown>x</unknown></survey>`

test.each([
  [`<all>${survey('A')}${survey('B')}</all>`, ['A', 'B']],
  [`<all>${survey('A')}${survey('B')}<survey><survey_id>C`, ['A', 'B']],
  [`<all>${survey('A')}${survey('<B')}${survey('C')}</all>`, ['A']],
  ['<all/>', []],
])('of the list %s the surveys before a fault are read', (text, names) => {
  expect(parseSurveyList(text).map(surveyName)).toEqual(names)
})

test('what is no list at all is no empty one', () => {
  expect(() => parseSurveyList('Bad gateway')).toThrow()
})

test('what is ticked off is sent as done, and a value that scripts have left empty as an empty one', () => {
  const record = trackingWith({ descr: 'a]]>b', status: 'N', remarks: 'null' })
  expect(getOnDemandSurveyTrackingList(getEditorXMLFromMap(record))).toEqual([{ ...record, status: 'Y', remarks: '' }])
})

test.each([
  ['<!DOCTYPE html><title>Van check</title><form><input name="Detail2.1.result"></form>', 'reply'],
  ['<html><form><input name="user"></form></html>', 'unknown'],
])('of whole documents only a survey is one: %s', (text, kind) => {
  expect(readEnd(surveyPage, { status: 200, text }).kind).toBe(kind)
})
