import type { Finish } from '../../wire/finishTransaction.ts'

/** A finished transaction and what is known of its object. */
export interface Finished {
  finish: Finish
  objectType: string
  title: string
}

/** Keeps a finished transaction on the phone. False: there is no room, the user has been told, and nothing has changed. */
export async function writeOfflineDataToFile(_finished: Finished): Promise<boolean> {
  throw new Error('writeOfflineDataToFile is not there yet')
}
