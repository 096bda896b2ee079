/*
 * Checks through AccountActivity where AccountEntry gets its accounts: from what the page hands
 * over, or from the server with the page's words as the query. Both tests replace fetch, which
 * puts the addresses and the order of the answers in their hands.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { AccountActivity } from './AccountActivity.ts'

afterEach(() => {
  vi.restoreAllMocks()
  document.body.replaceChildren()
})

test.each([
  ['what its widget shows', { data: { ACTIVITY_DATA: [{ USER_ID: 'ANN' }] } }, 'ANN', []],
  ['a widget whose figures are still coming', { compTitle: 'Sessions' }, 'Nobody has signed in', ['/vetra/rest/accountActivity']],
  ['the words of a page', '?TEAM=N', 'Nobody has signed in', ['/vetra/rest/accountActivity?TEAM=N']],
])('sessions are of those of whom it is told by %s', async (_, data, shown, asked) => {
  // Makes a new Response for each call, because a body can be read only once.
  const requests = vi.spyOn(globalThis, 'fetch').mockImplementation(async () => new Response('null'))
  const element = Object.assign(new AccountActivity(), { pluginMetadata: { compData: { data }, cacheComp: false } })
  document.body.append(element)
  await expect.poll(() => element.textContent).toContain(shown)
  // Other requests would land in the same mock, so the addresses are filtered first. An empty list
  // means that accounts handed over cost no request.
  expect(requests.mock.calls.map(([address]) => String(address)).filter((address) => address.includes('accountActivity'))).toEqual(asked)
  element.destroy()
})

test('a late answer about one person doesn’t stand in the place of another’s', async () => {
  const answers: Record<string, (() => void) | undefined> = {}
  vi.spyOn(globalThis, 'fetch').mockImplementation(async (address) => {
    const [, who = ''] = /USER=(\w+)/.exec(String(address)) ?? []
    // Holds the answer back until the test calls the function stored under that person's name.
    if (who) await new Promise<void>((answer) => Object.assign(answers, { [who]: answer }))
    return new Response(who ? JSON.stringify({ ACTIVITY_DATA: [{ USER_ID: who }] }) : 'null')
  })
  const element = new AccountActivity()
  document.body.append(element)
  for (const who of ['ANN', 'BOB']) {
    element.pluginMetadata = { compData: { data: `USER=${who}` }, cacheComp: true }
    await vi.waitFor(() => expect(answers[who]).toBeDefined())
  }
  // Both requests are out by now. BOB, asked for last, is answered first, and ANN comes late.
  for (const who of ['BOB', 'ANN']) answers[who]!()
  await expect.poll(() => element.textContent).toContain('BOB')
  // Gives a late answer time to be drawn, so that the check after it means something.
  await new Promise((done) => setTimeout(done, 50))
  expect(element.textContent).toContain('BOB')
  element.destroy()
})
