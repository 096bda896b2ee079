/*
 * Answers with the brands that can be presented and with each user's presentations, and saves new
 * or changed ones. Brands are put together anew for each request from the company's file and the
 * library's current contents. Presentations are made from the company's file at a user's first
 * request and then live in the visitor's state, where saving changes the same list.
 */
import { type Brand, type PresentationRecord, readPresentation } from '../../../wire/fieldForce/presentations.ts'
import type { Asked, SessionAnswers } from '../answers.ts'
import { errorReply } from '../errors.ts'
import { company } from '../readCompany.ts'
import type { Session } from '../visitors.ts'
import { fieldForceServlet, hasSome, rightsOf } from './fieldForce.ts'
import { contentsOf } from './library.ts'
import type { OwnPresentation } from './presentationsData.ts'

const { brands = [], presentations: given = [] } = company.fieldForce

function brandsFor(asked: Asked): Brand[] {
  // Read once for all brands. A document that contentsOf leaves out, such as a deleted one, also
  // drops out of its brand.
  const contents = contentsOf(asked)
  return brands.map(({ code, name, tagLine = '', isImportant, documents, pages = {} }) => ({
    brand_code: code,
    description: name,
    sh_descr: name,
    tag_line: tagLine,
    must_pitch: isImportant ? 'Y' : 'N',
    brandContents: documents
      .flatMap((id) => contents.find(({ docId }) => docId === id) ?? [])
      .map(({ docId, docName, docType, fileType }) => ({
        docId,
        docName,
        docTypeAttach: docType,
        docType: fileType,
        pageInfo: pages[docId] ? JSON.stringify({ selectedPages: pages[docId] }) : '',
      })),
  }))
}

/**
 * Numbers fall with the place, so the first of the list looks the newest: index 0 gives PR-00270,
 * index 1 gives PR-00269.
 */
const describe = ({ user, name, brands: BRANDS }: OwnPresentation, index: number): PresentationRecord =>
  readPresentation({
    presId: `PR-${String(270 - index).padStart(5, '0')}`,
    userId: user,
    addUser: user,
    addDate: '2026-11-09T08:00:00Z',
    presDescr: name,
    presPurpose: '1',
    presDetail: JSON.stringify({ PRES_FLOW: { BRANDS }, INDEX: { FUNCTION_NAME: 'callPresDataModel' } }),
  })

/** Each user has his own, the newest first. */
function presentationsOf({ visitor }: Asked, { user }: Session): PresentationRecord[] {
  const { presentations } = visitor.fieldForce
  const known = presentations.get(user.code) ?? given.filter((one) => one.user === user.code).map(describe)
  presentations.set(user.code, known)
  return known
}

/** As databases write a time, to the second. */
const timeOf = (given: string): string => given.replace(/T(\d\d:\d\d:\d\d).*/, ' $1.0')

export const presentations: SessionAnswers = fieldForceServlet('PresentationServlet', {
  GET_PRESENTATIONS: (asked, session) => ({ presentations: presentationsOf(asked, session) }),
  GET_BRANDS: (asked, session) => ({ brands: hasSome(session) ? brandsFor(asked) : [] }),
  SAVE_PRESENTATION(asked, session, record: PresentationRecord) {
    if (!rightsOf(session)) return errorReply.named('E', 'You may only look at presentations.')
    const own = presentationsOf(asked, session)
    // New numbers begin above 270, the highest that describe gives: with two presentations in the
    // list the next is PR-00273. An empty presId counts as none.
    const presId = record.presId || `PR-${String(own.length + 271).padStart(5, '0')}`
    const saved = {
      ...record,
      presId,
      userId: session.user.code,
      addUser: record.addUser || session.user.code,
      addDate: timeOf(record.addDate),
    }
    // A known key replaces its presentation where it stands; a new one goes to the front, which
    // keeps the newest first.
    const place = own.findIndex((one) => one.presId === presId)
    if (place < 0) own.unshift(saved)
    else own[place] = saved
    return saved
  },
})
