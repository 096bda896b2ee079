/*
 * Asks the server for the page list of an unpacked document, and builds the address of one such
 * page from its identity.
 */
import { extractedPages } from '../../../wire/fieldForce/extractedPages.ts'
import { askServer, type HostAnswer } from '../../host/askServer.ts'
import { belowServer } from '../../host/serverAddress.ts'
import type { DocumentPage } from './PageSource.ts'

/** The pages that the server has taken out of a packed document. */
export const ExtractedPageService = {
  getData: (docId: string, until: AbortSignal): Promise<HostAnswer<DocumentPage[]>> => askServer(extractedPages, { docId }, until),
}

/**
 * Parts are encoded one by one so that slashes survive: `a b/c.htm` ends as `a%20b/c.htm`.
 */
export const extractedPage = (docId: string, identity: string): string =>
  belowServer(`/vetra/extractedFiles/${[docId, ...identity.split('/')].map(encodeURIComponent).join('/')}`)
