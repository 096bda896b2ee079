import { expect, test } from 'vitest'
import { FormDataModel } from '../../objects/record/FormDataModel.ts'
import type { Editor } from '../Editor.ts'
import { getOfflineFieldValue } from './getOfflineFieldValue.ts'

test.each([
  [true, 'EVENT_DATE', '01-Jan-2027', '05-Jan-2027'],
  [true, 'event_type', 'X', 'TASTING'],
  [true, 'city', 'Metz', 'Metz'],
  [false, 'event_date', '01-Jan-2027', '01-Jan-2027'],
])('with isOffline %s, %s "%s" stands for "%s"', (isOffline, field, value, expected) => {
  const model = new FormDataModel()
  model.loadDetailXml(1, '<Detail1 domID="1"><event_date/><travel_date>05-Jan-2027</travel_date></Detail1>')
  model.loadDetailXml(2, '<Detail2 domID="1"/><Detail2 domID="2"><activity_code>TASTING</activity_code></Detail2>')
  expect(getOfflineFieldValue({ model, isOffline } as Editor, field, value)).toBe(expected)
})
