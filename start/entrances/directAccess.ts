import { ZynAlert } from '../../client/core/frame/popups/ZynAlert.ts'
import { selectTheme } from '../../client/core/frame/styles.ts'
import { endEntryForm } from '../../client/core/hosted/endEntryForm.ts'
import { deviceName } from '../../client/core/platform.ts'
import { ZynPushChannel } from '../../client/core/push/ZynPushChannel.ts'
import { ask } from '../../client/core/requests/ask.ts'
import { heldRequests } from '../../client/core/requests/heldRequests.ts'
import { hasSession, joinSession, signInAs } from '../../client/core/requests/sessionMark.ts'
import { canOpen, type MenuEntry, makeScreen, openScreen, type Screens } from '../../client/core/screens.ts'
import { session } from '../../client/core/session.ts'
import { ZynStorage } from '../../client/core/storage/ZynStorage.ts'
import { forgetObjDetails } from '../../client/objects/details/objectDetails.ts'
import { resumeSession } from '../../wire/signIn/login.ts'
import { text } from '../texts.ts'

const always = [
  ...(['user', 'password', 'objectName', 'objectType', 'objectTitle', 'hostUrl', 'appTheme', 'reauthenticate'] as const),
  ...(['social', 'socialGroup', 'conApplNm', 'geo_position_option'] as const),
]
const ofComponent = ['appDateFormat', 'dispDateFormat', 'pkValues', 'objAction'] as const
const formats = ['appDateFormat', 'dispDateFormat', 'appDateTimeFormat'] as const

type Given = Record<(typeof always)[number], string> & Partial<Record<(typeof ofComponent)[number] | (typeof formats)[number], string>>

const isTrue = (text: string): boolean => text.toLowerCase() === 'true'

/** What the page says in its hidden elements; "component" brings some more that must be there then. */
function readPage(page: Document): { given: Given; component: string } {
  const find = (id: string): string => page.getElementById(id)?.textContent ?? ''
  const component = find('component')
  const needed = [...always, ...(component ? ofComponent : [])]
  const missing = needed.find((id) => !page.getElementById(id))
  if (missing) throw new Error(`The start page has no element "${missing}".`)
  const given = Object.fromEntries([...needed, ...formats].map((id) => [id, find(id)])) as Given
  given.hostUrl = given.hostUrl.trim().replace(/\/+$/, '')
  // Nothing else on the page needs to read it.
  page.getElementById('password')?.remove()
  page.getElementById('content')?.replaceChildren()
  return { given, component }
}

/** A page of the server shows one thing of the client at once, without the login screen: it names the user and what he is to see. */
export async function openDirectly(): Promise<void> {
  const { given, component } = readPage(document)
  await takeSession(given)
  const isCompact = component.toUpperCase() === 'CE'
  // Neither scripts nor what waits on the device ask the server in the name of a user whom it has refused.
  if (!isCompact && isTrue(given.reauthenticate) && !(await isAccepted(given))) return heldRequests.hold()
  joinSession([given.user], session.server.hostUrl)
  // Before any page is made, for pages listen from that moment on.
  ZynPushChannel.open(given.hostUrl || location.host, given.user)
  if (isCompact) return drawCompactEditor(given)
  await (isTrue(given.social) ? openSocialPage(given) : openObjectPage(given))
}

async function takeSession(given: Given): Promise<void> {
  const { user, hostUrl, objectName, conApplNm, geo_position_option: position, appTheme } = given
  selectTheme(appTheme, deviceName())
  const { appDateFormat = '', appDateTimeFormat = '', dispDateFormat = '' } = given
  Object.assign(session.server, { hostUrl, applDateTime: appDateFormat, applDateTimeFormat: appDateTimeFormat, dispDate: dispDateFormat })
  session.user.userID = user
  session.application.conApplNm = conApplNm
  session.position.GEO_POS_OPTION = position
  // Before anything else is read, for what is kept on the device lies under the user's name.
  await ZynStorage.setItem('userName', user)
  await ZynStorage.setItem('conApplNm', conApplNm)
  await ZynStorage.setItem('hostUrl', hostUrl)
  await ZynStorage.setItem('GEO_POS_OPTION', position)
  await forgetObjDetails(objectName)
}

/** Has the server accept him anew; it answers where this page comes from. */
async function isAccepted({ user, password, conApplNm }: Given): Promise<boolean> {
  session.connectionMode = 'ONLINE'
  const send = () => ask(resumeSession, { user, password, application: conApplNm }, { server: '', sender: 'anybody' })
  const { hostUrl } = session.server
  // Only a sign-in of another user changes whose session it is.
  const answer = await (hasSession(user, hostUrl) ? send() : signInAs(user, hostUrl, send, (isHe) => (isHe ? user : undefined)))
  if (answer.kind === 'reply' && answer.reply) return true
  await ZynAlert.showAlert('message' in answer ? answer.message : text.userRefused)
  return false
}

/** Its id is its own at every start. */
const entryOf = ({ objectName: name, objectTitle: title, objectType: type }: Given): MenuEntry => ({
  name,
  title,
  type,
  id: `ID001~${Math.ceil(Math.random() * 1_000_000_000)}`,
})

/** One record and nothing else; when it is done, the page around it goes on. */
async function drawCompactEditor(given: Given): Promise<void> {
  const { pkValues: keys, objAction = '', appDateFormat = '' } = given
  session.connectionMode = 'ONLINE'
  session.hostedMode = true
  session.entryFormComponent = true
  session.server.applDateTimeFormat ||= appDateFormat
  const mode = ({ A: 'A', E: 'E' } as const)[objAction.toUpperCase()] ?? 'V'
  const page = await makeScreen('editor', { object: entryOf(given), mode, keys })
  if (page) page.enter()
  else endEntryForm()
}

async function openObjectPage(given: Given): Promise<void> {
  session.server.dispDate ||= 'dd-MMM-yyyy'
  const object = entryOf(given)
  // What has no list of records opens as from the menu: calendars and maps, surveys, reports, components, and the phone's lists.
  await openScreen(/^[ACGIMNRS]$/i.test(object.type.trim()) ? 'object' : 'feed', { object })
}

async function openSocialPage({ socialGroup: group }: Given): Promise<void> {
  if (canOpen('social')) await openScreen('social', { group, isAlone: true } satisfies Screens['social'])
  else await ZynAlert.showAlert(text.noGroups)
}
