import { session } from '../session.ts'

/** Where connections are stored on the device, each keeps replies of its own. */
export const connectionKey = (key: string): string => (session.page.userConnections ? session.connectionKeyPrefix : '') + key

/** Whether a key says itself to which connection it belongs, and with that to which application. */
export const hasConnection = (key: string): boolean => key.startsWith('/h:')

/** For a reply that all connections once shared: two servers on one phone may describe the same object in two ways. */
export const keptByConnection = (key: string) => ({ keep: connectionKey(key), keptBefore: key })
