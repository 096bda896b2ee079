/*
 * Runs `noteFigures` against the device storage to see which replies survive its limit.
 */
import { expect, test } from 'vitest'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { noteFigures } from './keptFigures.ts'

test('a phone doesn’t fill up with figures: those that were asked for longest ago make way for others', async () => {
  openStartPage()
  const keep = async (key: string): Promise<void> => {
    await ZynStorage.setItem(key, '{}')
    await noteFigures(key, 4000)
  }
  // Each key counts 4,010 rows, so two fit into 10,000 and three (12,030) don't. Asking for
  // Denmark again moves it ahead of Germany, which therefore goes when France comes.
  for (const key of ['Denmark', 'Germany', 'Denmark', 'France']) await keep(key)
  expect(await Promise.all(['Denmark', 'Germany', 'France'].map((key) => ZynStorage.getItem(key)))).toEqual(['{}', '', '{}'])
})
