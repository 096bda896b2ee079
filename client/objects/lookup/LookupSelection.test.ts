/*
 * Checks the XML that a lookup's choice is handed over as, after ticking rows in a given order.
 */
import { expect, test } from 'vitest'
import { LookupSelection } from './LookupSelection.ts'

const rows = ['A', 'B,C', '<D>'].map((ITEM, index) => ({ ITEM, PRICE: String(index) }))

test.each([
  ['one value stays whole', false, [0, 1], false, '<root><item><![CDATA[B,C]]></item><price><![CDATA[1]]></price></root>'],
  ['several are joined', true, [2, 0, 1, 2], false, '<root><item><![CDATA[A,B,C]]></item><price><![CDATA[0,1]]></price></root>'],
  ['none is written as blanks', true, [], true, '<root><item><![CDATA[ ]]></item><price><![CDATA[ ]]></price></root>'],
])('%s for those who take a choice over as XML', (_, isMultiple, checked, blank, xml) => {
  const selection = new LookupSelection(rows, isMultiple)
  // With 2, 0, 1, 2 the last tick takes row 2 back, leaving A and "B,C"; with a single choice, row
  // 1 replaces row 0.
  for (const place of checked) selection.onItemCheck(rows[place]!)
  expect(selection.getSelectedFeedValue(blank)).toBe(xml)
})
