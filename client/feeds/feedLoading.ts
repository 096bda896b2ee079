interface Loading {
  kind: 'loading'
  /** The first row of the page that is asked for. */
  from: number
}

/** How far the rows of a feed have arrived. */
export type Paging = { kind: 'more'; from: number } | Loading | { kind: 'failed'; from: number; message: string } | { kind: 'complete' }

export const fromStart: Paging = { kind: 'more', from: 1 }

/** One page at a time: nothing while one is on its way, and when there is none left. */
export const nextPage = (paging: Paging): Loading | undefined =>
  paging.kind === 'more' || paging.kind === 'failed' ? { kind: 'loading', from: paging.from } : undefined

/**
 * A shorter page is the last one. So is a longer one: that server gives all rows whatever page it is asked for.
 * Without a size they were all asked for at once.
 */
export const pageArrived = ({ from }: Loading, count: number, size?: number): Paging =>
  count === size ? { kind: 'more', from: from + size } : { kind: 'complete' }

/** The same page is asked for again. */
export const pageFailed = ({ from }: Loading, message: string): Paging => ({ kind: 'failed', from, message })
