import { keyValueStore } from '../../kit/stores/keyValueStore.ts'
import { latestReplies } from '../../kit/stores/latestReplies.ts'
import { readObject } from '../../kit/texts/readObject.ts'
import { nameAtOwner } from '../core/storage/keyOwner.ts'

/** What dashboards of the component host have kept for a user: figures, how he has arranged his reports, and how far he is in his courses. */
const figures = /^(TodaysServlet|UserActSummary|RPTLAYOUT|COURSES|dashboard_list)_|_selected_layout_$/

/** What a dashboard shows lies under its name and its user's, with nothing between them. */
function isDashboard(key: string): boolean {
  const { view, USER_INFO } = readObject(keyValueStore.get(key) ?? '') ?? {}
  return Array.isArray(view) && USER_INFO !== undefined
}

/** What he has seen and answered in his courses stays until the server has it; his films are gone with the rest of the phone's files. */
function unsentOf(key: string): string | undefined {
  const { watched, answers } = readObject(keyValueStore.get(key) ?? '') ?? {}
  const isAny = Object.keys({ ...(watched as object), ...(answers as object) }).length > 0
  return isAny ? JSON.stringify({ watched, answers }) : undefined
}

export async function forgetFigures(owner: string): Promise<void> {
  for (const key of keyValueStore.keys()) {
    const name = nameAtOwner(key, owner)
    if (name === undefined || !(figures.test(name) || isDashboard(key))) continue
    const unsent = unsentOf(key)
    if (unsent) keyValueStore.set(key, unsent)
    else keyValueStore.remove(key)
  }
  await latestReplies.forget(owner)
}
