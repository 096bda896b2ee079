import { allContentTypes, type ContentType } from '../client/collab/documents/contentTypes.ts'
import { metadataKeys } from '../client/collab/documents/metadataKeys.ts'

/** What this edition can be told. Keys that came later are the client's alone. */
export const keys = metadataKeys.slice(0, metadataKeys.indexOf('AUTO_DOWNLOAD') + 1)

const missing: readonly ContentType[] = ['AUDIO', 'WRITE', 'AI_OBJECT', 'AR_OBJECT']
export const contentTypes = allContentTypes.filter((type) => !missing.includes(type))
