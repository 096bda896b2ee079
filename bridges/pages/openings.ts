import { currentPage } from '../../client/core/frame/pages.ts'
import { ZynAlert } from '../../client/core/frame/popups/ZynAlert.ts'
import { hostLoaded } from '../../client/core/hosted/componentHost.ts'
import type { ComponentData } from '../../client/core/hosted/HostComponentLoader.ts'
import { showComponent } from '../../client/core/hosted/showComponent.ts'
import { openScreen } from '../../client/core/screens.ts'
import { session } from '../../client/core/session.ts'
import { text } from '../../client/objects/texts.ts'
import { onPage } from '../../kit/window.ts'
import { readOfUser } from './tiles.ts'
import { page } from './window.ts'

/** The pages that the server sends have style sheets of their own. */
const stylesOf = (isBrowser: boolean) =>
  isBrowser
    ? { popup: 'hostPopupContainer', target: 'hostPopupContent', close: 'hostPopupclose' }
    : {
        popup: 'hostMobPopupContainer',
        target: 'hostMobPopupContent',
        close: 'hostMobPopupclose',
        aroundClose: 'hostMobPopupCloseCont',
      }

/** A host that a page has brought needn't say what it has. */
const hasNone = (host: typeof page.HostPlugin | typeof page.HostDashboard, name: string): boolean => !host || host.has?.(name) === false

/** Over the page that is open, and gone with it. What the component host doesn't have would be an empty window. */
async function createPopup(data: ComponentData, compType?: string): Promise<void> {
  const until = currentPage()?.left ?? new AbortController().signal
  const { componentName: name } = data
  await hostLoaded()
  if (until.aborted) return
  const isDashboard = compType === 'dashboard'
  if (isDashboard ? hasNone(page.HostDashboard, 'dashboard') : hasNone(page.HostPlugin, name))
    return ZynAlert.showAlert(text.notYet.replace('{title}', () => name))
  showComponent({ title: name, data, isDashboard, styles: stylesOf(location.pathname.includes('ZynBROWSER')), until })
}

/** A dashboard that is one of the user's pages opens there. */
function openComponentHost(name: string, type: string, exploreData?: unknown): void {
  const pages = type === 'dashboard' ? readOfUser<{ dbrResource: string; pageIndex: number }[]>('dashboard_list') : undefined
  const found = pages?.find(({ dbrResource }) => dbrResource === name)
  if (found) {
    onPage<(index: number) => void>('redirectDashboard')?.(found.pageIndex)
    return
  }
  const component = { targetId: `host-popup-${name}`, componentName: name }
  const more = type === 'explore' && exploreData ? { data: exploreData } : { userID: session.user.userID, showHeader: true }
  void createPopup({ ...component, ...more }, type)
}

/** What components and their pages open over the client. */
export const openings = {
  createPopup,
  openComponentHost,
  openSurveyClient: (): void =>
    onPage<(id: string, name: string, type: string, title: string) => void>('openTransactionClient')?.('', 'emp_survey', 'S', 'Survey'),
  /** Inside the client, for what is being entered there would be lost with its page. */
  openSurveyLINK: (): Promise<void> =>
    openScreen('linkFrame', { title: 'Survey', address: '/vetra/webwxp/jsp/PresentationSurvey.jsp' }, currentPage()),
}
