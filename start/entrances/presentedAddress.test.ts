/*
 * Checks which addresses may be shown as a presentation, and that these come back unchanged.
 */
import { expect, test } from 'vitest'
import { presentedAddress } from './presentedAddress.ts'

// Browsers drop a line break inside an address, so the split "javascript:" counts as a script too.
test.each([
  ['file:///films/TOUR/index.html', true],
  ['films/TOUR/index.html', true],
  ['https://a.example/tour/index.html?page=2&language=da?', true],
  ['https://a.example/tour/other.html', false],
  ['javascript:alert(1)//index.html', false],
  ['java\nscript:alert(1)//index.html', false],
  ['data:text/html,<script>alert(1)</script>/index.html', false],
])('a presentation at %s is shown: %s', (pages, isShown) => {
  expect(presentedAddress(`file:///client/dcdetPresentation.html?productName=${pages}`)).toBe(isShown ? pages : undefined)
})
