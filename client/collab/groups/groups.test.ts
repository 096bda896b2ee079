import { beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { enter, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { groupList } from '../../../wire/social/groups.ts'
import { groupMembers } from '../../../wire/social/members.ts'
import { ask } from '../../core/requests/ask.ts'
import { session } from '../../core/session.ts'
import { GroupDraft } from './GroupDraft.ts'
import { ZynColaboratePanel } from './ZynColaboratePanel.ts'
import { editGroup } from './ZynGroupPanel.ts'

beforeEach(async () => {
  openStartPage()
  await startAfresh()
  await enter('DEMO')
  // isMe and isOwner compare with this session, so it has to name the same user as the server's.
  Object.assign(session.user, { userID: 'DEMO', empName: 'Renée Martin' })
})

const button = (name: string) => page.getByRole('button', { name, exact: true })
const tab = (name: string) => page.getByRole('tab', { name })
const isOpen = (): boolean => document.querySelector('.myGroupPopupPnl') !== null

async function groups() {
  const answer = await ask(groupList, undefined)
  return answer.kind === 'reply' ? answer.reply : []
}

/** The details of all changes that have left. */
function sent(): string[] {
  // Works only while window.fetch is a spy, so a test must call vi.spyOn before it relies on this.
  const calls = vi.mocked(window.fetch).mock.calls.map(([url]) => new URL(String(url), location.href).searchParams)
  // Calls without details vanish, because flatMap flattens the empty array away.
  return calls.flatMap((given) => (given.get('action') === 'UPDATE_GROUP' ? (given.get('GROUP_DETAILS') ?? []) : []))
}

test('a new group needs a name, stays in its form while the server refuses it, and comes once', async () => {
  const changed = vi.fn()
  const list = new ZynColaboratePanel()
  await editGroup(list, changed)
  await button('Done').click()
  await expect.element(page.getByText('Group Name should not be empty.')).toBeVisible()
  await button('OK').click()
  const name = 'Cold store Århus'
  await page.getByLabelText('Group Name').fill(name)
  await button('Done').click()
  await expect.element(page.getByText(`There is a group "${name}" already.`)).toBeVisible()
  await button('OK').click()
  await page.getByLabelText('Group Name').fill('<b>~ ]]>')
  await letFail({ what: 'lost answer', action: 'CREATE_GROUP' })
  await button('Done').click()
  await expect.element(page.getByText(/^No answer came/)).toBeVisible()
  await button('OK').click()
  // No argument at all, not even undefined: this is the call for an unknown outcome, while a
  // confirmed new group would give [undefined].
  expect(changed.mock.lastCall).toEqual([])
  await expect.element(page.getByLabelText('Group Name')).toHaveValue('<b>~ ]]>')
  // The group was made although its answer got lost, and just once, since the array has to match
  // in length. Its name also shows that "]]>", the end of a CDATA section, comes through whole.
  expect((await groups()).filter((group) => group.name === '<b>~ ]]>')).toMatchObject([
    { needsApproval: true, mayPost: 'A', owner: 'DEMO' },
  ])
  list.leave()
})

test('only what has changed is sent; the moderator is a member, named as he is', async () => {
  const fetch = vi.spyOn(window, 'fetch')
  const list = new ZynColaboratePanel()
  const group = (await groups()).find(({ id }) => id === 'G19')!
  // No member has the id 4711, so it stands in the box as the name itself and is handed back
  // unchanged.
  expect(new GroupDraft({ ...group, moderator: '4711' }, []).findModerator()).toBe('4711')
  // Two members with one name: typing it settles nothing, and only choosing one fixes the id.
  const namesakes = new GroupDraft(
    group,
    ['1', '2'].map((id) => ({ kind: 'U', id, name: 'Ann Smith', isPending: false })),
  )
  namesakes.moderatorName = 'Ann Smith'
  expect(namesakes.findModerator()).toBeUndefined()
  namesakes.chooseModerator(namesakes.people.at(-1)!)
  expect(namesakes.findModerator()).toBe('2')
  await editGroup(list, () => {}, group)
  // Nothing was touched, so Done closes the form without sending an update.
  await button('Done').click()
  await expect.poll(isOpen).toBe(false)
  expect(sent()).toEqual([])

  await editGroup(list, () => {}, group)
  await tab('Settings').click()
  const box = page.getByRole('combobox', { name: 'Moderator' })
  // Names are compared exactly, so the one in small letters is refused even though it is spelled
  // right.
  await box.fill('müge yıldız-hansen')
  await userEvent.keyboard('{Escape}')
  await button('Done').click()
  await expect.element(page.getByText('Moderator Name not matched .')).toBeVisible()
  await button('OK').click()
  await box.fill('Müge Yıldız-Hansen')
  await tab('Members').click()
  await button('Remove Søren Kjær-Nielsen').click()
  await button('Done').click()
  await expect.poll(isOpen).toBe(false)
  // One update only, as the refused attempt sent none. Of the group's own fields just the
  // moderator is there, and the removed member is written as id, "~" and kind.
  expect(sent()).toEqual([
    '<Root><GROUP><MODERATOR><![CDATA[VERIFY]]></MODERATOR></GROUP>' +
      '<delete_entities><entity><![CDATA[SINGLE~U]]></entity></delete_entities><add_entities></add_entities></Root>',
  ])
  // The server's list confirms it: the removed member is gone, and the pending one still is
  // pending.
  const members = await ask(groupMembers, 'G19')
  expect(members.kind === 'reply' && members.reply.map(({ id, isPending }) => [id, isPending])).toEqual([
    ['DEMO', false],
    ['VERIFY', false],
    ['UPGRADE', true],
  ])
  // Gives back the real fetch, or later tests would run on this spy.
  fetch.mockRestore()
  list.leave()
})
