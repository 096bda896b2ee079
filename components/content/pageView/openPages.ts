/*
 * Opens a document as a PageSource, whichever kind of file it is. A PDF is fetched whole and drawn
 * page by page; for other files the server is asked to prepare the pages, then to list them, and
 * each is shown in a frame. Failures are thrown as messages for the user.
 */
import { openPdf } from '../../../kit/pdfPages.ts'
import { fetchFile } from '../../../kit/requests/fetchFile.ts'
import { documentPath } from '../../../wire/documents/documentPath.ts'
import { preparePages } from '../../../wire/documents/viewing.ts'
import type { ContentRecord } from '../../../wire/fieldForce/contents.ts'
import { askServer } from '../../host/askServer.ts'
import { isSignedOut } from '../../host/clientSession.ts'
import { belowServer } from '../../host/serverAddress.ts'
import { ExtractedPageService, extractedPage } from './ExtractedPageService.ts'
import type { PageSource } from './PageSource.ts'
import { pageKind } from './pageInfo.ts'

/** What its user is told when there are no pages. */
const problems = {
  'no answer': 'The document didn’t come. Please check the network.',
  'signed out': 'Your session has ended.',
  broken: 'This document can’t be read.',
}

/** Throws in words for the user. */
export function openPages(content: ContentRecord, until: AbortSignal): Promise<PageSource> {
  return pageKind(content) === 'pdf' ? openPdfPages(content, until) : openHtmlPages(content, until)
}

async function openPdfPages({ docId, fileType }: ContentRecord, until: AbortSignal): Promise<PageSource> {
  const path = documentPath(docId, fileType)
  const { status, content } = await fetchFile(belowServer(path), { signal: until })
  // Stands outside the try, or the catch would replace this message.
  if (status !== 200) throw new Error(problems['no answer'])
  try {
    const { count, draw, close } = await openPdf(content)
    const pages = Array.from({ length: count }, (_, index) => ({ identity: String(index + 1), title: `Page ${index + 1}` }))
    return { pages, draw: ({ identity }, width) => draw(Number(identity), width), close }
  } catch {
    // The file came but couldn't be opened as a PDF, so an ended session is ruled out before the
    // file is called broken.
    throw new Error(problems[(await isSignedOut(path)) ? 'signed out' : 'broken'])
  }
}

/** Pages that came packed are somebody's own: they run without the rights of the client. */
async function openHtmlPages({ docId, fileType }: ContentRecord, until: AbortSignal): Promise<PageSource> {
  const wanted = { id: docId, type: fileType, enterprise: '', documentParam: '', isViewOnly: false, isPacked: true }
  const prepared = await askServer(preparePages, wanted, until)
  // The list is asked for only after the preparation has succeeded; a failure of either ends in
  // the one check below.
  const answer = prepared.kind === 'reply' ? await ExtractedPageService.getData(docId, until) : prepared
  if (answer.kind === 'failed') throw new Error(answer.message)
  return {
    pages: answer.reply,
    async draw({ identity, title }) {
      const frame = Object.assign(document.createElement('iframe'), { title, tabIndex: -1, src: extractedPage(docId, identity) })
      // Without allow-same-origin the page gets an origin of its own: its scripts run but can't
      // reach the client's document or storage. It is set before the frame is inserted, for it
      // takes effect on loading.
      frame.setAttribute('sandbox', 'allow-scripts')
      return frame
    },
    close: () => {},
  }
}
