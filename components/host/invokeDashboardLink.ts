/*
 * Opens what a dashboard link leads to by handing a written request to a function of the page. If
 * that function is missing, or if writing or opening throws, the error is logged with the link's
 * title and the user gets a message; nothing is thrown to the caller.
 */
import { errorText } from '../../kit/log.ts'
import { onPage } from '../../kit/window.ts'
import { type DashboardLinkRequest, writeDashboardLink } from '../../wire/figures/hosted/dashboardLink.ts'
import type { DashboardLinkInfo } from '../../wire/figures/hosted/dashboards.ts'
import { tellUser } from './messages.ts'

const titleOf = ({ LinkTitle }: DashboardLinkInfo): string => String(LinkTitle ?? '').trim()

export const leadsNowhere = (link: DashboardLinkInfo): Promise<void> => tellUser(`“${titleOf(link) || 'This'}” can’t be opened here.`)

/** The main client opens the record, or whatever the link leads to. */
export function invokeDashboardLink(link: DashboardLinkInfo, row: Readonly<Record<string, unknown>> | undefined, objName: string): void {
  const open = onPage<(request: DashboardLinkRequest) => void>('invokeDashboardLink')
  try {
    if (!open) throw new Error('This page has no client.')
    open(writeDashboardLink(link, row, objName))
  } catch (error) {
    console.error(`Link "${titleOf(link)}": ${errorText(error)}`)
    void leadsNowhere(link)
  }
}
