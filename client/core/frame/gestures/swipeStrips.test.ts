/*
 * Draws each strip with seven actions and reads the computed styles, to show how `color` and the
 * place of a button decide its ground, and that a click runs the button's own action.
 */
import '../../../../kit/theme.css'
import '../../../../kit/parts.css'
import { render } from 'lit'
import { expect, test } from 'vitest'
import { addToLeftSp, addToRightSp } from './swipeStrips.ts'

test.each([
  ['right', addToRightSp, ['rgb(55, 188, 155)', 'rgb(169, 169, 169)', 'rgb(32, 135, 252)', 'rgb(75, 86, 107)']],
  ['left', addToLeftSp, ['rgb(32, 135, 252)', 'rgb(169, 169, 169)', 'rgb(55, 188, 155)', 'rgb(75, 86, 107)']],
])('buttons of the %s strip have their own ground, else that of their place', (_side, strip, ofPlaces) => {
  let pressed = ''
  // The first four are blank, a lone space too, and show the colours of their places; the fourth
  // is beyond the three listed and falls back to the stylesheet. Of the last entry only `red`
  // survives the cut at the semicolon, so its position stays static.
  const entries = [' ', '', '', '', '#b3261e', 'linear-gradient(-45deg,#7bc6ff,#68beff 50%)', 'red; position: fixed']
  render(
    strip(entries.map((color, place) => ({ text: `Action ${place + 1}`, icon: '', color, run: () => (pressed += place + 1) }))),
    document.body,
  )
  const buttons = [...document.querySelectorAll<HTMLElement>('.actionBtn')]
  const grounds = buttons.map((button) => getComputedStyle(button))
  expect(grounds.map(({ backgroundColor }) => backgroundColor)).toEqual([
    ...ofPlaces,
    'rgb(179, 38, 30)',
    'rgba(0, 0, 0, 0)',
    'rgb(255, 0, 0)',
  ])
  expect([grounds[5]?.backgroundImage, grounds[6]?.position]).toEqual([expect.stringContaining('linear-gradient(-45deg'), 'static'])
  buttons[1]?.click()
  expect(pressed).toBe('2')
})
