/*
 * Fills the store of replies through its own methods and reads back what is left; each test has
 * users of its own, since nothing is emptied in between.
 */
import { expect, test } from 'vitest'
import { latestReplies } from './latestReplies.ts'

test('of each user the latest twenty replies are kept, until he is forgotten', async () => {
  for (let at = 1; at <= 22; at++) await latestReplies.put('DEMO', `calls?${at}`, { text: `${at}`, at })
  await latestReplies.put('ANN', 'calls?1', { text: 'hers', at: 0 })
  // Each put trims its user's list to twenty: the 21st drops 1, the 22nd drops 2.
  const kept = await Promise.all([2, 3, 22].map(async (at) => (await latestReplies.get('DEMO', `calls?${at}`))?.text))
  expect(kept).toEqual([undefined, '3', '22'])
  await latestReplies.forget('DEMO')
  expect(await latestReplies.get('DEMO', 'calls?22')).toBeUndefined()
  expect(await latestReplies.get('ANN', 'calls?1')).toMatchObject({ text: 'hers', at: 0 })
})

test('after the clock was put back a new reply is kept, and one of the wrong time makes way', async () => {
  const tomorrow = Date.now() + 86_400_000
  for (let count = 0; count < 20; count++) await latestReplies.put('BEN', `calls?${count}`, { text: '', at: tomorrow + count })
  // Times still to come count as oldest, so the first put removes calls?0 and the second calls?1.
  for (const name of ['new', 'newer']) await latestReplies.put('BEN', name, { text: name, at: Date.now() })
  expect((await latestReplies.get('BEN', 'new'))?.text).toBe('new')
  expect(await latestReplies.get('BEN', 'calls?0')).toBeUndefined()
})
