import { logged } from '../../../kit/log.ts'
import { type Site, selectSite, sites } from '../../../wire/signIn/sites.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { type Answer, ask } from '../../core/requests/ask.ts'
import { session } from '../../core/session.ts'
import { storeConnection } from '../connections/connections.ts'
import { mayEndEntries } from '../endEntries.ts'
import { callNextProcess, formerWorkplace } from '../landing.ts'
import { insist, tellError } from '../login/insist.ts'
import { signIn } from '../signIn.ts'
import { type Choice, ChoicePage } from './ChoicePage.ts'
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

/** The signed-in user moves to another site, and leaves what he had open there. */
export async function changeSite(site: Site): Promise<void> {
  if (await mayEndEntries()) await setSelectedSiteInfo(site)
}

/** The server is told first: what follows belongs to that site. */
export async function setSelectedSiteInfo(site: Site): Promise<void> {
  await logged('MZLogin', 'setSelectedSiteInfo', () => enterSite(site), tellError(text.siteException))
}

async function enterSite(site: Site): Promise<void> {
  const { user, application } = session
  const answer = await insist(() => ask(selectSite, { user: user.userID, site }, { sender: 'newcomer' }), text.siteException)
  if (answer === undefined) return
  application.siteCode = site.code
  user.profileID = site.profileId || user.profileID
  Object.assign(signIn.record, {
    selectedSiteCode: site.code,
    selectedSiteDescr: site.description,
    selectedSiteProfileId: site.profileId,
  })
  await callNextProcess(storeConnection)
}
