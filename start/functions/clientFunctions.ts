import { openView } from '../../bridges/phone/exitApp.ts'
import { tell } from '../../client/core/news.ts'
import { change } from '../../client/core/requests/change.ts'
import { heldRequests } from '../../client/core/requests/heldRequests.ts'
import { enterServer } from '../../client/core/requests/serverSession.ts'
import { sessionLost } from '../../client/core/requests/sessionCheck.ts'
import { session } from '../../client/core/session.ts'
import { ownName, presentPlace } from '../../client/core/storage/userServers.ts'
import { ZynStorageIndexedDB } from '../../client/core/storage/ZynStorageIndexedDB.ts'
import { changeOwnPicture } from '../../client/device/files/userImage.ts'
import { signIn } from '../../client/session/signIn.ts'
import { debug, errorText, logged } from '../../kit/log.ts'
import { ofUser } from '../../kit/ofUser.ts'
import { nameOfPlace } from '../../kit/stores/noted.ts'
import { offer } from '../../kit/window.ts'
import { type DashboardLinkRequest, readDashboardLink } from '../../wire/figures/hosted/dashboardLink.ts'
import { storeAnnotations } from '../../wire/records/annotations.ts'
import { page } from '../window.ts'

/** Values for the first form of the wizard that is opened next. */
let wizard = ''

export function setWizardParamMapClient(values: string): void {
  wizard = values
}

export function openTransactionClient(id: string, name: string, type: string, title: string): void {
  const values = wizard
  wizard = ''
  void opening(({ openTransaction }) => openTransaction(id, name, type, title, values))
}

/** Pages that open others load what that takes when they do. Nothing covers the login. False: nothing has opened. */
const opening = async (work: (objects: typeof import('./openObjects.ts')) => Promise<unknown>): Promise<boolean> =>
  !heldRequests.areHeld && (await logged('ZynRIA', 'openTransaction', async () => work(await import('./openObjects.ts')))) === true

/** What is wrong with a request, the dashboard that sends it learns at once. */
function invokeDashboardLink(request: DashboardLinkRequest): void {
  const link = readDashboardLink(request)
  if (heldRequests.areHeld) return
  void logged('ZynHostMobReport', 'invokeDashboardLink', async () => {
    const { followDashboardLink } = await import('../../client/reports/boards/followDashboardLink.ts')
    await followDashboardLink(link)
  })
}

/** Notifications that the user has tapped. */
export const redirecting = (work: (redirects: typeof import('../entrances/redirects.ts')) => Promise<void>): void =>
  void logged('ZynRIA', 'redirect', async () => work(await import('../entrances/redirects.ts')))

/** Drawings on a document, from its viewer: {"DOC_ID": "…", "ANNOTATION_DATA": …}. */
async function saveAnnotationDataJsonObjectString(json: string): Promise<void> {
  const given: unknown = JSON.parse(json)
  if (typeof given !== 'object' || given === null || !('ANNOTATION_DATA' in given)) {
    debug('[saveAnnotationDataJsonObjectString] No Annotation json object Found. ')
    return
  }
  const { ANNOTATION_DATA, DOC_ID } = given as Record<string, unknown>
  const document = typeof DOC_ID === 'string' ? DOC_ID : ''
  await change(storeAnnotations, { document, annotations: JSON.stringify(ANNOTATION_DATA) }, { busy: false, unsure: 'harmless' })
}

/** The page on which a user's answers lie. The object around them may hold more, which stays. */
const pageOfUser = ofUser(
  () => page,
  ({ idb }) => {
    if (idb) idb.Val = undefined
  },
)

/** Answers later, in `idb.Val`; what isn't there leaves the last answer, but none that was for another user. */
async function getValueFrmIndexDB(key: string): Promise<void> {
  try {
    const value = await ZynStorageIndexedDB.getIndexedDBStoreItem(key)
    if (!value) return
    const page = pageOfUser()
    page.idb ??= {}
    page.idb.Val = value
  } catch (error) {
    console.error(`exception in getValueFrmIndexDB method=[${errorText(error)}]`)
  }
}

/** The back button: whether the app closes is for the native side to say. */
async function checkIfAuthenticated(): Promise<void> {
  const user = session.user.userID
  try {
    const result = await openView(user !== '', user || signIn.userId, session.server.hostUrl || signIn.serverUrl)
    debug(`In exportNativeisAuthenticateMethod result ${result}`)
  } catch (error) {
    debug(`In exportNativeisAuthenticateMethod error::[ ${errorText(error)} ]`)
  }
}

/** A user has a new picture: whatever shows the file of the old one, and of nobody whose name only contains his, gets it. */
function changeProfilePicOfPosts(path: string, userId: string): string {
  const names = [userId, encodeURI(userId), encodeURIComponent(userId)]
  for (const image of document.images) {
    const file = image.src.replace(/[?#].*/, '').replace(/.*\//, '')
    if (names.includes(file.slice(0, file.lastIndexOf('.')))) image.src = path
  }
  // Phones show copies, whose addresses name nobody.
  if (userId === session.user.userID) changeOwnPicture(path)
  return ''
}

/** What page scripts, components and the native side ask of the client. */
export function offerClientFunctions(): void {
  offer({
    openTransactionClient,
    openTransactionsClient: (name: string) => opening(({ openClientTransaction }) => openClientTransaction(name)),
    redirectDashboard: (index: string) => void opening(({ redirectToDashboard }) => redirectToDashboard(index)),
  })
  offer(
    {
      changeProfilePicOfPosts,
      checkIfAuthenticated,
      getValueFrmIndexDB,
      // For whom a component asks the server, and whether it may.
      askedBy: async () => ({ standing: await enterServer({ unattended: true }), user: session.user.userID }),
      // Under which name components keep what belongs to the user: two servers may have one of the same code.
      ownName: () => ownName(session.user.userID),
      // The same for what depends on his application and site.
      ownPlace: () => nameOfPlace(presentPlace(session.user.userID)),
      componentSignedOut: (askedAt: number) => void sessionLost(askedAt),
      getLoginDetails: () => JSON.stringify({ USER: session.user.userID, PASSWORD: session.user.currPwd }),
      setAnnotationData: (json: string) =>
        logged('ZynRIA', 'saveAnnotationDataJsonObjectString', () => saveAnnotationDataJsonObjectString(json)),
      setWizardParamMapClient,
      invokeDashboardLink,
      redirectApplicationClient: (payload: string) => redirecting(({ pushNotificationRedirect }) => pushNotificationRedirect(payload)),
      resumeAppClient: () => redirecting(({ getAppResumeRedirect }) => getAppResumeRedirect()),
      networkConnected: () => tell('network changed', {}),
      refreshDatamodelViaNotification: (notification: string) => tell('data models changed', { notification }),
    },
    { scriptsOnly: true },
  )
}
