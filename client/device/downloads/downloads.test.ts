/*
 * Drives both download lines through news and progress reports, and checks their words, bar and
 * removal on a real page.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { tell } from '../../core/news.ts'
import { followFile, ZynDownloadInfo } from './ZynDownloadInfo.ts'
import './ZynScopeDownloadInfo.ts'

test('what is downloaded is told while it lasts, in a place of the screen or over the page', async () => {
  tell('data models loading', { status: 'Download in progress...' })
  await expect.element(page.getByText('Download in progress...')).toBeVisible()
  // Takes the first line off the page, or the last check would still find it.
  tell('data models loading', { status: '' })

  const moved = followFile('orel/downloads/price list.pdf', 2, 5)
  moved(500, 1536)
  expect(ZynDownloadInfo.element.parentElement).toBe(document.body)
  expect(document.body.textContent).toContain(' Downloading 2 / 5 files - ( price list.pdf 1.5\u00a0KB ) ')
  // 1000 of 1536 bytes are 65.1 percent, rounded down to 65.
  moved(1000, 1536)
  expect(document.querySelector('progress')?.value).toBe(65)
  ZynDownloadInfo.setStatus('')
  expect(document.querySelector('.containerOfDownloadInfo')).toBeNull()
})
