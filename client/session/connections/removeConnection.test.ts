/*
 * Plays the removal of connections as one long story in the browser: two users leave three
 * connections with credentials, cached keys, files and an unsent entry, and then DEMO's two are
 * removed in turn. Each step rests on the state that the former one left, so the order of the
 * blocks matters. The checks read storage, files and the recorded `fetch` calls rather than what
 * `removeConnection` says of itself.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import '../../../standin/phone/phone.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { session } from '../../core/session.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { replaceLog } from '../../device/dataModels/records.ts'
import { getFileURL, saveFile } from '../../device/files/files.ts'
import { offlineStore } from '../../offline/queue/offlineStore.ts'
import { store } from '../../offline/queue/queue.ts'
import type { NewTransaction } from '../../offline/queue/StoredTransaction.ts'
import { keepPassword, keptPassword } from '../credentials/keptPassword.ts'
import { setPin, storedPin } from '../credentials/pin.ts'
import { beginSignIn } from '../signIn.ts'
import { defaultApplication, setDefaultApplication } from '../workplace/defaultApplication.ts'
import { storeConnection, storedConnections } from './connections.ts'
import { removeConnection } from './removeConnection.ts'

/**
 * The `owner` ties this entry to DEMO's connection `h:SFA`. That is why the question for SFA
 * counts it and the one for SFAX doesn't.
 */
const visit: NewTransaction = {
  finish: { object: 'visit', form: 1, formType: '', editorId: 'DEMO5', mode: 'A', keys: '', details: '<Detail1/>', forced: false },
  objectType: 'T',
  title: 'Visits',
  key: 'K',
  objectKey: '/h:SFA./visit',
  savedAt: 1,
  attachments: [],
  owner: { user: 'DEMO', server: '', application: 'SFA' },
}

/**
 * `storeConnection` gets no arguments: it works from the session and sign-in state set just
 * before. The extra key is written under the connection's own prefix, such as `/h:SFA./`, so that
 * it can be seen to go with it.
 */
async function connect(userId: string, application: string): Promise<void> {
  session.application.conApplNm = application
  beginSignIn({ userId, deviceId: `phone of ${userId}`, record: { curUser: userId, currhostUrl: '', selectedAppName: application } })
  await storeConnection()
  await ZynStorage.setItem(`${session.connectionKeyPrefix}menu`, application)
}

/**
 * Both calls must end with the same answer: `[true, true]` after Remove, `[false, false]` after
 * Keep. Gives back the words of the question for further checks.
 */
async function remove(key: string, answer: string): Promise<string> {
  const end = Promise.all([removeConnection(key), removeConnection(key)]) // a second tap asks nothing more
  const dialog = page.getByRole('alertdialog')
  const question = (await vi.waitUntil(() => dialog.elements()[0])).textContent
  await dialog.getByRole('button', { name: answer }).click()
  expect(await end).toEqual(Array(2).fill(answer === 'Remove'))
  return question
}
/**
 * Sorted, so that the expected lists don't depend on the order in which storage gives its keys.
 */
const menus = async (): Promise<string[]> => (await ZynStorage.getKeys()).filter((key) => key.includes('menu')).sort()

test('a connection goes with what belongs to it alone, its user’s credentials with his last one, and what he hasn’t sent never', async () => {
  openStartPage()
  await connect('DEMO', 'SFA')
  await connect('DEMO', 'SFAX')
  await connect('SINGLE', 'MFG')
  // SINGLE gets the same as DEMO, so that a removal which reaches too far shows.
  for (const user of ['DEMO', 'SINGLE']) {
    await keepPassword(user, '', `of ${user}`)
    await setPin(user, '', '4711')
    await setDefaultApplication(user, '', 'SFA')
  }
  // His user code isn't the name with which he signs in.
  session.user.userID = 'E1042'
  await ZynStorage.setItem('userName', 'DEMO')
  await replaceLog('')
  // The application is still MFG from the last `connect`, while the user name is now DEMO. Hence
  // the ending `_DEMO(MFG)_` of the keys expected below.
  for (const key of ['SEEN_RECORD_visit', 'SURVEY_RESULT_7', 'SURVEY_DATE_7']) await ZynStorage.setItem(key, 'of DEMO')
  const texts = async (): Promise<string[]> => (await ZynStorage.getKeys()).filter((key) => /_DEMO[(_]/.test(key))
  // The first path bears the user code, the second the sign-in name. Both must go with DEMO, the
  // third must stay.
  const files = [
    ['scopeData/E1042/AAR02', 'contacts.json'],
    ['orel/cache/downloads/files/DEMO', 'PRICES_Prices.pdf'],
    ['orel/cache/downloads/files/SINGLE', 'PRICES_Prices.pdf'],
  ] as const
  for (const [path, name] of files) await saveFile(new Blob(['x']), path, name)
  // One flag for each of `files`, in their order; a `getFileURL` that rejects counts as gone.
  const kept = (): Promise<boolean[]> =>
    Promise.all(
      files.map(([path, name]) =>
        getFileURL(path, name).then(
          () => true,
          () => false,
        ),
      ),
    )
  await offlineStore.load()
  await offlineStore.change((all) => store(all, visit))
  // The spy only records: requests still go out.
  const fetched = vi.spyOn(globalThis, 'fetch')
  const told = (): (string | null)[] =>
    fetched.mock.calls
      .map(([address]) => new URL(String(address), location.href).searchParams)
      .filter((query) => query.get('action') === 'UPDATE_ACTIVE_STATUS')
      .map((query) => query.get('DEVICE_ID'))

  // Keep changes nothing, so all three connections are still there.
  expect(await remove('h:SFA', 'Keep')).toContain('Entries not yet sent: 1')
  expect((await storedConnections()).size).toBe(3)

  // DEMO still has SFAX, so only what belongs to SFA goes: his password and files stay, and the
  // server hears nothing.
  await remove('h:SFA', 'Remove')
  expect([...(await storedConnections()).keys()]).toEqual(['h:MFG', 'h:SFAX'])
  expect(await menus()).toEqual(['/h:MFG./menu_null_', '/h:SFAX./menu_null_'])
  // The unsent entry outlives its connection although its key begins with that connection's
  // prefix.
  expect(localStorage.getItem('/h:SFA./visit')).toBe('visit@K~SEP~visitDEMO5')
  expect([await keptPassword('DEMO'), told(), await kept()]).toEqual(['of DEMO', [], [true, true, true]])

  // This was DEMO's last connection, so his credentials go too. The waiting entry was made in SFA,
  // so the question doesn't mention it.
  expect(await remove('h:SFAX', 'Remove')).not.toContain('not yet sent')
  expect([await keptPassword('DEMO'), await storedPin('DEMO'), await defaultApplication('DEMO', '')]).toEqual([undefined, '', ''])
  expect(await kept()).toEqual([false, false, true])
  // Without the date of the survey his answers to it would count as older than the server's.
  expect((await texts()).sort()).toEqual(['SURVEY_DATE_7_DEMO(MFG)_', 'SURVEY_RESULT_7_DEMO(MFG)_'])
  // Polled, since `removeConnection` ends without waiting for this request.
  await expect.poll(told).toEqual(['phone of DEMO'])
  expect([await keptPassword('SINGLE'), (await storedPin('SINGLE')).length]).toEqual(['of SINGLE', 64])
  // Even now that nothing else of DEMO is left, his entry still waits to be sent.
  expect(offlineStore.find('visitDEMO5')?.state.kind).toBe('waiting')
})
