import { type DashboardMetadata, dashboardMetadata, readDashboardMetadata } from '../../../wire/figures/hosted/dashboards.ts'
import { askServer, type HostAnswer } from '../../host/askServer.ts'
import { type OwnStore, placeStore } from '../../host/ownStore.ts'

function readKept(store: OwnStore, name: string): DashboardMetadata | undefined {
  try {
    return readDashboardMetadata(store.getText(name))
  } catch {
    return undefined
  }
}

/** What a dashboard shows. The copy on the device serves until its user asks for newer figures, and whenever there is no network. */
export async function getDashboardMetadata(name: string, isRefresh = false, until?: AbortSignal): Promise<HostAnswer<DashboardMetadata>> {
  const store = placeStore()
  const kept = readKept(store, name)
  if (kept && !isRefresh) return { kind: 'reply', reply: kept }
  const answer = await askServer(dashboardMetadata, { name }, until)
  if (answer.kind === 'reply') store.setText(name, JSON.stringify(answer.reply))
  return answer.kind === 'failed' && kept ? { kind: 'reply', reply: kept } : answer
}
