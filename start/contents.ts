import { hear } from '../client/core/news.ts'
import { addScreens, type ScreenList } from '../client/core/screens.ts'
import * as login from '../client/session/MZLogin.ts'

const formats = () => import('./formats.ts')
// The functions of this file answer at once, so they must be there before a script of the page calls them.
hear('signed in', () => void formats().catch(() => {}), new AbortController().signal)

/** For screens that show records: what other rooms know of their fields, and add to what can be done with them, comes along. */
const withRecords =
  <Screen>(load: () => Promise<Screen>) =>
  async (): Promise<Screen> => {
    const [screen] = await Promise.all([load(), import('./recordOptions.ts'), formats()])
    return screen
  }

/** The list says what can't be sent: it must know all that can. */
const loadWaiting = async () => {
  const [screen] = await Promise.all([import('../client/offline/list/OfflineListPage.ts'), import('./replays.ts')])
  return screen
}

/** Most records are transactions, whose own part comes along: else a slow network would be waited for twice. */
const loadEditor = async () => {
  const [screen] = await Promise.all([import('../client/editor/ZynEditorContainer.ts'), import('../client/editor/ZynTransEditor.ts')])
  return screen
}

/** Which file has which screen. Every start leads to the login; nothing else is loaded before it is opened. */
export const contents: ScreenList = {
  login: async () => login,
  connections: () => import('../client/session/connections/ZynApplicationsPanel.ts'),
  oneTimeCode: () => import('../client/session/credentials/openOneTimeCode.ts'),
  userInfo: () => import('../client/session/menus/ZynUserInfo.ts'),
  assistant: () => import('../client/session/menus/openAssistant.ts'),
  menu: () => import('../client/session/menus/ZynSlideMenuPanel.ts'),
  home: () => import('../client/feeds/menus/ZynOptionsPanel.ts'),
  favourites: () => import('../client/feeds/menus/FavouritePanel.ts'),
  explorer: () => import('../client/feeds/menus/ZynExplorerPanel.ts'),
  object: () => import('../client/objects/record/MZynEditor.ts'),
  feed: withRecords(() => import('../client/feeds/list/ZynLinkContainer.ts')),
  linkedRecords: withRecords(() => import('../client/feeds/flow/ZynTransFlow.ts')),
  editor: withRecords(loadEditor),
  workflow: () => import('../client/editor/workflow/ZynWorkflowPanel.ts'),
  surveys: () => import('../client/reports/surveys/ZynSurvey.ts'),
  assessment: () => import('../client/reports/surveys/ZynSurveySummary.ts'),
  agreed: () => import('../client/reports/surveys/ZynSurveyTracking.ts'),
  social: withRecords(() => import('../client/collab/ZynSocialPanel.ts')),
  brands: () => import('../client/collab/detailing/DetailingBrandSearch.ts'),
  notifications: () => import('../client/collab/notifications/ZynNotification.ts'),
  offlineList: loadWaiting,
  dashboard: () => import('../client/reports/boards/MZynDASHBOARD.ts'),
  dataModels: () => import('../client/reports/phoneLists/ZynDataModelSyncPage.ts'),
  calendar: withRecords(() => import('../client/reports/calendar/MZynCalendar.ts')),
  component: () => import('../client/core/hosted/ZynHostComponent.ts'),
  linkFrame: () => import('../client/objects/actions/ZynLinkFramePage.ts'),
}
addScreens(contents)
