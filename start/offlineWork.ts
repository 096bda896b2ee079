import { answerRecords } from '../client/core/records.ts'

/** Loaded with the first transaction, not with the sign-in. */
answerRecords(async (step) => (await import('../client/offline/answerStep.ts')).answerStep(step))
