import { readObject } from '../../../kit/texts/readObject.ts'
import {
  type ExploreReportLayouts,
  reportLayouts,
  type SavedLayout,
  savedReport,
  saveReport,
} from '../../../wire/figures/hosted/exploreReports.ts'
import { askServer, changeAtServer, type HostAnswer, type HostChange } from '../../host/askServer.ts'
import { type OwnStore, ownStore } from '../../host/ownStore.ts'
import { type PivotReport, readReport } from './PivotReport.ts'

/** The arrangement in which the user has a report open. */
export interface SelectedLayout {
  layoutID: string
  layoutName: string
  layoutConfig: PivotReport
}

export const layoutId = ({ objName, prefName, userId }: SavedLayout): string => objName + prefName + userId

const listKey = (report: string): string => `RPTLAYOUT_${report}_`
const selectedKey = (report: string): string => `${report}_selected_layout_`

/** Whatever was saved with an arrangement, the rows of whoever has saved it aren't kept. */
const withoutRows = (layout: SavedLayout): SavedLayout => ({ ...layout, prefValue: readReport(layout.prefValue) })

/** As the server has them now; without it, as it had them last. */
export async function getAllLayoutByObject(report: string): Promise<HostAnswer<ExploreReportLayouts>> {
  const kept = readObject(ownStore().getText(listKey(report))) as ExploreReportLayouts | undefined
  const answer = await askLayouts(report)
  return answer.kind === 'failed' && kept ? { kind: 'reply', reply: kept } : answer
}

async function askLayouts(report: string): Promise<HostAnswer<ExploreReportLayouts>> {
  const store = ownStore()
  const answer = await askServer(reportLayouts, { report })
  if (answer.kind === 'failed') return answer
  const { MY_LAYOUT, OTHER_LAYOUT } = answer.reply.allLayoutPref
  const layouts = { ...answer.reply, allLayoutPref: { MY_LAYOUT: MY_LAYOUT.map(withoutRows), OTHER_LAYOUT: OTHER_LAYOUT.map(withoutRows) } }
  store.setText(listKey(report), JSON.stringify(layouts))
  return { kind: 'reply', reply: layouts }
}

/** One arrangement as it is now. Nothing where it can't be read. */
export async function getExploreReport(layout: SavedLayout): Promise<PivotReport | undefined> {
  const { userId: user, objName: report, prefName } = layout
  const answer = await askServer(savedReport, { user, report, layout: prefName })
  return readReport(answer.kind === 'reply' ? answer.reply : layout.prefValue)
}

/** What the user himself has at the server by this name: another device may have saved it a minute ago. */
export async function findOwnLayout(report: string, layout: string): Promise<HostAnswer<SavedLayout | undefined>> {
  const layouts = await askLayouts(report)
  if (layouts.kind === 'failed') return layouts
  return { kind: 'reply', reply: layouts.reply.allLayoutPref.MY_LAYOUT.find(({ prefName }) => prefName === layout) }
}

export const isArrangedAs = (layout: SavedLayout | undefined, config: PivotReport): boolean =>
  layout !== undefined && JSON.stringify(readReport(layout.prefValue)) === JSON.stringify(readReport(config))

const mayBeSaved = 'No answer came: the layout may have been saved all the same.'

/** What went wrong; nothing once the server has it. */
export async function saveExploreReport(
  report: string,
  layout: string,
  config: PivotReport,
): Promise<Exclude<HostChange<void>, { kind: 'reply' }> | undefined> {
  const answer = await changeAtServer(saveReport, { report, layout, config }, mayBeSaved)
  return answer.kind === 'reply' ? undefined : answer
}

export function selectedLayout(store: OwnStore, report: string): SelectedLayout | undefined {
  const kept = readObject(store.getText(selectedKey(report)))
  const layoutConfig = readReport(kept?.layoutConfig)
  return layoutConfig && { layoutID: String(kept?.layoutID), layoutName: String(kept?.layoutName), layoutConfig }
}

export const selectLayout = (store: OwnStore, report: string, layout: SelectedLayout): void =>
  store.setText(selectedKey(report), JSON.stringify(layout))
