import type { Booked } from '../../wire/finishTransaction.ts'

/** Waits for the summary of a booked transaction: from the server's message, or from what the editor holds. The first one wins, once. */
export interface FinishWatch {
  /** Hears the messages from now on, also one that overtakes the reply. */
  booked(transaction: Booked): void
  end(): void
}

/** `show` gets the finished record as XML. */
export const watchFinish: (given: {
  object: string
  fallback: () => string
  show: (booked: Booked, summary: string) => void
  until: AbortSignal
}) => FinishWatch = () => {
  throw new Error('watchFinish is not there yet')
}
