import { oneByOne } from '../../../../kit/oneByOne.ts'
import { unlessEnded } from '../../../../kit/within.ts'

const next = oneByOne()

/**
 * Between two requests the server has a file in its hand, one for each session, and takes the next thing that it hears for what is to become
 * of it. So one file is sent at a time, whoever sends it; and the pages of a device share the session. Nothing where `until` ends before it is
 * this one's turn; from then on `send` ends by itself, and knows what has left.
 */
export async function inTurn<T>(send: () => Promise<T>, until?: AbortSignal): Promise<T | undefined> {
  let sending: Promise<T> | undefined
  const begin = async (): Promise<T | undefined> => {
    if (!until?.aborted) sending = send()
    return sending
  }
  const turn = next(async () => {
    const { locks } = navigator as { locks?: LockManager } // only secure pages have them
    return locks ? locks.request('chosen file', begin) : begin()
  })
  return (await unlessEnded(until, turn)) ?? sending
}
