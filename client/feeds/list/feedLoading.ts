import type { Answer } from '../../core/requests/ask.ts'
import { text } from '../texts.ts'

export interface Loading {
  kind: 'loading'
  from: number
}

/** Why rows did not arrive. Without a network that is no error. */
export interface Missing {
  message: string
  isOffline: boolean
}

/** How far the rows of a feed have arrived; `from` is the first row of the next page. */
export type Paging =
  | { kind: 'more'; from: number }
  | Loading
  // Nothing is lost: the same page is asked for again.
  | { kind: 'failed'; from: number; why: Missing }
  | { kind: 'complete' }
  /** The user has to say first what he looks for. */
  | { kind: 'unasked' }

export const fromStart: Paging = { kind: 'more', from: 1 }

/** One page at a time: nothing while one is on its way, and when there is none left. */
export const nextPage = (paging: Paging): Loading | undefined =>
  paging.kind === 'more' || paging.kind === 'failed' ? { kind: 'loading', from: paging.from } : undefined

/**
 * A shorter page is the last one. So is a longer one: that server gives all rows whatever page it is asked for.
 * Without a size all rows were asked for at once.
 */
export const pageArrived = ({ from }: Loading, count: number, size?: number): Paging =>
  count === size ? { kind: 'more', from: from + size } : { kind: 'complete' }

export const pageFailed = ({ from }: { from: number }, why: Missing): Paging => ({ kind: 'failed', from, why })

/** Why no rows have come, in words that take the place of the rows. */
export function whyMissing(answer: Exclude<Answer<unknown>, { kind: 'reply' }>): Missing {
  const isOffline = answer.kind === 'failed' && answer.status === 0
  const message = 'message' in answer ? answer.message : text.rowsMissing
  return { isOffline, message: isOffline ? text.rowsNeedNetwork : message }
}
