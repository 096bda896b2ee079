import { tellPhone } from './bridge.ts'

/** Shows a file of the device in the phone's own viewer, which reports nothing back. */
export const showPdf = (path: string, mediaType: string, ...more: unknown[]): void =>
  tellPhone('PdfViewer', 'showPdf', [path, mediaType, ...more])
