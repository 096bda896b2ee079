import { existsSync, readFileSync } from 'node:fs'
import { writeDate } from '../../../kit/texts/dates.ts'
import type { DocumentType } from '../../../wire/documents/documentTypes.ts'
import { type AttachedDocument, isDeleted, makeDocument } from '../../../wire/documents/documentXml.ts'
import type { Asked } from '../answers.ts'
import { findOwner } from '../businessData.ts'
import { companyFolder } from '../readCompany.ts'
import { findUser } from '../signIn/users.ts'
import type { Session, Visitor } from '../visitors.ts'

export interface StoredFile {
  content: Uint8Array<ArrayBuffer>
  type: string
}

const mediaTypes: Record<string, string> = {
  jpg: 'image/jpeg',
  pdf: 'application/pdf',
  webm: 'video/webm',
  zip: 'application/zip',
  txt: 'text/plain',
  gif: 'image/gif',
  odt: 'application/vnd.oasis.opendocument.text',
  ods: 'application/vnd.oasis.opendocument.spreadsheet',
  docx: 'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
  xlsx: 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
}
export const mediaTypeOf = (name: string): string => mediaTypes[name.split('.').at(-1)!.toLowerCase()] ?? 'application/octet-stream'
const documentName = /^[\w-]+$/

/** What has come from this browser, or lies in the company's folder. Clients say of what type a document is, but not always the right one. */
export function findFile({ files }: Visitor, id: string): StoredFile | undefined {
  const known = files.get(id)
  if (known) return known
  // "TOUR-2" is another document with the same pages.
  const name = id.replace(/-\d+$/, '')
  for (const [ending, type] of Object.entries(mediaTypes)) {
    const file = `${companyFolder}documents/${name}.${ending}`
    if (documentName.test(id) && existsSync(file)) return { content: new Uint8Array(readFileSync(file)), type }
  }
  return undefined
}

/** The documents of the record that a request names, as this browser has left them. */
export function attachedTo({ visitor, values: { OBJ_NAME = '', REF_ID = '' } }: Pick<Asked, 'visitor' | 'values'>): AttachedDocument[] {
  const owner = findOwner(OBJ_NAME)
  const record = `${owner?.code ?? OBJ_NAME} ${REF_ID}`.toLowerCase()
  const known = visitor.attached.get(record)
  if (known) return known
  const described = (owner?.documents ?? []).filter(({ of = REF_ID }) => of === REF_ID)
  const documents = described.map(({ id, name, documentType = '', description = '', by = '', date = '', deleted }) =>
    makeDocument({
      id,
      name,
      type: name.split('.').at(-1)!,
      documentType,
      description,
      deleted: deleted ? 'Y' : 'N',
      createdAt: date,
      createdBy: by,
      createdByName: findUser(by)?.name ?? '',
    }),
  )
  visitor.attached.set(record, documents)
  return documents
}

/** What the record takes, with the number of documents that it has of each type. */
export function takenBy(asked: Pick<Asked, 'visitor' | 'values'>): DocumentType[] {
  const attached = attachedTo(asked).filter((one) => !isDeleted(one))
  return (findOwner(asked.values.OBJ_NAME)?.documentTypes ?? []).map(({ name, content, least = 0, most = 0 }) => ({
    docType: name,
    minAttachmentRequired: least,
    maxAttachmentAllowed: most,
    contentType: content,
    attached: attached.filter(({ documentType }) => documentType === name).length,
  }))
}

/**
 * Adds a document to the record. Why the server doesn't take it, where it doesn't: clients keep to the limit of a type, and send what takes the
 * place of a document before that one goes.
 */
export function attach(
  asked: Asked,
  { user }: Session,
  document: Pick<AttachedDocument, 'id' | 'name'> & Partial<AttachedDocument>,
): string {
  const full = takenBy(asked).find(({ docType }) => docType === document.documentType)
  if (full?.maxAttachmentAllowed && full.attached > full.maxAttachmentAllowed)
    return `There are ${full.attached} documents of the type "${full.docType}" already.`
  const createdAt = writeDate(new Date(), 'dd-MMM-yyyy HH:mm:ss')
  const type = document.name.split('.').at(-1)!
  attachedTo(asked).push(makeDocument({ type, createdAt, createdBy: user.code, createdByName: user.name, ...document }))
  return ''
}
