/*
 * Takes values through writeXml and back through readXml, and gives readXml texts written by hand,
 * to pin what is kept, dropped or refused.
 */
import { expect, test } from 'vitest'
import { readXml, textOf, writeXml } from './xml.ts'

test.each(['a & b < c', 'ends ]]> early', 'ж "x" \u0007bell', ' kept '])('a value survives writing and reading: %s', (value) => {
  const root = readXml(writeXml('Root', { name: value }, { domID: value }))
  expect(root && textOf(root, 'name')).toBe(value.replace('\u0007', ''))
  expect(root?.getAttribute('domID')).toBe(value.replace('\u0007', ''))
})

// The first parse fails on U+000B, raw or by number; the second has it removed.
test.each(['one\vtwo', 'one&#11;two', 'one&#x0B;two'])('a control character costs no more than itself: %j', (written) => {
  expect(readXml(`<post>${written}</post>`)?.textContent).toBe('onetwo')
})

// Only "<a><b></a>" gets as far as the parser; the others don't begin with "<".
test.each(['', 'false', '<a><b></a>', 'Session Expired'])('what is no XML gives nothing: %s', (text) => {
  expect(readXml(text)).toBeUndefined()
})

test('a value is the same where the server writes everything on a line of its own', () => {
  const root = readXml('<Site>\n  <code>\n    <![CDATA[ HAM ]]>\n  </code>\n</Site>')
  expect(root && textOf(root, 'code')).toBe(' HAM ')
})
