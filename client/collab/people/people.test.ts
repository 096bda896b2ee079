import { beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { enter, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { groupList } from '../../../wire/social/groups.ts'
import { somePosts } from '../../../wire/social/posts.ts'
import { ask } from '../../core/requests/ask.ts'
import { mainEdition } from '../documents/mainEdition/mainEdition.ts'
import { drawPost } from '../posts/drawPost.ts'
import { ZynSearchPlugin } from './ZynSearchPlugin.ts'

beforeEach(async () => {
  openStartPage()
  await startAfresh()
  await enter('DEMO')
})

test('people and groups are found by their first letter and any further word, and picked by keyboard', async () => {
  const choose = vi.fn()
  const until = new AbortController().signal
  const picker = new ZynSearchPlugin(mainEdition, { title: 'Add User or Group to Share...', kinds: ['U', 'G'], server: '', choose, until })
  document.body.append(picker.element)
  const box = page.getByRole('combobox')
  await box.fill('z')
  await expect.element(page.getByRole('option', { name: "Zoë O'Brien" })).toBeVisible()
  await box.fill('cold arh')
  await expect.element(page.getByRole('option', { name: 'Cold store Århus' })).toBeVisible()
  await userEvent.keyboard('{Enter}')
  expect(choose.mock.calls).toEqual([[{ kind: 'G', id: 'G17', name: 'Cold store Århus' }]])
  await box.fill('brien')
  await expect.element(page.getByText('No name begins like that.')).toBeVisible()
})

test('where people are wanted no group can be picked, though some servers tell of all', async () => {
  const message = '<Root><UserCode id="ANN">Ann Lee</UserCode><GroupId id="G1">Andes</GroupId></Root>'
  await letFail({ what: 'text', action: 'SEARCH_IN_UCG', message })
  const until = new AbortController().signal
  const picker = new ZynSearchPlugin(mainEdition, { title: 'Add User', kinds: ['U'], server: '', choose: () => {}, until })
  document.body.append(picker.element)
  await page.getByRole('combobox', { name: 'Add User', exact: true }).fill('an')
  await expect.element(page.getByRole('option', { name: 'Ann Lee' })).toBeVisible()
  expect(page.getByRole('option', { name: 'Andes' }).query()).toBeNull()
})

test('a post shows who has written it, its words as text, and its documents', async () => {
  const groups = await ask(groupList, undefined)
  expect(groups.kind === 'reply' && groups.reply.map(({ id }) => id)).toEqual(expect.arrayContaining(['G17', 'DEMO']))
  const place = { group: 'G19' }
  const answer = await ask(somePosts, { ...place, from: 1, range: 10 })
  if (answer.kind !== 'reply') throw new Error('No posts.')
  expect(answer.reply).toHaveLength(10)
  const until = new AbortController().signal
  document.body.append(drawPost({ ...answer.reply[0]!, message: '<b>markup</b> ]]> & "more"' }, { place, until }))
  await expect.element(page.getByText('<b>markup</b> ]]> & "more"')).toBeVisible()
  await expect.element(page.getByTitle('pallet.jpg')).toBeVisible()
})
