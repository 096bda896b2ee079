/*
 * Checks how search settings are parsed, and how one fixed value compares under each number of
 * matchKinds.
 */
import { expect, test } from 'vitest'
import { isMatch, parseAutoSearchMetadata } from './autoSearch.ts'

// A missing MATCH_TYPE becomes Number(''), so 0, which is `contains`. A leading blank fails the
// startsWith check and gives undefined.
test.each([
  ['<AUTO_SEARCH><FIELD>name</FIELD><MATCH_TYPE>2</MATCH_TYPE></AUTO_SEARCH>', { field: 'name', match: 2 }],
  ['<AUTO_SEARCH><FIELD><![CDATA[name]]></FIELD></AUTO_SEARCH>', { field: 'name', match: 0 }],
  [' <AUTO_SEARCH><FIELD>name</FIELD></AUTO_SEARCH>', undefined],
  ['<AUTO_SEARCH><FIELD>name</AUTO_SEARCH>', undefined],
  ['<SCAN><FIELD>name</FIELD></SCAN>', undefined],
])('%s is a search in one field, or none', (text, search) => {
  expect(parseAutoSearchMetadata(text)).toEqual(search)
})

// An empty search matches before the kind is looked at; 3 is no known kind, so "x" fails although
// the value begins with it.
test.each([
  ['ab', 0, true],
  ['AB', 2, false],
  ['xa', 2, true],
  ['xABy Château, Riesling', 1, true],
  ['xaby château, riesling', 1, false],
  ['x', 3, false],
  ['', 1, true],
  ['riesling  chateau', 0, true],
  ['riesling chablis', 0, false],
  ['xaby cha', 2, true],
  ['xaby rie', 2, false],
])('"xABy Château, Riesling" matches %j of kind %i: %s', (searched, kind, fits) => {
  expect(isMatch('xABy Château, Riesling', searched, kind)).toBe(fits)
})
