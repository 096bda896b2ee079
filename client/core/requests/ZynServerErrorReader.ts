import type { ServletReply } from '../../../kit/requests/transport.ts'
import { readErrors } from '../../../wire/refusal.ts'
import { ZynAlert } from '../frame/popups/ZynAlert.ts'
import { text } from '../texts.ts'
import { refusalMessage } from './refusalMessage.ts'

/** Tells the user what the server has against his request, for callers that hold the reply itself. */
export const ZynServerErrorReader = {
  /** Shows errors of type "X"; the others are for the caller. */
  async read(reply: string): Promise<void> {
    const errors = readErrors(reply)
    if (errors?.length === 0) return ZynAlert.showAlert(text.returnedException + reply)
    for (const { type, message, description } of errors ?? [])
      if (type === 'X') await ZynAlert.showAlert(`${text.errorMessage}${message}\n${text.errorDescription}${description}`)
  },

  /** Whether the caller may go on: the reply lists no errors. */
  readErrors(reply: string, display = true): boolean {
    const errors = readErrors(reply)
    if (errors && display) void ZynAlert.showAlert(refusalMessage({ kind: 'errors', errors }))
    return !errors
  },

  checkReplyStatus(reply: ServletReply, onFailure: () => void): void {
    const isListed = readErrors(reply.text) !== undefined
    if (reply.status !== 200 || isListed) void ZynAlert.showAlert(reply.status === 200 ? text.dataError : text.noConnection).then(onFailure)
  },
}
