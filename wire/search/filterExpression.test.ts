/*
 * Takes the filter language both ways: texts are read into groups of conditions, groups are
 * written back, whole filters are joined into one, and a row is held against the result. The later
 * cases lean on the reader and the writer that the first ones check against each other. Expected
 * texts have a blank at both ends of a condition because the writer puts it there; the reader does
 * without.
 */
import { expect, test } from 'vitest'
import {
  allOf,
  type Condition,
  conditionTest,
  fieldOf,
  isPrompt,
  readFilterExpression,
  rowTest,
  writeFilterExpression,
} from './filterExpression.ts'

const one = (operator: Condition['operator'], ...values: string[]): Condition => ({ column: 'A.name', operator, values })

// One "%" is taken off each end and no more, so '%100 %%' leaves "100 %" as the value, and the one
// inside 'Caf%wald' doesn't make it a "CONTAINS".
test.each([
  ["O'Neil and an And", " A.name = 'O''Neil' ", one('=', "O'Neil")],
  ['a join within a value', " A.name = 'Research And Development Or ''so''' ", one('=', "Research And Development Or 'so'")],
  ['%', " A.name LIKE '%100 %%' ", one('CONTAINS', '100 %')],
  ['the start', " A.name LIKE 'Café%' ", one('LIKE STARTS WITH', 'Café')],
  ['the end', " A.name LIKE '%Why?' ", one('LIKE ENDS WITH', 'Why?')],
  ['a list', " A.name IN ('New York','AND') ", one('IN', 'New York', 'AND')],
  ['a range', " A.name BETWEEN '1 AND 2' AND '9' ", one('BETWEEN', '1 AND 2', '9')],
  ['an empty value', " A.name != '' ", one('!=', '')],
  ['a whole pattern', " A.name LIKE 'Caf%wald' ", one('LIKE EXACT MATCH', 'Caf%wald')],
])('%s comes back as it was written', (_, text, condition) => {
  expect(writeFilterExpression([[condition]])).toBe(text)
  expect(readFilterExpression(text)).toEqual([[condition]])
  // Two groups, the first with two conditions, so that both joins are written right beside values
  // that hold the same words.
  const both = [[condition, one('=', 'x')], [condition]]
  expect(readFilterExpression(writeFilterExpression(both))).toEqual(both)
})

test.each([
  ["name CONTAINS '?'", " name LIKE '%?%' "],
  ["name LIKE '?'", " name LIKE '?' "],
  ["name <> 'x'", " name != 'x' "],
  ["day BETWEEN '?'", " day BETWEEN '?' AND '?' "],
])('%s is written again with the same meaning', (text, written) => {
  expect(writeFilterExpression(readFilterExpression(text)!)).toBe(written)
})

test('a value that is nothing but "?" is a prompt, in whichever way it was saved', () => {
  const isPrompts = (text: string): unknown => readFilterExpression(text)?.flat().map(isPrompt)
  // Six conditions, whichever group they are in: the lone "?" of B is filled up to two values, and
  // E has its "IN" without brackets.
  expect(isPrompts("A = '?' and B BETWEEN '?' or C BETWEEN '?' AND '?' And D IN ('?') And E IN '?' And F LIKE '%?%'")).toEqual(
    Array(6).fill(true),
  )
  expect(isPrompts("A = 'Why?'")).toEqual([false])
})

// "'a' AND 'b'" gets past the pattern, which allows such a pair for "BETWEEN", and fails only
// because "=" takes exactly one value.
test.each([
  "B BETWEEN '?' AND '5'",
  "name = 'x",
  'name = x',
  "name 'x'",
  "name = 'x' And",
  "name = 'x' 1 = '1'",
  "name = 'a' AND 'b'",
  "; drop = 'x'",
])('what is no condition is not read: %s', (text) => expect(readFilterExpression(text)).toBeUndefined())

test('filters that must all hold are multiplied out', () => {
  const read = (text: string) => readFilterExpression(text)!
  const all = allOf([read("a = '1' Or b = '2'"), [], read("c = '3'")])
  expect(writeFilterExpression(all!)).toBe(" a = '1' And c = '3' Or b = '2' And c = '3' ")
})

test('filters that would make thousands of groups aren’t multiplied out', () => {
  const cities = readFilterExpression(Array.from({ length: 11 }, (_, place) => `city = '${place}'`).join(' Or '))!
  // 11 × 11 gives 121 groups, but 11 × 11 × 11 gives 1331, which is over the limit of 1000.
  expect([allOf([cities, cities])?.length, allOf([cities, cities, cities])]).toEqual([121, undefined])
})

test('filters in brackets must all hold, whatever stands in their values', () => {
  const read = readFilterExpression("(a = '1' Or b = ')And(')And( c IN ('2','O''Neil (3)') )")!
  expect(writeFilterExpression(read)).toBe(" a = '1' And c IN ('2','O''Neil (3)') Or b = ')And(' And c IN ('2','O''Neil (3)') ")
  // Empty brackets alone would be read as a filter without conditions; the last text fails because
  // of its "(a)".
  for (const text of ["(a = '1')And", "(a = '1'", "(a = '1') b = '2'", '()And(a)']) expect(readFilterExpression(text)).toBeUndefined()
})

const kinds = { name: 'text', amount: 'number', day: 'date' } as const
const testOf = (text: string) =>
  rowTest(readFilterExpression(text)!, (condition) => {
    // The cast only quiets the type check: a field that isn't in `kinds` gives undefined here, and
    // so no test for the whole expression.
    const kind = kinds[fieldOf(condition) as 'name']
    return kind && conditionTest(condition, kind, 'dd-MMM-yyyy')
  })
const row = { name: 'Épicerie, New York', amount: '900.50', day: '05-Jan-2027 14:00' }

// Some of these hold only if the kind is respected: as texts, "900.50" would be above "1000" and
// "05-Jan-2027" below "31-Dec-2026".
test.each([
  ["name CONTAINS '%epicerie%'", true],
  ["name LIKE 'epi%new%k' And name LIKE 'Épicerie, New York'", true],
  ["name LIKE 'epicerie' Or name LIKE 'E.*'", false],
  ["name LIKE '%york' And amount > '1000'", false],
  ["name = 'x' Or amount > '90' And amount <= '900.5'", true],
  ["amount BETWEEN '100' AND '1000'", true],
  ["amount IN ('1','900.50')", true],
  ["day = '05-Jan-2027' And day > '31-Dec-2026'", true],
  ["day < '05-Feb-2026'", false],
  ["T.day != 'soon'", true],
  ["amount < 'x'", false],
  ['', true],
])('%s: %s', (text, holds) => {
  expect(testOf(text)!((field) => row[field as 'name'])).toBe(holds)
})

test('a condition on a field that is gone gives no test', () => {
  expect(testOf("gone = '1'")).toBeUndefined()
})
