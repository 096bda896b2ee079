/*
 * Checks threads of comments against the test server: loading, writing, replies, and above all
 * what happens when answers are lost or come to nothing. Most tests drive a Thread directly and
 * read its list and drafts; one goes through CommentsPlugin on the page. Where colleagues write
 * meanwhile, their comments bypass the thread, so it can't count them.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { enter, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { makeComment } from '../../../wire/social/comments.ts'
import { mainEdition } from '../documents/mainEdition/mainEdition.ts'
import { CommentsPlugin } from './CommentsPlugin.ts'
import { commentTime } from './commentTime.ts'
import { Thread } from './Thread.ts'

beforeEach(async () => {
  openStartPage()
  await startAfresh()
  await enter('DEMO')
})

/**
 * With deepest at 2, a comment on the post is at level 1 and an answer to it at level 2, which is
 * as deep as it goes.
 */
const topic = { object: 'colab_post_client', refSeries: 'COLPST', refId: 'P12', server: '', user: 'DEMO', deepest: 2, first: 2 }

test('a comment that is written meanwhile hides none of the older ones, and none comes twice', async () => {
  const thread = new Thread(mainEdition, topic, () => {})
  thread.draft = ''
  await thread.load(2)
  const older = thread.more
  for (const text of ['one', 'two <b> & "three"']) {
    thread.draft = text
    await thread.write()
  }
  // The two new comments have moved the others on by two. With 5 older ones it asks for places 3
  // to 9: the first two of these are here already and are left out, the other 5 are new.
  await thread.load()
  const ids = thread.all.map(({ comment }) => comment!.id)
  expect([ids.length, new Set(ids).size, thread.more]).toEqual([2 + 2 + older, ids.length, 0])
  expect(thread.all[0]!.comment!.text).toBe('two <b> & "three"')

  // At the deepest level an answer goes beside what it answers.
  const [first] = thread.all
  first!.draft = 'reply'
  await first!.write()
  const [reply] = first!.all
  // A reply is at level 2 already, so the answer to it goes to its parent and appears in the list
  // of the first comment.
  reply!.draft = 'and another'
  await reply!.write()
  expect(first!.all.map(({ comment }) => comment!.text)).toEqual(['and another', 'reply'])
})

test('"Show all" reaches the oldest comment, also when colleagues write meanwhile; signs are shown as they were meant', async () => {
  const thread = new Thread(mainEdition, topic, () => {})
  const write = (text: string) => mainEdition.change(makeComment, { ...topic, text }, { server: '', busy: false, unsure: 'harmless' })
  // Makes sure that something older is left after the first two have come.
  for (const text of ['1', '2', '3']) await write(text)
  await thread.load(2)
  const { more } = thread
  for (const text of ['Late', 'Later']) await write(text)
  // The two late comments push the two oldest beyond the range asked for, so load has to ask a
  // second time. They themselves stand ahead of that range and don't appear, hence 2 + more.
  await thread.load()
  expect([more > 0, thread.more, thread.all.length]).toEqual([true, 0, 2 + more])

  // Entities are resolved once: &amp;lt; becomes &lt; and not a bracket. An unknown one stays as
  // it is.
  const TX = 'It&apos;s&nbsp;caf&eacute; &#8212; &amp;lt; &nothing;'
  await letFail({ what: 'text', action: 'GET_COMMENTS', message: JSON.stringify({ RM: 0, CMTS: [{ CI: '1', TX }] }) })
  const other = new Thread(mainEdition, topic, () => {})
  await other.load(2)
  expect(other.all[0]!.comment!.text).toBe("It's\u00a0café — &lt; &nothing;")
})

test('answers that come among the comments stand below what they answer', async () => {
  // The third answers the second, which by then has been placed below the first. The fourth names
  // a parent that isn't here and is left out.
  const CMTS = [
    { CI: '1', PI: 'P12', TX: 'Where?', RC: 1 },
    { CI: '2', PI: '1', TX: 'Here' },
    { CI: '3', PI: '2', TX: 'Thanks' },
    { CI: '4', PI: 'elsewhere', TX: 'Lost' },
  ]
  await letFail({ what: 'text', action: 'GET_COMMENTS', message: JSON.stringify({ RM: 0, CMTS }) })
  const thread = new Thread(mainEdition, topic, () => {})
  await thread.load(2)
  type Told = [string, Told[]]
  const tell = ({ all }: Thread): Told[] => all.map((one) => [one.comment!.text, tell(one)])
  expect(tell(thread)).toEqual([['Where?', [['Here', [['Thanks', []]]]]]])
})

/**
 * Goes back to DEMO at the end, as the thread under test writes under that name.
 */
const writeAs = async (user: string, text: string): Promise<void> => {
  await enter(user)
  await mainEdition.change(makeComment, { ...topic, text }, { server: '', busy: false, unsure: 'harmless' })
  await enter('DEMO')
}
const words = ({ all }: Thread): string[] => all.map(({ comment }) => comment!.text)

test('a comment whose answer is lost stands there once, also when colleagues have written since', async () => {
  const thread = new Thread(mainEdition, topic, () => {})
  await thread.load(2)
  thread.draft = 'On my way'
  await letFail({ what: 'lost answer', action: 'MAKE_COMMENT' })
  // The array is evaluated from left to right, so the draft and the list are read after the
  // writing has ended.
  expect([await thread.write(), thread.draft, words(thread)[0], thread.all.length]).toEqual(['', '', 'On my way', 3])

  thread.draft = 'At the gate'
  // The comment arrives, but neither its answer nor the next two requests for the list succeed, so
  // its fate stays open through two attempts.
  await letFail([
    { what: 'lost answer', action: 'MAKE_COMMENT' },
    { what: 'status 500', action: 'GET_COMMENTS', times: 2 },
  ])
  expect(await thread.write()).toContain('may have arrived')
  for (const text of ['Which one?', 'At the gate', 'Hurry']) await writeAs('SINGLE', text)
  // Without an answer to that nothing is sent.
  expect([await thread.write(), thread.draft]).toEqual([expect.stringContaining('connection'), 'At the gate'])
  thread.draft = 'At gate 3'
  // This attempt settles the earlier comment, which is found to have arrived. The new text isn't
  // sent yet and stays in the box; the next call sends it.
  expect([await thread.write(), thread.draft]).toEqual(['', 'At gate 3'])
  expect([await thread.write(), thread.draft]).toEqual(['', ''])
  // "At the gate" stands there twice, once from the colleague and once from DEMO, and DEMO's
  // wasn't sent again.
  expect(words(thread).slice(0, 6)).toEqual(['At gate 3', 'Hurry', 'At the gate', 'Which one?', 'At the gate', 'On my way'])
})

test('a comment that hasn’t arrived is sent again, whatever a colleague has written', async () => {
  const thread = new Thread(mainEdition, topic, () => {})
  await thread.load(2)
  thread.draft = 'On my way'
  await letFail({ what: 'status 500', action: 'MAKE_COMMENT' })
  expect([await thread.write(), thread.draft, thread.all.length]).toEqual([expect.stringContaining('connection'), 'On my way', 2])
  await letFail({ what: 'error page', action: 'MAKE_COMMENT' })
  expect([await thread.write(), thread.draft]).toEqual([expect.stringContaining('may have arrived'), 'On my way'])
  // The same words from someone else must not pass for the comment whose fate is open.
  await writeAs('SINGLE', 'On my way')
  await thread.write()
  // Newest first: DEMO's comment, sent again, stands above the colleague's.
  expect(thread.all.slice(0, 3).map(({ comment }) => comment!.owner)).toEqual(['DEMO', 'SINGLE', expect.anything()])
})

test('an older reply in the same words, which nobody has opened yet, isn’t the one whose answer was lost', async () => {
  const before = new Thread(mainEdition, topic, () => {})
  // This thread only puts the older reply in place; the one made below knows of it by its number
  // of replies alone.
  await before.load(1)
  before.all[0]!.draft = 'Thanks'
  await before.all[0]!.write()
  const thread = new Thread(mainEdition, topic, () => {})
  await thread.load(1)
  const [one] = thread.all
  one!.draft = 'Thanks'
  await letFail({ what: 'error page', action: 'MAKE_COMMENT' })
  expect([await one!.write(), one!.draft]).toEqual([expect.stringContaining('may have arrived'), 'Thanks'])
  // The older reply isn't taken for the missing one, so it is sent again. The draft becomes
  // undefined, for the box of a reply closes after sending.
  expect([await one!.write(), one!.draft]).toEqual(['', undefined])
  expect(words(one!).slice(0, 2)).toEqual(['Thanks', 'Thanks'])
})

test('what the server has taken without telling it is asked for', async () => {
  const thread = new Thread(mainEdition, topic, () => {})
  await thread.load(2)
  thread.draft = 'On my way'
  // Puts the comment on the server beforehand, as if the sending below had done it; the answer
  // "true" contains no comment.
  await writeAs('DEMO', 'On my way')
  await letFail({ what: 'text', action: 'MAKE_COMMENT', message: 'true' })
  expect([await thread.write(), thread.draft, words(thread)[0]]).toEqual(['', '', 'On my way'])
})

test('what the server refuses stays in its box, and so does what is too long', async () => {
  const say = vi.fn(async () => {})
  // The messages are caught here, while everything else is the real edition.
  const plugin = new CommentsPlugin({ ...mainEdition, say })
  plugin.init({ OBJ_NAME: 'order', REF_SERIES: 'S', REF_ID: 'none', USER_ID: 'DEMO', USER_NAME: 'Renée' })
  document.body.append(plugin.getAddUI())
  const box = page.getByPlaceholder('Write a comment...')
  const post = page.getByRole('button', { name: 'Post', exact: true })
  await expect.element(post).toBeDisabled()
  await box.fill('<'.repeat(250)) // four signs each
  await post.click()
  expect(say).toHaveBeenCalledWith('Comment length can not be greater than 1000.')
  // Holds for one request, so the same text goes through at the second click.
  await letFail([
    { what: 'text', action: 'MAKE_COMMENT', message: '<Root><Description>{"EXCEPTION":"Comments are closed"}</Description></Root>' },
  ])
  await box.fill('Hello')
  await post.click()
  await expect.poll(() => say.mock.lastCall).toEqual([expect.stringContaining('Comments are closed')])
  await expect.element(box).toHaveValue('Hello')
  await post.click()
  await expect.element(page.getByText('Hello')).toBeVisible()
  await expect.element(box).toHaveValue('')
})

// The current time is fixed at 5 January 2027, ten o'clock. Months count from 0, so 11 is
// December, and the last case also crosses the turn of the year.
test.each([
  [new Date(2027, 0, 5, 9, 31), '09:31 AM'],
  [new Date(2027, 0, 4, 16, 42), 'Yesterday 04:42 PM'],
  [new Date(2026, 11, 31, 8, 5), '31/12/26 08:05 AM'],
])('the time of a comment: %s', (date, words) => {
  expect(commentTime(date.getTime(), new Date(2027, 0, 5, 10))).toBe(words)
})
