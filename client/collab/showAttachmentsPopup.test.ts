import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { showAttachmentsPopup } from './showAttachmentsPopup.ts'

const init = vi.fn()
const dispose = vi.fn()
class Plugin {
  init = init
  dispose = dispose
  getViewUI = (): Node => document.createTextNode('two photos')
  getEditUI = (): Node => document.createTextNode('add a photo')
}

test.each([
  ['v', 'two photos'],
  [undefined, 'two photos'],
  ['null', 'two photos'],
  ['E', 'add a photo'],
])('the attachments of an order in the mode %j: %s', async (mode, shown) => {
  vi.stubGlobal('zynplugin', { plugins: { AttachmentsPlugin: Plugin } })
  showAttachmentsPopup('sales_order', 'S-ORD', ' SO-10000 ', mode)
  const popup = page.getByRole('dialog', { name: 'Attachments : SO-10000' })
  await expect.element(popup).toHaveTextContent(shown)
  expect(init.mock.lastCall?.[0]).toMatchObject({ OBJ_NAME: 'sales_order', REF_SERIES: 'S-ORD', PLUGIN_MODE: 'MANUAL' })
  await popup.getByRole('button', { name: 'Close' }).click()
  await expect.element(popup).not.toBeInTheDocument()
  expect(dispose).toHaveBeenCalledOnce()
  dispose.mockClear()
})
