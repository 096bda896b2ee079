import { type FinishMessage, isAbout, readFinishMessage } from '../../../wire/records/finishMessage.ts'
import type { Booked } from '../../../wire/records/finishTransaction.ts'
import type { MessageHandler } from '../../core/push/WebSocketWrapper.ts'
import { ZynPushChannel } from '../../core/push/ZynPushChannel.ts'

/** Waits for the finished record, which the server sends apart from its reply. */
export interface FinishWatch {
  /** The finished record as XML: from the server's message, or after five seconds from `fallback`. */
  summaryOf(booked: Booked, fallback: () => string): Promise<string>
  end(): void
}

const longestWait = 5_000
/** Of whatever type: some servers send the message as plain text. */
const hearServer = (handler: MessageHandler): (() => void) => ZynPushChannel.hear(handler)

/** Hears the server's messages from now on: one may overtake the reply. */
export function watchFinish(hear = hearServer): FinishWatch {
  const early: FinishMessage[] = []
  let take = (message: FinishMessage): void => void early.push(message)
  const end = hear((data) => {
    const message = readFinishMessage(data)
    if (message) take(message)
  })
  const waitFor = (booked: Booked): Promise<string> =>
    new Promise((resolve) => {
      take = (message) => {
        if (isAbout(message, booked)) resolve(message.summary)
      }
      for (const message of early) take(message)
      setTimeout(resolve, longestWait, '')
    })
  return {
    end,
    summaryOf: async (booked, fallback) => {
      const summary = await waitFor(booked)
      end()
      return summary || fallback()
    },
  }
}
