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
  const requests = vi.spyOn(globalThis, 'fetch').mockImplementation(async () => new Response('null'))
  const element = Object.assign(new AccountActivity(), { pluginMetadata: { compData: { data }, cacheComp: false } })
  document.body.append(element)
  await expect.poll(() => element.textContent).toContain(shown)
  expect(requests.mock.calls.map(([address]) => String(address)).filter((address) => address.includes('accountActivity'))).toEqual(asked)
  element.destroy()
})
