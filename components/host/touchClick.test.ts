/*
 * Plays a finger's press, move and click on a paragraph, and notes whether the tap callback or the
 * click listener around it hears the result.
 */
import { html, render } from 'lit'
import { expect, test } from 'vitest'
import { touchClick } from './touchClick.ts'

test.each([
  [25, ['tap']],
  [26, ['click around']],
])('a finger that moves by %i px leads to a %s', (far, expected) => {
  const heard: string[] = []
  const page = document.createElement('main')
  // The second round updates the same paragraph, so the directive must swap its callback: 'earlier
  // drawing' may not be heard.
  for (const name of ['earlier drawing', 'tap']) render(html`<p ${touchClick(() => heard.push(name))}>Køge</p>`, page)
  page.addEventListener('click', () => heard.push('click around'))
  const entry = page.querySelector('p')!
  const touch = (type: string, clientX: number): boolean =>
    entry.dispatchEvent(new PointerEvent(type, { bubbles: true, isPrimary: true, pointerId: 1, clientX }))
  touch('pointerdown', 100)
  touch('pointermove', 100 + far)
  entry.dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 1 }))
  expect(heard).toEqual(expected)
})
