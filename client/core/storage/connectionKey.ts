import { session } from '../session.ts'

/** With stored connections each has kept replies of its own. */
export const connectionKey = (key: string): string => (session.page.userConnections ? session.connectionKeyPrefix : '') + key
