import { beforeEach, expect, test } from 'vitest'
import { enter, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import type { Post } from '../../../wire/social/posts.ts'
import { readAnnouncement, writePost } from '../../../wire/social/writing.ts'
import { change } from '../../core/requests/change.ts'
import { Posts } from './Posts.ts'

// The order counts: the page is there before the server is reset, and the user enters the reset
// server.
beforeEach(async () => {
  openStartPage()
  await startAfresh()
  await enter('DEMO')
})

/**
 * Its controller isn't kept, so this signal is never aborted and all tests can share it.
 */
const until = new AbortController().signal
/**
 * Goes past any Posts object, as if written elsewhere. A reply carries the id of the new post.
 */
const write = (message: string) =>
  change(
    writePost,
    { group: { id: 'G17', name: 'Cold store', needsApproval: false }, message, owner: 'E1042', ownerName: 'DEMO', date: '', documents: [] },
    { unsure: 'harmless' },
  )

test('new posts come in at the top once, while older ones go on where they were', async () => {
  const posts = new Posts({ group: 'G17' }, false, until, () => {})
  await posts.loadMore()
  await write('one')
  await write('two')
  // Two at once, to show that overlapping requests don't add the same posts twice.
  await Promise.all([posts.renew(), posts.renew()])
  expect(posts.all.slice(0, 2).map(({ message }) => message)).toEqual(['two', 'one'])
  await posts.loadMore()
  const ids = posts.all.map(({ id }) => id)
  // Ten at first, two new and ten older make 22; the set has the same size only if no id is
  // doubled.
  expect([ids.length, new Set(ids).size]).toEqual([22, 22])
})

test('who has slept while others wrote finds all posts in their order, and none is left out', async () => {
  const posts = new Posts({ group: 'G17' }, false, until, () => {})
  await posts.loadMore()
  for (const message of ['one', 'two', 'three']) await write(message)
  await posts.loadMore()
  // Polled, because the new posts may arrive after loadMore has resolved.
  await expect.poll(() => posts.all[0]!.message).toBe('three')
  await posts.loadMore()
  const whole = new Posts({ group: 'G17' }, true, until, () => {})
  await whole.loadMore()
  expect(posts.all.map(({ id }) => id)).toEqual(whole.all.slice(0, posts.all.length).map(({ id }) => id))
})

test('after more posts than a page holds nothing is missing, and all stand in their order', async () => {
  const posts = new Posts({ group: 'G17' }, false, until, () => {})
  await posts.loadMore()
  for (let count = 0; count < 25; count++) await write(`post ${count}`)
  await posts.loadMore()
  await posts.loadMore()
  const whole = new Posts({ group: 'G17' }, true, until, () => {})
  await whole.loadMore()
  // Ten at first, 25 written since and two more pages of ten make 55.
  expect([posts.all.length, posts.all.map(({ id }) => id)]).toEqual([55, whole.all.slice(0, 55).map(({ id }) => id)])
})

test('a post that the server doesn’t list yet stays, also for whoever comes back, until it does', async () => {
  const posts = new Posts({ group: 'G17' }, false, until, () => {})
  await posts.loadMore()
  const answer = await write('Gate 3 is closed')
  // The same post is told of twice below: once with the id from the answer, once without, as a
  // message tells it.
  const own = {
    id: answer.kind === 'reply' ? answer.reply : '',
    group: 'G17',
    message: 'Gate 3 is closed',
    owner: 'DEMO',
    ownerName: '',
    date: '',
  }
  // The next two requests for new posts fail, so the announced post has to stand in for the listed
  // one meanwhile.
  await letFail({ what: 'text', action: 'GET_NEW_POSTS', message: '', times: 2 })
  posts.announce({ ...own, needsApproval: true })
  // The server tells its writer, too.
  posts.announce({ ...own, id: undefined })
  // Both announcements have become one entry, marked as late.
  await expect.poll(() => posts.announced.map(({ message, isLate }) => [message, isLate])).toEqual([['Gate 3 is closed', true]])
  const later = new Posts({ group: 'G17' }, false, until, () => {})
  // A new object knows of it before loading anything, so announced posts outlive the Posts that
  // took them in.
  expect(later.announced).toHaveLength(1)
  await later.loadMore()
  expect([later.announced.length, later.all[0]!.message]).toEqual([0, 'Gate 3 is closed'])
  // A message that comes after the post is listed must not bring it back as announced.
  later.announce({ ...own, id: undefined })
  expect(later.announced).toHaveLength(0)
})

test.each([{ isListed: true }, { isListed: false }])(
  'one’s own post stands there once, also when its answer comes late (the list has it: $isListed)',
  async ({ isListed }) => {
    const posts = new Posts({ group: 'G17' }, false, until, () => {})
    await posts.loadMore()
    const answer = await write('Gate 3 is closed')
    const told = { group: 'G17', message: 'Gate 3 is closed', owner: 'DEMO', ownerName: '', date: '' }
    if (!isListed) await letFail({ what: 'text', action: 'GET_NEW_POSTS', message: '', times: 2 })
    posts.announce(told)
    await posts.renew()
    // Listed, the post has replaced its announcement; not listed, the announcement still stands
    // and the top of the list is another post.
    expect([posts.announced.length, posts.all[0]!.message === told.message]).toEqual(isListed ? [0, true] : [1, false])
    // The answer with the id comes last here; in both cases it must end with one listed post and
    // no announcement.
    posts.announce({ ...told, id: answer.kind === 'reply' ? answer.reply : '' })
    await posts.renew()
    expect([posts.announced.length, posts.all[0]!.message]).toEqual([0, told.message])
  },
)

test('what a message tells stands there until the whole post has come; a post that was taken back stays in its place', async () => {
  const posts = new Posts({ group: 'G17' }, true, until, () => {})
  await posts.loadMore()
  expect([posts.all.length, posts.isComplete]).toEqual([300, true])
  // The message text is escaped XML with an equals sign in it, so the reader must neither split at
  // that sign nor leave the entities standing.
  const text = 'GROUP=G17~SEP~POST=<ROOT><GROUP_ID>G17</GROUP_ID><POST_MSG>a = b &lt;c&gt;</POST_MSG><POST_OWNER>SINGLE</POST_OWNER></ROOT>'
  const told = readAnnouncement(text)!
  expect(told).toMatchObject({ group: 'G17', message: 'a = b <c>', owner: 'SINGLE' })
  // An ordinary message isn't taken for a post.
  expect(readAnnouncement('Goods have arrived')).toBeUndefined()
  await write('a = b <c>')
  posts.announce(told)
  expect(posts.announced).toHaveLength(1)
  await expect.poll(() => posts.announced.length).toBe(0)
  await write('to be taken back')
  await posts.renew()
  // Newest first: the post to be taken back is ahead of the announced one.
  const [other, own] = posts.all as [Post, Post]
  expect(own.message).toBe('a = b <c>')
  // An empty text means success; otherwise delete resolves to what the user is told.
  expect(await posts.delete(own)).toBe('')
  // The server does delete, but its answer is lost. The user is told of the doubt, and the list
  // later shows the post as disabled.
  await letFail({ what: 'lost answer', action: 'DELETE_COLLAB_POST' })
  expect(await posts.delete(other)).toContain('may have been deleted')
  await expect.poll(() => posts.all.slice(0, 3).map(({ isDisabled }) => isDisabled)).toEqual([true, true, false])
  // 300 and the two written here: deleted posts are disabled, not removed.
  expect(posts.all).toHaveLength(302)
  expect(await posts.delete(posts.all.find(({ owner }) => owner === 'SINGLE')!)).toContain('Only who has written')
})

test('who asks for new posts after a failed load, and then tries again, sees each post of a group once', async () => {
  await letFail({ what: 'error page', path: 'CollabGetGroupPostsServlet' })
  const posts = new Posts({ group: 'G17' }, true, until, () => {})
  await posts.loadMore()
  // Renewing while nothing has been loaded must not leave posts that the next load then adds
  // again.
  await posts.renew()
  await posts.loadMore()
  expect([posts.all.length, new Set(posts.all.map(({ id }) => id)).size]).toEqual([300, 300])
})

test('a page that can not be had is told, and asked for again', async () => {
  // Only one failure is ordered, so the second loadMore gets its ten posts and the state goes from
  // failed to ready.
  await letFail([{ what: 'error page', action: 'GET_POSTS_BETWEEN' }])
  const posts = new Posts({ group: 'G17' }, false, until, () => {})
  await posts.loadMore()
  expect(posts.state.kind).toBe('failed')
  await posts.loadMore()
  expect([posts.state.kind, posts.all.length]).toEqual(['ready', 10])
})
