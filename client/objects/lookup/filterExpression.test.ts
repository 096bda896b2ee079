import { beforeEach, expect, test } from 'vitest'
import { session } from '../../core/session.ts'
import { FormDataModel } from '../record/FormDataModel.ts'
import { completeFilterExpression, filterDataModelRows, getFilterExpresionResult } from './filterExpression.ts'

const model = new FormDataModel()
beforeEach(() => {
  session.server.applDateTime = 'dd-MMM-yyyy'
  model.setDomId('1')
  for (const [field, value] of Object.entries({ REGION: 'N', F: '1', FROM: '01-Feb-2024', name: String.raw`O'Hara\ && "a"==:F: $&` }))
    model.setFieldValue(`Detail1.1.${field}`, value)
})

test.each([
  ['REGION==:REGION:', `value.REGION== 'N'`],
  ['a==:F: && ab == :G: || value.a>=5', `value.a== '1' && value.ab == '' || value.a>=5`],
  ['to_date(ev_date)>=to_date(:FROM:)', `to_date(value.ev_date)>=to_date( '01-Feb-2024')`],
  ['name==:name:&&REGION==:REGION:', String.raw`value.name== 'O\'Hara\\ && "a"==:F: $&'&&value.REGION== 'N'`],
  ['region', ''],
])('%s is asked of rows as %s', (filter, asked) => {
  expect(getFilterExpresionResult(filter, model, 1)).toBe(asked)
})

test('what the header leaves open comes from the row to which the filtered rows belong', () => {
  const open = getFilterExpresionResult('a==:F: && b==:G:', model)
  expect(open).toBe(`value.a== '1' && value.b==:G:`)
  expect(completeFilterExpression(open, { G: '10:30:15' })).toBe(`value.a== '1' && value.b== '10:30:15'`)
  expect(completeFilterExpression(getFilterExpresionResult('b==:G:', model), {})).toBe('')
})

test.each([
  ['to_date(day) >= to_date(:FROM:)', ['later']],
  ['name==:name:', ['earlier']],
  ['day==', []],
  ['alert(name)==:F:', []],
])('%s lets pass %j', (filter, passing) => {
  const rows = [
    { id: 'earlier', day: '31-Jan-2024', name: model.getFieldValue('Detail1.1.name') },
    { id: 'later', day: '01-Mar-2024', name: '' },
    { id: 'undated', day: '', name: null },
  ]
  expect(filterDataModelRows(rows, getFilterExpresionResult(filter, model, 1)).map(({ id }) => id)).toEqual(passing)
})
