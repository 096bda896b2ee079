import { addScreens, type ScreenList } from '../client/core/screens.ts'

const login = () => import('../client/session/MZLogin.ts')
// Every start leads there: it loads while the phone gets ready. Whoever opens it hears of a failure.
login().catch(() => {})

/** For screens that show what can be done with records: what other rooms add to it comes with them. */
const withOptions =
  <Screen>(load: () => Promise<Screen>) =>
  async (): Promise<Screen> => {
    const [screen] = await Promise.all([load(), import('./recordOptions.ts')])
    return screen
  }

/** Which file has which screen. Nothing else is loaded before it is opened. */
export const contents: ScreenList = {
  login,
  connections: () => import('../client/session/connections/ZynApplicationsPanel.ts'),
  oneTimeCode: () => import('../client/session/credentials/openOneTimeCode.ts'),
  userInfo: () => import('../client/session/menus/ZynUserInfo.ts'),
  menu: () => import('../client/session/menus/ZynSlideMenuPanel.ts'),
  home: () => import('../client/feeds/menus/ZynOptionsPanel.ts'),
  favourites: () => import('../client/feeds/menus/FavouritePanel.ts'),
  explorer: () => import('../client/feeds/menus/ZynExplorerPanel.ts'),
  object: () => import('../client/objects/record/MZynEditor.ts'),
  feed: withOptions(() => import('../client/feeds/list/ZynLinkContainer.ts')),
  editor: withOptions(() => import('../client/editor/ZynEditorContainer.ts')),
  offlineList: () => import('../client/offline/list/OfflineListPage.ts'),
  component: () => import('../client/core/hosted/ZynHostComponent.ts'),
  linkFrame: () => import('../client/objects/actions/ZynLinkFramePage.ts'),
}
addScreens(contents)
