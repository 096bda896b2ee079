import { text } from '../texts.ts'

/** What users read of a type of documents. Those of posts have one type, and the server knows it by its English name. */
export const docTypeTitle = (docType = ''): string => (docType && docType !== 'Attachments' ? docType : text.attachments)
