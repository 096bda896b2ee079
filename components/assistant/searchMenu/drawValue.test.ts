/*
 * Draws the input for several values in a real browser page and pastes into it.
 */
import { render } from 'lit'
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { drawValue } from './drawValue.ts'

test('values that are pasted together are all taken', async () => {
  const field = { displayName: 'Customer', logicalName: 'cust_code', physicalName: 'h.cust_code', type: 'text' }
  const taken: string[] = []
  const box = { id: 'customers', label: 'Customer', value: 'C1', pattern: 'dd-MMM-yyyy', until: new AbortController().signal }
  render(drawValue({ ...box, field, operator: 'IN', take: (value) => taken.push(value) }), document.body)
  // The box begins with C1; both pasted values must join it, so the last text handed over counts.
  await userEvent.fill(page.getByLabelText('Customer'), 'C2, C3')
  expect(taken.at(-1)).toBe('C1,C2,C3')
})
