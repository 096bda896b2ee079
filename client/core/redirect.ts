import { currentPage } from './frame/pages.ts'
import type { WallToWallPanel } from './frame/WallToWallPanel.ts'
import { openScreen } from './screens.ts'
import { session } from './session.ts'

/** Leads to the assistant, and needs nothing behind it. */
const toAssistant = 'ASK.'

/** Whether the path of a notification leads anywhere: all others name a section, and what is to be shown there. */
export const isRedirect = (path: string): boolean => path.length > 4 || path === toAssistant

/** Opens what a notification has named, once. The assistant comes over the page that is open. */
export async function followRedirect(from?: WallToWallPanel): Promise<void> {
  const { redirectPath: path, redirectTopic: topic } = session
  Object.assign(session, { redirectPath: '', redirectTopic: undefined })
  if (!path.startsWith(toAssistant)) return openScreen('home', isRedirect(path) ? { redirect: path } : {}, from)
  if (!from) await openScreen('home', {})
  await openScreen('assistant', topic ?? {}, from ?? currentPage())
}
