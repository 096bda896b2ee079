import type { Recorded, RecordStep } from '../core/records.ts'

/** Answers the requests of an editor that works without a network, in the words of the server. `start/offlineWork.ts` signs it in. */
export async function answerStep(step: RecordStep): Promise<Recorded> {
  throw new Error(`An answer to "${step.step}" is not there yet`)
}
