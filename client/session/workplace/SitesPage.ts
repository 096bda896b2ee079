import { logged } from '../../../kit/log.ts'
import { busy } from '../../../kit/popups/busy.ts'
import { type Site, selectSite, sites } from '../../../wire/signIn/sites.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { tell } from '../../core/news.ts'
import { type Answer, ask } from '../../core/requests/ask.ts'
import { heldRequests } from '../../core/requests/heldRequests.ts'
import { session } from '../../core/session.ts'
import { text as frame } from '../../core/texts.ts'
import { storeConnection } from '../connections/connections.ts'
import { mayEndEntries } from '../endEntries.ts'
import { goOnOffline } from '../enterServer.ts'
import { callNextProcess } from '../landing.ts'
import { insist, tellError } from '../login/insist.ts'
import { signIn } from '../signIn.ts'
import { type Choice, ChoicePage } from './ChoicePage.ts'
import { formerWorkplace } from './formerWorkplace.ts'
import { siteMark } from './siteMark.ts'
import { text } from './texts.ts'

export const findSites = (): Promise<Answer<Site[]>> =>
  ask(sites, { user: session.user.userID, level: session.user.userLevel }, { sender: 'newcomer' })

/** The user chooses his site, unless he has one only. `coming`: the server has been asked for them already. */
export async function drawNoOfSites(from: WallToWallPanel, coming?: Promise<Answer<Site[]>>): Promise<void> {
  await logged('MZLogin', 'drawNoOfSites', () => chooseSite(from, coming), tellError(text.sitesException))
}

async function chooseSite(from: WallToWallPanel, coming = findSites()): Promise<void> {
  const first = [coming]
  const found = await insist(() => first.pop() ?? findSites(), text.sitesNotSent)
  if (!found) return
  const only = found.length === 1 ? found[0] : found.find(({ code }) => code === formerWorkplace().site)
  if (only) await setSelectedSiteInfo(only)
  else if (found.length) new ChoicePage(text.sites, from, found.map(toChoice)).enter()
  else await ZynAlert.showAlert(text.noSites)
}

const toChoice = (site: Site): Choice => ({
  id: `MZLogin_${site.code}`,
  mark: siteMark(site.siteType),
  title: site.description || site.code,
  detail: site.city || site.code,
  choose: () => setSelectedSiteInfo(site),
})

/** The signed-in user moves to another site, and leaves what he had open there. The server moves at once: until he lands nothing else is sent. */
export async function changeSite(site: Site): Promise<void> {
  if (!(await mayEndEntries())) return
  await busy(frame.loading, heldRequests.settle)
  const end = await setSelectedSiteInfo(site)
  if (end === 'signed out' || !heldRequests.areHeld) return
  // The next request signs him in, and leads him back to the site that he sees.
  if (end !== 'refused') goOnOffline()
  heldRequests.release()
  tell('network changed', {})
}

/** How a move ends. `unknown`: the answer was lost, and its user has given up. */
type End = 'moved' | 'refused' | 'unknown' | 'signed out'

/** The server is told first: what follows belongs to that site. */
export const setSelectedSiteInfo = async (site: Site): Promise<End | undefined> =>
  logged('MZLogin', 'setSelectedSiteInfo', () => enterSite(site), tellError(text.siteException))

async function enterSite(site: Site): Promise<End> {
  const { user, application } = session
  let end: End = 'refused'
  const select = async (): Promise<Answer<string>> => {
    const answer = await ask(selectSite, { user: user.userID, site }, { sender: 'newcomer' })
    if (answer.kind !== 'refused') end = 'message' in answer ? 'unknown' : 'signed out'
    return answer
  }
  if ((await insist(select, text.siteException)) === undefined) return end
  application.siteCode = site.code
  user.profileID = site.profileId || signIn.profileId
  Object.assign(signIn.record, {
    selectedSiteCode: site.code,
    selectedSiteDescr: site.description,
    selectedSiteProfileId: site.profileId,
  })
  await callNextProcess(storeConnection)
  return 'moved'
}
