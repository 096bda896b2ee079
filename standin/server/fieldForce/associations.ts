/*
 * Tells which records belong to a document of the library and which of its pages are meant for
 * each. Links come from two sources: those given with the company's data and those the visitor has
 * saved, which are merged whenever they are read. Saving writes only to the visitor's links, so
 * the given ones stay as they are. Requests name an object by its series, which is first turned
 * into one of the objects that the library offers for linking.
 */
import type { AssociationObject, PageInfoUpdate, TransactionDetail } from '../../../wire/fieldForce/associations.ts'
import type { SessionAnswers } from '../answers.ts'
import { findObject, recordsFor } from '../businessData.ts'
import { keyNames } from '../businessObject.ts'
import { company } from '../readCompany.ts'
import type { Visitor } from '../visitors.ts'
import { fieldForceServlet, rightsOf } from './fieldForce.ts'
import { aboutContent, libraryOf } from './library.ts'
import type { LinkedObject } from './libraryData.ts'

const { objects = [] } = company.fieldForce.library ?? {}

const ofSeries = (refSer: string): LinkedObject | undefined => objects.find(({ object }) => findObject(object)?.refSeries === refSer)

/** The records of an object that have pages of a document: key -> pages. */
function linkedTo(visitor: Visitor, docId: string, object: string): Map<string, PageInfoUpdate['insert_data_arr'][0]['@page_info']> {
  // The space at the end matters: without it, the links of an object would also match another
  // whose name merely begins the same.
  const start = `${docId} ${object} `
  const given = Object.entries(aboutContent(docId).linked ?? {}).filter(([key]) => recordsFor(visitor, object).find(key))
  const own = [...libraryOf(visitor).links].flatMap(([key, pages]) =>
    key.startsWith(start) ? [[key.slice(start.length), pages] as const] : [],
  )
  // The visitor's own links come last, so for the same key they replace the given pages.
  return new Map([...given.map(([key, selectedPages]) => [key, { selectedPages, importantPages: '' }] as const), ...own])
}

function describe(visitor: Visitor, { object, template }: LinkedObject, key: string): TransactionDetail | undefined {
  const row = recordsFor(visitor, object).find(key)
  // The key is written last, so no column of the row can take its place. Without a record the
  // result is undefined, which callers must handle.
  return row && { ...row, template, '@ref_id': key }
}

const fail = (error: string): object => ({ result: 'failure', error })

export const associations: SessionAnswers = fieldForceServlet('ContentLibraryServlet', {
  GET_ASSOC_OBJECTS: ({ visitor }, _, { docId }: { docId: string }): AssociationObject[] =>
    objects.map(({ object }) => {
      const { title, refSeries = '', forms } = findObject(object)!
      // Counts records, not pages: given links and own links to the same key count once.
      const count = linkedTo(visitor, docId, object).size
      const names = { obj_name: `w_${object}`, table_name: object.toUpperCase(), trand_id_col: keyNames(forms[0]!).join(':') }
      return { ...names, title, ref_ser: refSeries, ref_ser_count: count }
    }),
  GET_LINKED_TRANSACTIONS({ visitor }, _, { docId, refSer }: { docId: string; refSer: string }) {
    const linked = ofSeries(refSer)
    if (!linked) return []
    return [...linkedTo(visitor, docId, linked.object)].flatMap(([key, pages]) => {
      const detail = describe(visitor, linked, key)
      // A link whose record isn't found is dropped from the list.
      return detail ? { ...detail, '@page_info': JSON.stringify(pages) } : []
    })
  },
  GET_OBJ_LINK(_, __, { linkName, objName }: { linkName: string; objName: string }) {
    const isOffered = objects.some(({ object, canBegin }) => object === objName && canBegin)
    const title = findObject(objName)?.title ?? objName
    if (!isOffered || linkName !== 'file_assoc') return fail(`Documents can’t be linked to new records of “${title}”.`)
    const link = {
      TargetObject: objName,
      LinkTitle: title,
      LinkType: '4',
      LinkArg: 'docId.doc_id',
      LinkForm: '1',
      linkId: linkName,
      FormNo: '1',
    }
    return { result: 'success', link }
  },
  GET_TRANSACTION_DETAILS({ visitor }, _, { refSer, tranId }: { refSer: string; tranId: string }) {
    const linked = ofSeries(refSer)
    const detail = linked && describe(visitor, linked, tranId)
    return detail ? { result: 'success', detail } : fail(`There is no record "${tranId}".`)
  },
  UPDATE_PAGE_INFO({ visitor }, session, update: PageInfoUpdate) {
    const linked = ofSeries(update.ref_ser)
    if (!linked || !rightsOf(session)) return { status: 'failure' }
    // Updates and inserts are stored alike, each replacing the pages kept for that record. Should
    // one record be in both, the insert wins, as it comes last.
    for (const { ref_id, '@page_info': pages } of [...update.update_data_arr, ...update.insert_data_arr])
      libraryOf(visitor).links.set(`${update.doc_id} ${linked.object} ${ref_id}`, pages)
    return { status: 'success' }
  },
})
