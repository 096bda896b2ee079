import type { AttachedDocument } from '../../../../wire/documents/documentXml.ts'
import { session } from '../../../core/session.ts'
import type { Edition } from '../Edition.ts'
import { readMetadata } from '../readMetadata.ts'
import { openDocument } from '../viewer/openDocument.ts'
import type { Served } from '../ZynPlugin.ts'
import { onlineEdition } from './onlineEdition.ts'

/** For documents that belong to no record, such as a report that was just printed. */
export const servedAlone = (edition: Edition = onlineEdition): Served => ({
  edition,
  settings: readMetadata(edition, {
    HOST_URL: session.server.hostUrl,
    IS_HOSTED_MODE: session.hostedMode,
    USER_ID: session.user.userID,
    SWIPE_NAVIGATION: false,
  }),
  isOffline: false,
})

/** Opens one alone, to be looked at. `until`: the place from which it is opened; its use is told when its user leaves that. */
export const showDocument = (document: AttachedDocument, until: AbortSignal): Promise<void> =>
  openDocument(servedAlone(), { document, mode: 'VIEW', beside: [document], until })
