import { logged } from '../../kit/log.ts'
import { forgetUser } from '../../kit/ofUser.ts'
import { busy } from '../../kit/popups/busy.ts'
import { protectedStore } from '../../kit/stores/protectedStore.ts'
import { takeKeptPages } from '../core/frame/keptPage.ts'
import { closePage, currentPage, openPages, wayBack } from '../core/frame/pages.ts'
import { tell } from '../core/news.ts'
import { ZynPushChannel } from '../core/push/ZynPushChannel.ts'
import { followRedirect } from '../core/redirect.ts'
import { heldRequests } from '../core/requests/heldRequests.ts'
import { canOpen, makeScreen, openScreen, type Screens } from '../core/screens.ts'
import { serverName } from '../core/serverName.ts'
import { onTablet, session } from '../core/session.ts'
import { text as frame } from '../core/texts.ts'
import { connectionModeOf, descriptionOf } from './connections/StoredConnection.ts'
import { endEntries } from './endEntries.ts'
import { tellError } from './login/insist.ts'
import { signIn } from './signIn.ts'
import { workplace } from './workplace/formerWorkplace.ts'
import { text } from './workplace/texts.ts'

type Landing = 'workflow' | 'favourites' | 'explorer' | 'home'
const named = new Map<string, Landing>([
  ['m_flow', 'workflow'],
  ['m_favourite', 'favourites'],
  ['m_zynexplorer', 'explorer'],
])

/** The screen on which a sign-in ends: the one that the start named, if this client has it. */
export function landingFor(key: string, has: (name: keyof Screens) => boolean): Landing {
  const wanted = named.get(key.toLowerCase())
  return wanted && has(wanted) ? wanted : 'home'
}

/**
 * The way on for a user whose application and site are known: `keep` notes them on the device, then he is shown where he is.
 * The busy indicator covers both, for the first page would take the place of anything that he opened meanwhile.
 */
export async function callNextProcess(keep: () => Promise<void>): Promise<void> {
  await logged('MZLogin', 'callNextProcess', () => busy(frame.loading, () => goOn(keep)), tellError(text.nextPageException))
}

async function goOn(keep: () => Promise<void>): Promise<void> {
  await keep()
  const { authenticateUrl } = signIn
  if (authenticateUrl) await protectedStore.set(`${session.connectionKeyPrefix}AuthenticateURL`, authenticateUrl)
  await proceedToNextPanel()
}

export async function proceedToNextPanel(): Promise<void> {
  await logged('MZLogin', 'proceedToNextPanel', () => busy(frame.loading, land), tellError(text.landingException))
}

async function land(): Promise<void> {
  const { application, page, server, user } = session
  heldRequests.release()
  session.connectionMode = connectionModeOf(signIn.record)
  application.title = page.userConnections ? descriptionOf(signIn.record) || application.conApplNm : text.options
  application.siteName = signIn.record.selectedSiteDescr ?? ''
  // First, for pages listen from the moment they are made.
  ZynPushChannel.open(session.hostedMode ? location.host : server.hostUrl, user.userID)
  const kept = takeKeptPages()
  const isHere = workplace().application === application.conApplNm && workplace().site === application.siteCode
  if (kept.length && isHere) for (const one of kept) one.enter()
  else await openFirstPages(isHere)
  // What belongs to another application or site, or to the sign-in itself, is left for good.
  for (const gone of isHere ? [] : kept.flatMap(wayBack)) gone.leave()
  const place = { application: application.conApplNm, site: application.siteCode, server: serverName(server.hostUrl) }
  Object.assign(workplace(), place, { user: signIn.userId })
  tell('signed in', {})
}

/** After a move to another application or site: the pages of the one before are left, and what was known of it is forgotten. */
async function openFirstPages(isBack: boolean): Promise<void> {
  const before = openPages()
  if (workplace().application && !isBack) await leaveWorkplace()
  await openFirstPage()
  const beside = isBack ? [] : openPages().filter((page) => before.includes(page))
  for (const page of beside) closePage(page)
  if (beside.length) currentPage()?.enter() // the menu takes the room that has become free
}

/** Lists, lookups and menus are those of an application and a site; only the user himself goes along. */
async function leaveWorkplace(): Promise<void> {
  await endEntries()
  const user = { ...session.user }
  forgetUser()
  Object.assign(session.user, user)
}

async function openFirstPage(): Promise<void> {
  const landing = landingFor(signIn.landing, canOpen)
  if (onTablet()) await openBothPanels()
  if (landing !== 'home') return openScreen(landing, {})
  await followRedirect()
}

/** A tablet has a menu beside whatever the user comes to, and the dashboard until then; without it there is still work to do. */
async function openBothPanels(): Promise<void> {
  const menu = await makeScreen('home', {}) // first: alone the dashboard would take the whole window for a moment
  if (canOpen('dashboard'))
    await logged('MZLogin', 'callNextProcess', () => openScreen('dashboard', {}), tellError(text.dashboardException))
  menu?.enter()
}
