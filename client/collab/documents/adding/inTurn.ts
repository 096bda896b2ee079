import { oneByOne } from '../../../../kit/oneByOne.ts'

const next = oneByOne()

/**
 * Between two requests the server has a file in its hand, one for each session, and takes the next thing that it hears for what is to become
 * of it. So one file is sent at a time, whoever sends it; and the pages of a device share the session.
 */
export const inTurn = <T>(send: () => Promise<T>): Promise<T> =>
  next(async () => {
    const { locks } = navigator as { locks?: LockManager } // only secure pages have them
    return locks ? locks.request('chosen file', send) : send()
  })
