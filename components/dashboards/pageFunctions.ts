import { awayFromToday } from '../../kit/texts/dateWords.ts'
import type { DashboardDatasource } from '../../wire/figures/hosted/dashboards.ts'

/** What pages call before they show a dashboard, and the words by which filters name dates. */
export const dashboardFunctions = {
  LAST: (count: number, unit?: string): Date => awayFromToday(-1, count, unit),
  NEXT: (count: number, unit?: string): Date => awayFromToday(1, count, unit),
  preloadDashboardMetadata: async (name: string): Promise<void> => (await import('./data/preload.ts')).preloadDashboardMetadata(name),
  /** `done` is called in any case: the page waits for it. */
  preloadDashboardData: async (datasource: DashboardDatasource, done?: () => void): Promise<void> =>
    (await import('./data/preload.ts')).preloadDashboardData(datasource, done),
}
