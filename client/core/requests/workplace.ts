import { nameOfPlace } from '../../../kit/stores/noted.ts'
import { presentPlace } from '../storage/userServers.ts'
import { heldRequests } from './heldRequests.ts'

/** For whom replies are kept now, and where. */
export const workplace = (): string => nameOfPlace(presentPlace())

/**
 * Whether a reply that was asked for there may be kept. When its user has moved on, or is about to, nobody knows for which place it was
 * given.
 */
export const isStillAt = (place: string): boolean => place === workplace() && !heldRequests.areHeld
