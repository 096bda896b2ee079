import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { open } from './OfflineListPage.ts'

test('A phone that does not answer is not said to have nothing waiting', async () => {
  const opening = vi.spyOn(indexedDB, 'open').mockImplementation(() => {
    throw new DOMException('denied', 'SecurityError')
  })
  const opened = open(undefined)
  await page.getByRole('alertdialog').getByText('OK').click()
  expect(await opened).toBeUndefined()
  opening.mockRestore()
})
