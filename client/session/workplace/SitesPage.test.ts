/*
 * Checks that a change of site and the sending of stored requests don't get into each other's way.
 * Each test starts signed in at the first site, puts requests into the offline queue, moves with
 * changeSite and lets autoSync send. The server's list of bookings then shows for which site each
 * request has arrived, and in which order.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { forgetUser } from '../../../kit/ofUser.ts'
import { sha256Digest } from '../../../kit/texts/digest.ts'
import { arrivals, letFail } from '../../../standin/server/instructions.ts'
import { openEmptyPhone } from '../../../tools/openEmptyPhone.ts'
import { WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { addScreens } from '../../core/screens.ts'
import { session } from '../../core/session.ts'
import { offlineStore } from '../../offline/queue/offlineStore.ts'
import { currentOwner } from '../../offline/queue/owner.ts'
import { store } from '../../offline/queue/queue.ts'
import { autoSync } from '../../offline/sending/autoSync.ts'
import { signInKept } from '../connections/signInKept.ts'
import { keepPassword } from '../credentials/keptPassword.ts'
import { changeSite } from './SitesPage.ts'

class Page extends WallToWallPanel {
  protected draw = (): string => this.title
}
addScreens({
  login: async () => ({ open: () => new Page('Login') }),
  // Read on opening, so the heading names the site at which the user has landed.
  home: async () => ({ open: () => new Page(`Home of ${session.application.siteCode}`) }),
})
type Site = Parameters<typeof changeSite>[0]
/**
 * Neither has a profile of its own; a test that needs one adds it to a copy.
 */
const [here, there] = ['STE03', 'CPH01'].map((code) => ({ code, description: code, profileId: '', siteType: '', city: '' })) as [Site, Site]

beforeEach(async () => {
  await openEmptyPhone()
  // The record used below carries no password, so the digest has to be kept before signInKept
  // runs.
  await keepPassword('DEMO', '', sha256Digest('demo'))
  const start = new Page('Login')
  start.enter()
  const record = { curUser: 'DEMO', currhostUrl: '', selectedAppName: 'SFA', selectedSiteCode: here.code, selectedDeviceType: 'Mobile' }
  await signInKept(record, start)
  // Waits until the first page stands, so that no test moves while the sign-in is still under way.
  await expect.element(page.getByRole('heading')).toHaveTextContent(`Home of ${here.code}`)
})
afterEach(forgetUser)

async function keepRequests(...reasons: string[]): Promise<void> {
  // One after the other, so that the queue has the order of the reasons. The reason is also part
  // of the editor id, which keeps the entries apart.
  for (const reason of reasons) {
    const details =
      '<Detail1 dbID="" domID="1" objName="leave_request" objContext="1"><attribute selected="N" updateFlag="A" status="N" pkNames="" IS_CHANGE="Y"/>' +
      `<from_date>01-Mar-2027</from_date><to_date>02-Mar-2027</to_date><reason>${reason}</reason></Detail1>`
    const about = { object: 'leave_request', form: 1, formType: '', mode: 'A', keys: '', editorId: `DEMO${reason}`, forced: false } as const
    const listed = { objectType: 'T', title: 'Leave requests', key: '', objectKey: '', savedAt: 1, attachments: [] }
    // The owner is taken at the moment of storing, from the session as it is then.
    await offlineStore.change((queue) => store(queue, { finish: { ...about, details }, ...listed, owner: currentOwner() }))
  }
}
/** In the order in which the server has booked them, each with the site for which it did. */
const booked = async (): Promise<string[]> => (await arrivals()).bookings.map(({ row, by }) => `${row.reason} at ${by.site}`)

test('what is being sent while its user moves to another site is booked where he has entered it', async () => {
  await keepRequests('1', '2', '3')
  // Three slow requests of 300 ms and a move of 500 ms leave enough time for the two to overlap.
  await letFail([
    { what: 'late', action: 'finish', ms: 300, times: 3 },
    { what: 'late', action: 'SET_SELECTED_SITE_CODE', ms: 500 },
  ])
  const sending = autoSync()
  // From the first booking on the sending is surely under way, with the others still to come.
  await expect.poll(booked).not.toEqual([])
  await changeSite({ ...there, profileId: 'MANAGER' })
  await sending
  expect([session.application.siteCode, session.user.profileID]).toEqual([there.code, 'MANAGER'])
  // Back at the first site, whatever the move has held up can go out.
  await changeSite(here)
  // A site without a profile leaves him that of his sign-in.
  expect(session.user.profileID).toBe('SALES')
  await autoSync()
  // All three carry the first site, whether they were sent before the move or after the return,
  // and none is booked twice or out of order.
  expect(await booked()).toEqual(['1', '2', '3'].map((reason) => `${reason} at ${here.code}`))
})

test('who gives up a move whose answer was lost goes on where he was, also at the server', async () => {
  await letFail({ what: 'lost answer', action: 'SET_SELECTED_SITE_CODE' })
  // Awaited only after the tap, because the move waits for the dialog.
  const moved = changeSite(there)
  await page.getByRole('alertdialog').getByRole('button', { name: 'Cancel' }).click()
  await moved
  await keepRequests('after')
  await autoSync()
  // The session changes its site only after an accepted answer, so it still has the old one. The
  // booking shows that the server, which may have moved already, agrees with it again.
  expect([session.application.siteCode, await booked()]).toEqual([here.code, [`after at ${here.code}`]])
})
