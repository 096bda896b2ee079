import { onPage } from '../../../kit/window.ts'
import { columnsOfKey } from '../../../wire/figures/hosted/dashboardLink.ts'
import type { DashboardLinkInfo } from '../../../wire/figures/hosted/dashboards.ts'
import { invokeDashboardLink, leadsNowhere } from '../../host/invokeDashboardLink.ts'
import { tellUser } from '../../host/messages.ts'
import { openOver } from '../../host/openOver.ts'
import { blank, textOf } from '../data/componentRows.ts'

export type FeedRow = Readonly<Record<string, unknown>>

/** From where a link is followed. */
interface LinkPlace {
  objName: string
  /** The row that the user has chosen last. */
  row?: FeedRow
  /** What the widget shows; nothing while it has none. */
  data?: unknown
  until: AbortSignal
}

type PageFunction = (given?: unknown) => unknown

/** What a link calls: a function of the widget that offers it, or one of the page by its name. */
const functionOf = (given: unknown): PageFunction | undefined =>
  typeof given === 'function' ? (given as PageFunction) : onPage<PageFunction>(textOf(given))

/** Without a row only links that need none lead anywhere. */
export async function performLinkAction(link: DashboardLinkInfo, { objName, row, data, until }: LinkPlace): Promise<void> {
  const type = textOf(link.LinkType)
  if (type === 'CL') {
    const run = functionOf(link.handler)
    return run ? void run() : leadsNowhere(link)
  }
  if (type === 'A') {
    if (data === undefined) return tellUser('No data')
    const columns = link.LinkForm === 'LINK' ? columnsOfKey(link) : []
    if (columns.length && !row) return tellUser('Please select a record.')
    const [fieldValue, sunType] = columns.map((column) => row![column])
    return invokeHostCompLink(link, { data, fieldValue, sunType }, until)
  }
  if (type === '4' || type === '7') return invokeDashboardLink(link, row, objName)
  if (!row) return tellUser('Please select a record.')
  const target = textOf(row.target_obj_name)
  invokeDashboardLink(target && target !== blank ? { ...link, TargetObject: target } : link, row, objName)
}

type Load = (name: string, data: string, hear?: unknown) => unknown

/** What an opened component is about: what the widget shows and, for the card of a record, its key. */
interface LoadedWith {
  data: unknown
  fieldValue?: unknown
  /** Where the card is that of a business partner, the letter of what he is. */
  sunType?: unknown
}

/** A component or another dashboard over the page; it ends when its user closes it. */
function invokeHostCompLink(link: DashboardLinkInfo, about: LoadedWith, until: AbortSignal): void {
  const name = textOf(link.TargetObject)
  const targetId = `${name}_popup`
  const isDashboard = link.LinkForm === 'DASHBOARD'
  const end = isDashboard ? 'detroyDashboard' : 'destroyComponent'
  openOver('window', {
    title: textOf(link.LinkTitle) || name,
    content: Object.assign(document.createElement('div'), { id: targetId, className: 'popup-overlay-containt' }),
    closeStyle: 'popup-overlay-close',
    closed: () => onPage<(name: string) => void>(end)?.(name),
    until,
  })
  const config = JSON.stringify({ componentName: name, targetId, cacheComp: false, ...about })
  if (isDashboard) onPage<Load>('loadHostDashboard')?.(name, config)
  else if (link.LinkForm === 'LINK') onPage<Load>('loadComponent')?.(name, config, functionOf(link.callBack))
}
