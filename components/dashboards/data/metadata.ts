import { keyValueStore } from '../../../kit/stores/keyValueStore.ts'
import { type DashboardMetadata, dashboardMetadata, readDashboardMetadata } from '../../../wire/figures/hosted/dashboards.ts'
import { askServer, type HostAnswer } from '../../host/askServer.ts'
import { ownName } from '../../host/clientSession.ts'

/** Pages look for it there. */
const keyOf = (name: string): string => name + ownName()

function readKept(name: string): DashboardMetadata | undefined {
  try {
    return readDashboardMetadata(keyValueStore.get(keyOf(name)) ?? '')
  } catch {
    return undefined
  }
}

/** What a dashboard shows. The copy on the device serves until its user asks for newer figures, and whenever there is no network. */
export async function getDashboardMetadata(name: string, isRefresh = false, until?: AbortSignal): Promise<HostAnswer<DashboardMetadata>> {
  const kept = readKept(name)
  if (kept && !isRefresh) return { kind: 'reply', reply: kept }
  const answer = await askServer(dashboardMetadata, { name }, until)
  if (answer.kind === 'reply') keyValueStore.set(keyOf(name), JSON.stringify(answer.reply))
  return answer.kind === 'failed' && kept ? { kind: 'reply', reply: kept } : answer
}
