import type { ServletReply } from '../../../kit/transport.ts'
import { readErrors } from '../../../wire/refusal.ts'
import { ZynAlert } from '../frame/ZynAlert.ts'
import { text } from '../texts.ts'
import { refusalMessage } from './refusalMessage.ts'

/** Tells the user what a reply says against him, for those who have the reply itself in hand. */
export const ZynServerErrorReader = {
  /** Errors of type "X" are meant for the user, the others for whoever asked. */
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
