import { busy } from '../../kit/busy.ts'
import { logged } from '../../kit/log.ts'
import { protectedStore } from '../../kit/protectedStore.ts'
import { takeKeptPage } from '../core/keptPage.ts'
import { canOpen, openScreen, type Screens } from '../core/screens.ts'
import { onTablet, session } from '../core/session.ts'
import { text as frame } from '../core/texts.ts'
import { ZynPushChannel } from '../core/ZynPushChannel.ts'
import { tellError } from './insist.ts'
import { descriptionOf } from './StoredConnection.ts'
import { signIn } from './signIn.ts'
import { text } from './texts.ts'

type Landing = 'workflow' | 'favourites' | 'explorer' | 'home'
const named: Record<string, Landing> = { m_flow: 'workflow', m_favourite: 'favourites', m_zynexplorer: 'explorer' }

/** The screen on which a sign-in ends: the one that the start named, if this client has it. */
export function landingFor(key: string, has: (name: keyof Screens) => boolean): Landing {
  const wanted = named[key.toLowerCase()]
  return wanted && has(wanted) ? wanted : 'home'
}

/** The connection is stored; what is left is to show the user where he is. */
export async function callNextProcess(): Promise<void> {
  await logged('MZLogin', 'callNextProcess', goOn, tellError(text.nextPageException))
}

async function goOn(): Promise<void> {
  const { authenticateUrl } = signIn
  if (authenticateUrl) await protectedStore.set(`${session.connectionKeyPrefix}AuthenticateURL`, authenticateUrl)
  // On a tablet the dashboard stands beside the first page; without it there is still work to do.
  if (onTablet() && canOpen('dashboard'))
    await logged('MZLogin', 'callNextProcess', () => openScreen('dashboard', {}), tellError(text.dashboardException))
  await proceedToNextPanel()
}

export async function proceedToNextPanel(): Promise<void> {
  await logged('MZLogin', 'proceedToNextPanel', () => busy(frame.loading, land), tellError(text.landingException))
}

async function land(): Promise<void> {
  const { application, page, redirectPath, server, user } = session
  application.title = page.userConnections ? descriptionOf(signIn.record) || application.conApplNm : text.options
  const kept = takeKeptPage()
  const landing = landingFor(signIn.landing, canOpen)
  if (kept) kept.enter()
  else if (landing !== 'home') await openScreen(landing, {})
  else {
    session.redirectPath = ''
    await openScreen('home', redirectPath.length > 4 ? { redirect: redirectPath } : {})
  }
  ZynPushChannel.open(session.hostedMode ? location.host : server.hostUrl, user.userID)
}
