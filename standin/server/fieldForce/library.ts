/*
 * Lists the documents of one shared library as the current browser sees them. For each document
 * contentsOf joins the attachment itself, what the company's file says of it and what the
 * visitor's state holds, and both the library and the price lists are answered from that. Pinning
 * and deactivating write only to the visitor's state, so the company's data stays as it was read
 * and a change shows in the next list.
 */
import { isDeleted } from '../../../wire/documents/documentXml.ts'
import type { PageInfo } from '../../../wire/fieldForce/associations.ts'
import type { ContentRecord } from '../../../wire/fieldForce/contents.ts'
import { writeListJson } from '../../../wire/jsonReply.ts'
import { type Asked, done, type SessionAnswers } from '../answers.ts'
import { findObject } from '../businessData.ts'
import { attachedTo } from '../documents/attached.ts'
import { errorReply } from '../errors.ts'
import { company } from '../readCompany.ts'
import type { Session, Visitor } from '../visitors.ts'
import { fieldForceServlet, hasSome, rightsOf } from './fieldForce.ts'
import type { OwnContent } from './libraryData.ts'

const { documents = [] } = company.fieldForce.library ?? {}

/** What was done to the library from one browser. */
export interface LibraryState {
  /**
   * Has only what was changed here; a document without an entry keeps the company's isPinned. That
   * is why unpinning must store "N" and not remove the entry.
   */
  pinned: Map<string, 'Y' | 'N'>
  inactive: Set<string>
  /** Object, document and record -> its pages. */
  links: Map<string, PageInfo>
}

export function libraryOf(visitor: Visitor): LibraryState {
  visitor.library ??= { pinned: new Map(), inactive: new Set(), links: new Map() }
  return visitor.library
}

/**
 * A document of which the company says nothing still gets an entry with its id, so callers can
 * fill in defaults without a check.
 */
export const aboutContent = (id: string): OwnContent => documents.find((one) => one.id === id) ?? { id }

/** To whose records a document was linked. */
const linkedObjects = (links: LibraryState['links'], document: string): string[] =>
  [...links.keys()].map((key) => key.split(' ')).flatMap(([id, object = '']) => (id === document ? object : []))

/** All documents from which users choose for any record, with what the library knows of them. */
export function contentsOf(asked: Asked): ContentRecord[] {
  const { pinned, inactive, links } = libraryOf(asked.visitor)
  // The values of the request are replaced, so the documents are those of this one owner, whatever
  // record the client has named.
  const owner = { ...asked, values: { OBJ_NAME: 'content_library', REF_ID: 'TRD' } }
  return attachedTo(owner)
    .filter((one) => !isDeleted(one))
    .map(({ id, name, type, documentType, description }) => {
      // A title from the company's file wins, then the description, then the name; "||" also
      // passes over an empty description.
      const { title = description || name, pages = 0, objects = [], data, isPinned, isShared, isInactive } = aboutContent(id)
      return {
        docId: id,
        docName: name,
        docType: documentType,
        fileType: type.toLowerCase(),
        shDescr: title,
        descr: description,
        REFERENCES: [...objects, ...linkedObjects(links, id)]
          .map(findObject)
          .map((one) => ({ refSer: one?.refSeries ?? '', refSerDescr: one?.title ?? '' })),
        pinned: pinned.get(id) ?? (isPinned ? 'Y' : 'N'),
        docPages: pages,
        extractedData: data ? JSON.stringify(data) : '',
        shared: isShared ? 'Y' : 'N',
        active: isInactive || inactive.has(id) ? 'N' : 'Y',
      }
    })
}

/** What price lists there are, for a dashboard. */
const sendPriceLists = (asked: Asked, session: Session): string =>
  writeListJson(hasSome(session) ? contentsOf(asked).filter(({ docType }) => docType === 'Price list') : [])

export const library: SessionAnswers = {
  PriceListsServlet: sendPriceLists,
  ...fieldForceServlet('ContentLibraryServlet', {
    // Those in emptyFor get an empty list, while userRights depends on lookOnly alone.
    GET_CONTENTS: (asked, session) => ({ contents: hasSome(session) ? contentsOf(asked) : [], userRights: rightsOf(session) }),
    SAVE_PIN({ visitor }, _, { docId, pinned }: Pick<ContentRecord, 'docId' | 'pinned'>) {
      libraryOf(visitor).pinned.set(docId, pinned)
      return done
    },
    DEACTIVATE_CONTENT({ visitor }, session, { docId }: Pick<ContentRecord, 'docId'>) {
      // The rights of those who may only look are an empty text, which counts as false.
      if (!rightsOf(session)) return errorReply.named('E', 'You have no right to deactivate documents.')
      libraryOf(visitor).inactive.add(docId)
      return done
    },
  }),
}
