import { busy } from '../../../kit/popups/busy.ts'
import { queryText } from '../../../kit/requests/queryText.ts'
import { keyValueStore } from '../../../kit/stores/keyValueStore.ts'
import { checkNull } from '../../../kit/texts/checkNull.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { hasComponent, hostLoaded, isHostThere } from '../../core/hosted/componentHost.ts'
import { withQuery } from '../../core/requests/address.ts'
import { type MenuEntry, makeScreen, type Screens } from '../../core/screens.ts'
import { onPhone, session } from '../../core/session.ts'
import { text as frame } from '../../core/texts.ts'
import { isOfflineObject } from '../details/offlineObjects.ts'
import { text } from '../texts.ts'

/** Some components have none. */
const withoutPage = new Set(['A'])

/** Surveys for a purpose of their own; all others are answered. */
const surveyScreens: Record<string, 'assessment' | 'agreed'> = { emp_survey_summary: 'assessment', survey_tracking: 'agreed' }

/** Which page serves an object: its type decides. Nothing: this client has none, and the user knows. */
export async function open(
  from: WallToWallPanel | undefined,
  { object, wizard, search }: Screens['object'],
): Promise<WallToWallPanel | undefined> {
  keepType(object)
  const type = object.type.toUpperCase()
  if (type === 'T') return busy(text.loadingHomePage, () => makeScreen('feed', { object, search }, from))
  if (/^[WZPR]$/.test(type)) return busy(frame.loading, () => makeScreen('editor', { object, mode: 'A', wizard }, from))
  if (type === 'N') return makeScreen('notifications', { object }, from)
  if (/^[CM]$/.test(type)) return busy(frame.loading, () => makeScreen('calendar', { object }, from))
  if (type === 'G') return makeScreen('dataModels', { object }, from)
  if (type === 'S') return makeScreen(surveyScreens[object.name] ?? 'surveys', { object }, from)
  if (type === 'A' && (await hasPage(object.name))) return makeScreen('component', { object }, from)
  if (type === 'I') return makeScreen('linkFrame', { title: object.title, address: pageAddress(object.name) }, from)
  if (type === 'A' && !isHostThere()) await ZynAlert.showAlert(frame.needsNetwork)
  else await ZynAlert.showAlert(withoutPage.has(type) ? text.notYet.replace('{title}', object.title || object.name) : text.unknownType)
  return undefined
}

async function hasPage(component: string): Promise<boolean> {
  await busy(text.loadingHomePage, hostLoaded)
  return hasComponent(component)
}

/** What is entered without a network is opened again by the name of its object alone. */
function keepType({ name, type }: MenuEntry): void {
  const key = `${name}_OFFLINE-OBJTYPE`
  if (onPhone() && isOfflineObject(name) && !checkNull(keyValueStore.get(key)).trim()) keyValueStore.set(key, type)
}

/** Such an object is named by the address of its page. */
const pageAddress = (name: string): string => withQuery(name, queryText({ USER_ID: session.user.userID }))
