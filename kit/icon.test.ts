/*
 * Clicks a button while the field before it has the focus, so that the blur renders both again in
 * the middle of the press.
 */
import { html, render } from 'lit'
import plus from 'lucide-static/icons/plus.svg?raw'
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import './parts.css'
import { icon } from './icon.ts'

test('a press on a drawing counts, also when its button is drawn anew because the field before has lost the focus', async () => {
  const add = vi.fn()
  // Every call makes a new icon node, which replaces the one under the pointer.
  const draw = (): void =>
    void render(html`<input @blur=${draw} /><button aria-label="Add" @click=${add}>${icon(plus)}</button>`, document.body)
  draw()
  await userEvent.click(page.getByRole('textbox'))
  await userEvent.click(page.getByRole('button', { name: 'Add' }))
  expect(add).toHaveBeenCalledOnce()
})
