/*
 * Tries isDark with several notations; a see-through navy counts as light, and so does a word that
 * is no colour.
 */
import { expect, test } from 'vitest'
import { isDark } from './isDark.ts'

test.each([
  ['#12306b', true],
  ['rgb(18, 48, 107)', true],
  ['navy', true],
  ['#12306b20', false],
  ['#dcf2e5', false],
  ['dark', false],
  ['', false],
])('on "%s" light letters are easier to read: %s', (colour, isSo) => expect(isDark(colour)).toBe(isSo))
