/*
 * Types scans into a ScanInput on a real page and checks which values reach `fill`, and in what
 * order. The helper `open` builds a description with three steps and hands over mocks that are
 * shared by the tests, so their calls are cleared before each one. The abort controller is new for
 * each test too, and is aborted at its end.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { readScanMetadata } from '../../../wire/details/scanMetadata.ts'
import { evalCondition } from './evalCondition.ts'
import { ScanInput } from './ScanInput.ts'

const fill = vi.fn(() => true)
/**
 * With false the input stays at its end and shows the standard text. True would start again at the
 * first step, and a string would replace the text that the test waits for.
 */
const finished = vi.fn(() => false)
let end: AbortController

beforeEach(() => {
  openStartPage()
  vi.clearAllMocks()
  end = new AbortController()
})
afterEach(() => end.abort())

/** Steps "a", "b" and "c", with conditions. */
function open(conditions = ''): ScanInput {
  const steps = ['a', 'b', 'c'].map((name) => `<INPUT_SCAN label="Step ${name}">${name}</INPUT_SCAN>`)
  const scan = new ScanInput(readScanMetadata(`<SCAN>${steps.join('')}${conditions}</SCAN>`)!, 'INPUT', {
    fill,
    finished,
    until: end.signal,
  })
  document.body.append(scan.element)
  return scan
}

const condition = (field: string, text: string): string => `<CONDITION field="${field}"><![CDATA[${text}]]></CONDITION>`

// "(1,X,3,2)" compares the first character without regard to case: "x-7" gives 3, which is index
// 2, so b is skipped; "7" gives 2, which is index 1. In the last case b=9 waits while c is asked,
// and the return to the first step discards it, so 5 is what fills b.
test.each([
  { what: 'without conditions', conditions: '', scans: ['1', '2', '3'], filled: 'a=1 b=2 c=3' },
  { what: 'a branch leads past a step', conditions: condition('a', '(1,X,3,2)'), scans: ['x-7', '3'], filled: 'a=x-7 c=3' },
  { what: 'else to the next one', conditions: condition('a', '(1,X,3,2)'), scans: ['7', '2', '3'], filled: 'a=7 b=2 c=3' },
  {
    what: 'the last steps are not asked',
    conditions: condition('b', "a == '1'") + condition('c', "a == '1'"),
    scans: ['2'],
    filled: 'a=2',
  },
  { what: 'a code with several answers', conditions: '', scans: ['{"c":3,"a":"1"}', '2'], filled: 'a=1 b=2 c=3' },
  { what: 'a code that begins anew', conditions: '', scans: ['1', '2', '{"a":"9"}', '8', '7'], filled: 'a=1 b=2 a=9 b=8 c=7' },
  {
    what: 'an answer that was not asked belongs to its own code',
    conditions: condition('b', "a == '1'"),
    scans: ['{"a":"2","b":"9"}', '{"a":"1"}', '5', '6'],
    filled: 'a=2 a=1 b=5 c=6',
  },
])('scanning fills the fields: $what', async ({ conditions, scans, filled }) => {
  const scan = open(conditions)
  scan.focus()
  // `userEvent.keyboard` reads { and [ as the start of a key name, so they are doubled to be typed
  // as they are.
  for (const code of scans) await userEvent.keyboard(`${code.replace(/[{[]/g, '$&$&')}{Enter}`)
  await expect.element(page.getByText('All scanned')).toBeVisible()
  expect(fill.mock.calls.map((call) => call.join('=')).join(' ')).toBe(filled)
  expect(finished).toHaveBeenCalledOnce()
})

// The character matches, so "two" is chosen; it is no whole number, and index 0 is returned.
test('a branch that can not be read leads to the first step, and its user is told', async () => {
  expect(evalCondition('A', '(1,A,two)')).toBe(0)
  await expect.element(page.getByText('Invalid Left Condition in SubString [(1,A,two)]')).toBeVisible()
})

test.each([
  { condition: '<CONDITION><![CDATA[a]]></CONDITION>', error: 'Missing attribute <field>' },
  { condition: '<CONDITION field="a">a</CONDITION>', error: 'Condition not inside CDATA or invalid condition' },
])('a broken condition is told: $error', ({ condition, error }) => {
  expect(() => readScanMetadata(`<SCAN>${condition}</SCAN>`)).toThrow(error)
})
