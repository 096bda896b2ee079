import { checkNull } from '../../kit/texts/checkNull.ts'
import { textOf, writeData, writeXml } from '../../kit/texts/xml.ts'
import type { Exchange } from '../exchange.ts'
import { emptyList, readListXml, writeListXml } from '../xmlReply.ts'

/** What stands on a page of the dashboard. */
export interface DashBoardComp {
  id: string
  /** `ClientComponentType` for a report that the client draws itself. */
  type: string
  /** The name of the report or dashboard. */
  resource: string
  /** Of a page of the server, or of another one; for a report the values with which it opens. */
  uri: string
}

/** One page of the user's dashboard. */
export interface DashBoardPage {
  id: string
  /** "HOST" for a dashboard of the component host, "REPORT" for one report; any other page holds its components. */
  type: string
  title: string
  components: DashBoardComp[]
}

export const ClientComponentType = 'CLIENT'

const componentNames = { id: 'COMP_ID', type: 'COMP_TYPE', resource: 'DBR_RESOURCE', uri: 'URI' } as const satisfies Record<
  keyof DashBoardComp,
  string
>

const childOf = (page: Element, name: string): Element | undefined => [...page.children].find(({ nodeName }) => nodeName === name)
const textIn = (of: Element | undefined): string => checkNull(of?.textContent).trim()

const readComponent = (element: Element): DashBoardComp => {
  const value = (field: keyof DashBoardComp): string => checkNull(textOf(element, componentNames[field])).trim()
  return { id: value('id'), type: value('type'), resource: value('resource'), uri: value('uri') }
}

const readPage = (page: Element): DashBoardPage => ({
  id: textIn(childOf(page, 'PAGE_ID')),
  type: textIn(childOf(page, 'COMP_TYPE')).toUpperCase(),
  title: textIn(childOf(page, 'TITLE')) || 'No Page title',
  components: [...(childOf(page, 'DASHBOARD_COMPS')?.children ?? [])].map(readComponent),
})

/** The user's dashboard, page by page. */
export const dashboardPages: Exchange<{ key: string }, DashBoardPage[]> = {
  needs: 'proof',
  method: 'GET',
  path: '/vetra/StaticDashboardServlet',
  parameters: ({ key }) => ({ LOCAL_STORAGE_KEY: key }),
  read: (text) => readListXml(text, 'DASHBOARD_PAGE').map(readPage),
  nothing: emptyList,
}

export const writeDashboardPages = (pages: readonly DashBoardPage[]): string =>
  writeListXml(
    pages.map(({ id, type, title, components }) => {
      const written = components.map((one) =>
        writeXml('COMPONENT', Object.fromEntries(Object.entries(componentNames).map(([field, name]) => [name, one[field as 'id']]))),
      )
      const about = Object.entries({ PAGE_ID: id, COMP_TYPE: type, TITLE: title }).map(([name, value]) => writeXml(name, writeData(value)))
      return writeXml('DASHBOARD_PAGE', about.join('') + writeXml('DASHBOARD_COMPS', written.join('')))
    }),
  )

/** What page scripts are told, to open the page on which a dashboard stands. */
interface DashboardListEntry {
  pageId: string
  dbrResource: string
  pageIndex: string
}

export const dashboardList = (pages: readonly DashBoardPage[]): DashboardListEntry[] =>
  pages.flatMap(({ id, components }, index) =>
    components.map(({ resource }) => ({ pageId: id, dbrResource: resource, pageIndex: String(index + 1) })),
  )
