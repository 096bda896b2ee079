/*
 * Opens the attachments of an order in several modes and checks that adding is offered only when
 * the mode allows changes, and that Close removes the popup.
 */
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { enter } from '../../standin/server/instructions.ts'
import { openStartPage } from '../../tools/openStartPage.ts'
import { showAttachmentsPopup } from './showAttachmentsPopup.ts'

beforeEach(async () => {
  openStartPage()
  await enter('DEMO')
})

test.each([
  ['v', false],
  [undefined, false],
  ['null', false],
  ['E', true],
])('the attachments of an order in the mode %j; new ones: %j', async (mode, canAdd) => {
  // The spaces around the id must be gone from the title. The text 'null' counts as no mode.
  showAttachmentsPopup('sales_order', 'S-ORD', ' SO-10000 ', mode)
  const popup = page.getByRole('dialog', { name: 'Attachments : SO-10000' })
  await expect.element(popup.getByTitle('Delivery note SO-10000.pdf')).toBeVisible()
  expect(popup.getByTitle('Add new attachment.').elements().length).toBe(Number(canAdd))
  await popup.getByRole('button', { name: 'Close' }).click()
  await expect.element(popup).not.toBeInTheDocument()
})
