/*
 * Checks what the list of waiting entries tells its user, with the real queue in the browser's
 * database. One test makes the database fail and expects a message instead of a page; the other
 * queues an entry for each reason to wait and compares the words of its row with what a run would
 * take.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { waitingVisit } from '../../../tools/waitingVisit.ts'
import { session } from '../../core/session.ts'
import { beginEditing } from '../opened/editing.ts'
import { offlineStore } from '../queue/offlineStore.ts'
import { refuse, send, store } from '../queue/queue.ts'
import type { NewTransaction } from '../queue/StoredTransaction.ts'
import { sendable } from '../sending/ZynSync.ts'
import { open } from './OfflineListPage.ts'

test('A phone that does not answer is not said to have nothing waiting', async () => {
  const opening = vi.spyOn(indexedDB, 'open').mockImplementation(() => {
    throw new DOMException('denied', 'SecurityError')
  })
  // Not awaited yet: it ends only after the message has been closed, which the next step does.
  const opened = open(undefined)
  await page.getByRole('alertdialog').getByText('OK').click()
  expect(await opened).toBeUndefined()
  opening.mockRestore()
})

test('Each entry says why it is still here, and runs go by the same', async () => {
  openStartPage()
  session.user.userID = 'DEMO'
  await offlineStore.load()
  const keep = (editorId: string, more: Partial<NewTransaction> = {}): Promise<boolean> => {
    const visit = waitingVisit('DEMO', more)
    return offlineStore.change((queue) => store(queue, { ...visit, finish: { ...visit.finish, editorId } }))
  }
  const elsewhere = { user: 'DEMO', server: '', application: 'SFA', site: 'AAR02', workplace: 'Sales, Århus' }
  for (const id of ['next', 'refused', 'sent', 'open']) await keep(id)
  await keep('place', { owner: elsewhere })
  await keep('kind', { objectType: '?' })
  // Both states are set in one change, on entries that were stored before; refusing or sending
  // works on what is already in the queue.
  await offlineStore.change((queue) => send(refuse(queue, 'visitrefused', { message: 'Too early.', warning: false }), 'visitsent'))
  const editor = new AbortController()
  beginEditing('visitopen', editor.signal)

  const list = (await open(undefined))!
  list.enter()
  // The reason is the last element within the row's button. A row that is missing gives an empty
  // text, which fails the comparison.
  const saysOf = (id: string): string =>
    list.element.querySelector(`#syncFeed_visit${id} [role=button]`)?.lastElementChild?.textContent ?? ''
  expect(['refused', 'sent', 'open', 'place', 'kind'].map(saysOf)).toEqual([
    'Too early.',
    expect.stringContaining('not known yet'),
    expect.stringContaining('once it is closed'),
    expect.stringContaining('Sales, Århus'),
    expect.stringContaining("can't send"),
  ])
  // The refused entry is tried again, but after the others. The one open in an editor, the one of
  // another workplace and the one of an unknown kind are left out.
  expect(sendable().map(({ finish }) => finish.editorId)).toEqual(['next', 'sent', 'refused'])
  editor.abort()
  list.leave()
  await offlineStore.change(() => [])
})
