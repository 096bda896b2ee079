import { keyValueStore } from '../../kit/stores/keyValueStore.ts'
import { latestReplies } from '../../kit/stores/latestReplies.ts'
import { readObject } from '../../kit/texts/readObject.ts'

/** What dashboards of the component host have kept for a user: figures, how he has arranged his reports, and how far he is in his courses. */
const starts = ['TodaysServlet', 'UserActSummary', 'RPTLAYOUT_', 'COURSES_']

/** What a dashboard shows lies under its name and its user's, with nothing between them. */
function isDashboard(key: string): boolean {
  const { view, USER_INFO } = readObject(keyValueStore.get(key) ?? '') ?? {}
  return Array.isArray(view) && USER_INFO !== undefined
}

export async function forgetFigures(owner: string): Promise<void> {
  const isFigure = (key: string): boolean =>
    key.endsWith(`_selected_layout_${owner}`) || (key.endsWith(`_${owner}`) && starts.some((start) => key.startsWith(start)))
  const isHis = (key: string): boolean => key.endsWith(owner) && (isFigure(key) || isDashboard(key))
  for (const key of keyValueStore.keys().filter(isHis)) keyValueStore.remove(key)
  await latestReplies.forget(owner)
}
