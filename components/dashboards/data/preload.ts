/*
 * Fetches what a dashboard needs before it opens, so that the device already has a copy. Without a
 * network nothing is requested.
 */
import type { DashboardDatasource } from '../../../wire/figures/hosted/dashboards.ts'
import { afterLoading } from '../../host/afterLoading.ts'
import { getDashboardData } from './figures.ts'
import { getDashboardMetadata } from './metadata.ts'
import { hasNetwork } from './network.ts'

export async function preloadDashboardMetadata(name: string): Promise<void> {
  if (await hasNetwork()) await getDashboardMetadata(name)
}

/** The figures with which a dashboard opens, before it does. */
export async function preloadDashboardData(datasource: DashboardDatasource, done?: () => void): Promise<void> {
  try {
    const isKnown = /^(servlet|datamodel)$/i.test(datasource.type)
    if (!isKnown || !(await hasNetwork())) return
    await afterLoading(getDashboardData(datasource, {}, { isDefault: true }))
  } finally {
    // Runs on every way out, early return and error included, so a page waiting for it goes on.
    done?.()
  }
}
