import { watchNetwork } from '../bridges/phone/network.ts'
import { contentsKey, usageKey } from '../client/collab/detailing/storageKeys.ts'
import { hear } from '../client/core/news.ts'
import { answerRecords } from '../client/core/requests/records.ts'
import { onPhone, session } from '../client/core/session.ts'
import { canSpare } from '../client/core/storage/makeRoom.ts'
import { ZynStorage } from '../client/core/storage/ZynStorage.ts'
import { isDailyReport } from '../client/offline/entry/isDailyReport.ts'
import { setAutoSyncStarted } from '../client/offline/sending/setAutoSyncStarted.ts'
import { signIn } from '../client/session/signIn.ts'
import { logged } from '../kit/log.ts'

/** Loaded with the first transaction, not with the sign-in. Where it can't be loaded the request goes on to the server. */
answerRecords(async (step) => {
  const phone = await logged('answerStep', 'load', () => import('../client/offline/entry/answerStep.ts'))
  return phone?.answerStep(step)
})

canSpare(async () => (await import('../client/device/files/spareCopies.ts')).spareCopies())

/** The server says anew what this phone may keep, and which objects work without a network. */
async function renewDataModels(): Promise<void> {
  if (signIn.offline) return
  const { ZynDMHandler } = await import('../client/device/dataModels/ZynDMHandler.ts')
  await ZynDMHandler.getDataModelLog()
  await ZynDMHandler.updateInvalidDatamodels()
}

async function noteAnnouncement(notification: string): Promise<void> {
  const { storeDataModelListForRefresh } = await import('../client/device/dataModels/refreshList.ts')
  await storeDataModelListForRefresh(notification)
}

const dropCommonCopies = async (): Promise<void> => (await import('../client/device/files/documentCopies.ts')).dropCommonCopies()
const forgetStore = async (owner: string): Promise<void> => (await import('../bridges/pages/webdb/forgetStore.ts')).forgetStore(owner)

const always = new AbortController().signal
for (const news of ['signed in', 'signed in late'] as const)
  hear(news, () => void logged('ZynDMHandler', 'getDataModelLog', renewDataModels), always)
hear(
  'data models changed',
  (news) => void logged('ZynDMHandler', 'storeDataModelListForRefresh', () => noteAnnouncement(news.notification)),
  always,
)

hear('signed in', async () => logged('documentCopies', 'dropCommonCopies', dropCommonCopies), always)
hear('user removed', ({ owner }) => void logged('webdb', 'forgetStore', () => forgetStore(owner)), always)

/** Most daily reports are stored before anybody looks at the figures of the day. */
const dailyReports = () => import('../client/reports/workSummary/dailyReports.ts')
hear(
  'daily report stored',
  ({ letter, details, id }) =>
    void logged('workSummary', 'noteDailyReport', async () => (await dailyReports()).noteDailyReport(letter, details, id)),
  always,
)
const noteTaken = ({ object }: { object: string }): void => {
  if (isDailyReport(object)) void logged('workSummary', 'noteTaken', async () => (await dailyReports()).noteTaken())
}
for (const news of ['transaction finished', 'records changed'] as const) hear(news, noteTaken, always)
hear(
  'offline list changed',
  () => {
    if (session.user.userID) void logged('workSummary', 'noteSentReports', async () => (await dailyReports()).noteSentReports())
  },
  always,
)

/** Many work from their favourites alone. Underground they need the other menu, too. */
async function fetchMenus(): Promise<void> {
  if (session.connectionMode !== 'AUTO') return
  const [{ ZynExpFeedGen }, { ZynMobFvrtGridGen }] = await Promise.all([
    import('../client/feeds/menus/ZynExpFeedGen.ts'),
    import('../client/feeds/menus/ZynMobFvrtGridGen.ts'),
  ])
  const manner = { unattended: true }
  await Promise.all([ZynExpFeedGen.getTree(manner), ZynMobFvrtGridGen.getFavourites(manner)])
}
hear('signed in', () => void logged('ZynExpFeedGen', 'getTree', fetchMenus), always)

/** Of what is shown to customers: its user is told of new contents, and the server of those that were shown without a network. */
const offerContents = async (): Promise<void> => {
  if (!onPhone() || !(await ZynStorage.getItem(contentsKey))) return
  const { requestContentsList } = await import('../client/collab/detailing/ContentsDownloader.ts')
  await requestContentsList()
}
const tellShown = (): void =>
  void logged('MediaPlayer', 'sendUsage', async () => {
    if (!session.user.userID || !ZynStorage.getUserItem(usageKey)) return
    const { sendUsage } = await import('../client/collab/detailing/tellUsage.ts')
    await sendUsage()
  })
hear('signed in', () => void logged('ContentsDownloader', 'requestContentsList', offerContents), always)
hear('signed in', tellShown, always)
watchNetwork(tellShown, always)

/** What a run of before may have left behind when the page ended. */
setAutoSyncStarted(false)
const sendWaiting = (): Promise<void> | undefined =>
  logged('ZynSync', 'autoSync', async () => {
    if (!session.user.userID) return
    const [{ autoSync }] = await Promise.all([import('../client/offline/sending/autoSync.ts'), import('./replays.ts')])
    await autoSync()
  })
const settleForgotten = async (): Promise<void> =>
  (await import('../client/collab/documents/mainEdition/keepDocument.ts')).settleForgotten()
hear('signed in', async () => logged('ZynSync', 'settleForgotten', settleForgotten)?.then(sendWaiting), always)
hear('network changed', () => void sendWaiting(), always)
watchNetwork(() => void sendWaiting(), always)
