import { session } from '../../core/session.ts'

const largestNumber = 1_000_000_000

/** By it the server knows a transaction that it has booked already, so no two may have the same. */
export const newEditorId = (): string => session.user.userID + Math.ceil(Math.random() * largestNumber)
