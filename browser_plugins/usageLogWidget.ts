import type { Edition } from '../client/collab/documents/Edition.ts'
import { drawUsageLog } from '../client/collab/documents/usage/drawUsageLog.ts'
import { usageLog } from '../wire/documents/usage.ts'

type Done = (error: unknown, element?: HTMLElement) => void

/** Hands out an element that shows who has looked at these documents; the error when that can't be known. */
export async function getDocUsageLogDetailsWidget(edition: Edition, docIds: unknown, hostUrl = '', callback?: Done): Promise<void> {
  const tell: Done = (...said) => typeof callback === 'function' && callback(...said)
  // The server wants one id more, which no document has.
  const ids = [...(Array.isArray(docIds) ? docIds.map(String) : ['X']), 'X']
  const answer = await edition.ask(usageLog, { ids }, { server: hostUrl, busy: false })
  if (answer.kind !== 'reply') return tell(new Error('message' in answer ? answer.message : answer.kind))
  const element = Object.assign(document.createElement('div'), { className: 'pluginForm' })
  element.append(drawUsageLog(edition, answer.reply))
  tell(null, element)
}
