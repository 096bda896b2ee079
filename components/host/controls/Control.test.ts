/*
 * Draws a `qv-button` with lit and reads the resulting DOM: which design and appearance give which
 * button, how its caption may change, and when a click gets through. The calls of `draw` render
 * one template into the same `main`, so a later call updates the existing element instead of
 * making another, and state carries over between them.
 */
import { html, nothing, render } from 'lit'
import { expect, test } from 'vitest'
import type { QVButtonComponent } from './QVButtonComponent.ts'
import './QVButtonComponent.ts'

const page = document.createElement('main')
/**
 * Lit updates in microtasks; a timer fires only after those, so the DOM is up to date then.
 */
const settled = (): Promise<unknown> => new Promise((resolve) => setTimeout(resolve))

function draw(uxDesign: unknown, appearance: string, caption: unknown, disabled = false): QVButtonComponent {
  render(html`<qv-button .uxDesign=${uxDesign} appearance=${appearance} ?qvDisabled=${disabled}>${caption}</qv-button>`, page)
  document.body.append(page)
  return page.querySelector('qv-button')!
}

test.each([
  ['UX1', 'fab', '<button>Send'],
  ['UX2', 'nothing', '<button>Send'],
  ['UX3', 'raised', '<button class="button primary">Send'],
  ['UX3', 'Raised', ''],
  ['ux3', 'raised', ''],
  [undefined, 'raised', ''],
])('a button in design %s and appearance %s', async (design, appearance, drawn) => {
  const button = draw(design, appearance, 'Send')
  await settled()
  const { outerHTML = '', textContent = '' } = button.querySelector('button') ?? {}
  // Only the opening tag and the text are compared. Where nothing is drawn, both are empty, which
  // is what the rows with '' expect.
  expect((/^<button.*?>/.exec(outerHTML)?.[0] ?? '').replace(' type="button"', '') + textContent).toBe(drawn)
})

test('a caption is its owner’s to change, whatever the design; the taps reach the control unless it is disabled', async () => {
  const button = draw('UX3', 'icon', 'send')
  await settled()
  // The caption is read as an icon's name here, so the word itself is gone and one picture stands
  // in its place.
  expect([button.textContent!.trim(), button.querySelectorAll('svg').length]).toEqual(['', 1])
  draw('UX1', 'icon', 'Later')
  await settled()
  expect(button.textContent!.trim()).toBe('Later')
  draw('UX3', 'raised', html`<b>Now</b>`)
  await settled()
  expect(button.querySelector('button > .caption > b')?.textContent).toBe('Now')

  let taps = 0
  button.addEventListener('click', () => taps++)
  button.querySelector('button')!.click()
  draw('UX3', 'raised', nothing, true)
  await settled()
  button.querySelector('button')!.click()
  expect(taps).toBe(1)
})
