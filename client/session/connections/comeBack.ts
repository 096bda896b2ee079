import { logged } from '../../../kit/log.ts'
import { visitedWith } from '../../../wire/lookups/visitedWith.ts'
import { selectSite } from '../../../wire/signIn/sites.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { ask } from '../../core/requests/ask.ts'
import { findNetworkProblem } from '../../core/requests/gates.ts'
import { session } from '../../core/session.ts'
import { goOnOffline } from '../enterServer.ts'
import { insist } from '../login/insist.ts'
import { signIn } from '../signIn.ts'
import { drawNoOfSites } from '../workplace/SitesPage.ts'
import { checkBuildVersion } from './connections.ts'
import { resumeConnection } from './resumeConnection.ts'
import type { StoredConnection } from './StoredConnection.ts'
import { text } from './texts.ts'

/** Without an answer after this time the network has gone, and the user works without it. */
const longestChoice = 15_000

/** The way of an accepted user to his first page: application and site are those of the last time. */
export async function comeBack(record: StoredConnection, from: WallToWallPanel): Promise<void> {
  if (signIn.offline) return resumeConnection(record)
  const site = await enterSite(record)
  if (site === 'closed') {
    Object.assign(signIn.record, record)
    await drawNoOfSites(from)
  }
  if (site !== 'entered') return
  await resumeConnection(record, checkBuildVersion)
  void logged('ZynApplicationsPanel', 'loginButtonClickedOnResponseReceived', keepVisitedWith)
}

/** The server must know of it before anything is booked. `closed`: the user may not work there any more. */
async function enterSite(record: StoredConnection): Promise<'entered' | 'closed' | 'given up'> {
  const { selectedSiteCode = '', selectedSiteDescr = '', selectedSiteProfileId = '' } = record
  const site = { code: selectedSiteCode, description: selectedSiteDescr, profileId: selectedSiteProfileId }
  const select = () =>
    ask(selectSite, { user: session.user.userID, site }, { sender: 'newcomer', signal: AbortSignal.timeout(longestChoice) })
  const answer = await select()
  if (answer.kind === 'refused') {
    await ZynAlert.showAlert(answer.message)
    return 'closed'
  }
  if (answer.kind === 'not sent' || (answer.kind === 'failed' && answer.status === 0)) {
    goOnOffline()
    return 'entered'
  }
  return answer.kind === 'reply' || (await insist(select, text.siteException)) !== undefined ? 'entered' : 'given up'
}

/** Keeps the list of colleagues for the time without a network. */
async function keepVisitedWith(): Promise<void> {
  if (session.page.callerInterface !== 'MOBILE' || (await findNetworkProblem())) return
  const { userID, empCode } = session.user
  const args = { user: userID, employee: empCode, position: session.position.currentGeoPos }
  await ask(visitedWith, args, { keep: `${empCode.trim()}_GET_VISITED_WITH`, fresh: true, busy: false })
}
