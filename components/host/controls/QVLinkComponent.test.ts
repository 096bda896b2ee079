/*
 * Checks the anchor that `qv-link` draws for each design and role, and what becomes of clicks on
 * it. The table compares opening tags only, and an empty text stands for a link that isn't drawn,
 * be it for an unknown role or a design that links don't have.
 */
import { html, render } from 'lit'
import { expect, test } from 'vitest'
import './QVLinkComponent.ts'

const page = document.body.appendChild(document.createElement('main'))

// In the row with the line break, URL parsing drops that break and the leading space. The scheme
// then reads "javascript:", and "#" takes the address's place. "DATA:" is found as well, since
// parsing puts schemes in lower case.
test.each([
  ['UX1', 'link', 'orders', false, '<a href="orders">'],
  ['UX1', 'link', 'orders', true, '<a href="#" class="roleDisabled" aria-disabled="true">'],
  [
    'UX1',
    'button',
    'orders',
    true,
    '<a href="#" aria-disabled="true"><button type="button" tabindex="-1" class="buttonDisabled" disabled="">',
  ],
  ['UX3', 'button', 'https://a.example/b?c', false, '<a href="https://a.example/b?c" class="button primary">'],
  ['UX3', 'button', 'orders', true, '<a href="#" class="button primary buttonDisabled" aria-disabled="true">'],
  ['UX3', 'Link', 'orders', false, ''],
  ['UX2', 'link', 'orders', false, ''],
  ['UX1', 'link', ' java\nscript:alert(1)', false, '<a href="#">'],
  ['UX1', 'link', 'DATA:text/html,<script>alert(1)</script>', false, '<a href="#">'],
])('a link in design %s as %s to %s, disabled: %s', async (design, role, link, disabled, drawn) => {
  render(html`<qv-link uxDesign=${design} role=${role} link=${link} ?qvDisabled=${disabled}>Orders</qv-link>`, page)
  await new Promise((resolve) => setTimeout(resolve))
  const anchor = page.querySelector('a')
  // Lit leaves comments between the tags. Without them, a button directly behind the anchor's tag
  // can be matched along with it.
  const tags = (anchor?.outerHTML ?? '').replace(/<!--.*?-->/g, '').match(/^<a.*?>(<button.*?>)?/)
  expect(tags?.[0] ?? '').toBe(drawn)
  expect(anchor?.textContent?.trim() ?? '').toBe(drawn && 'Orders')
})

test('the page hears the clicks on a link unless it is disabled, and one that leads nowhere leaves the page alone', async () => {
  let clicks = 0
  render(html`<qv-link @click=${() => clicks++}>Orders</qv-link><qv-link qvDisabled @click=${() => clicks++}>Offers</qv-link>`, page)
  await new Promise((resolve) => setTimeout(resolve))
  // Both links have "#" as address. The first click reaches its listener but is kept from
  // navigating, so the hash stays empty; the second is stopped at the anchor, below the element
  // that listens.
  for (const anchor of page.querySelectorAll('a')) anchor.click()
  expect([clicks, location.hash]).toEqual([1, ''])
})
