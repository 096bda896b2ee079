import { beginWait } from '../../../kit/popups/busy.ts'
import { type ServletReply, type ServletRequest, send } from '../../../kit/requests/transport.ts'
import { text } from '../texts.ts'

/** A network may be gone although the phone still shows it. Whoever has waited this long would rather end the client, and lose his entry. */
const patience = 15_000

/** Sends a request for which the user waits. After a while he may go on without its reply. */
export async function sendPatiently(request: ServletRequest, says: string, until?: AbortSignal): Promise<ServletReply> {
  const goOn = new AbortController()
  const stop = (): void => goOn.abort()
  until?.addEventListener('abort', stop)
  const button = Object.assign(document.createElement('button'), { className: 'button', textContent: text.stopWaiting })
  button.addEventListener('click', stop)
  const waits = [beginWait(says)]
  const offer = setTimeout(() => waits.push(beginWait(says, button)), patience)
  try {
    return await send(request, goOn.signal)
  } finally {
    clearTimeout(offer)
    until?.removeEventListener('abort', stop)
    for (const wait of waits) wait.end()
  }
}
