import { type JsonObject, textIn } from '../../kit/texts/jsonValues.ts'
import { readObject } from '../../kit/texts/readObject.ts'
import { fieldForceChange, fieldForceExchange, fieldForceList } from './servlet.ts'

/** An object to whose records documents can be linked. */
export interface AssociationObject {
  /** May begin with "w_". */
  obj_name: string
  title: string
  ref_ser: string
  /** How many of its records have this document. */
  ref_ser_count: number
  trand_id_col: string
  table_name: string
}

/** Which pages of a document belong to a record, as sequences ("1-3,5"). */
export interface PageInfo {
  selectedPages: string
  importantPages: string
}

/** The values of a record, with the layout of what is said of it. */
export type TransactionDetail = Readonly<Record<string, unknown>> & { template: string; '@ref_id': string }
/** One that has pages of the document already. */
export type LinkedTransaction = TransactionDetail & { '@page_info': PageInfo }

interface PageUpdate {
  ref_id: string
  '@page_info': PageInfo
}

export interface PageInfoUpdate {
  doc_id: string
  ref_ser: string
  doc_type_attach: string
  update_data_arr: PageUpdate[]
  insert_data_arr: PageUpdate[]
}

const text = (value: unknown): string => textIn(value).trim()

/** Some servers keep it as its text. One that can't be read names no pages, and costs the other records nothing. */
function readPageInfo(given: unknown): PageInfo {
  const { selectedPages, importantPages } = ((typeof given === 'string' ? readObject(given) : given) ?? {}) as JsonObject
  return { selectedPages: text(selectedPages), importantPages: text(importantPages) }
}

const readDetail = (given: JsonObject): TransactionDetail => ({
  ...given,
  template: text(given.template),
  '@ref_id': text(given['@ref_id']),
})

const servlet = 'ContentLibraryServlet'

export const associationObjects = fieldForceList<{ docId: string }, AssociationObject>(servlet, 'GET_ASSOC_OBJECTS', 'objList', (one) => ({
  obj_name: text(one.obj_name),
  title: text(one.title) || text(one.obj_name),
  ref_ser: text(one.ref_ser),
  ref_ser_count: Number(one.ref_ser_count) || 0,
  trand_id_col: text(one.trand_id_col),
  table_name: text(one.table_name),
}))

/** The records of a series that have this document. */
export const linkedTransactions = fieldForceList<{ docId: string; docType: string; refSer: string }, LinkedTransaction>(
  servlet,
  'GET_LINKED_TRANSACTIONS',
  'transactions',
  (one) => ({ ...readDetail(one), '@page_info': readPageInfo(one['@page_info']) }),
)

/** A link of an object, as dashboards follow it: the "link" of the reply, or the reply itself. */
export const objectLink = fieldForceExchange<{ linkName: string; objName: string }, JsonObject>(servlet, 'GET_OBJ_LINK', (reply) => {
  const { link = reply } = reply
  const read = link as JsonObject
  if (!read.TargetObject) throw new Error('No link.')
  return read
})

interface WantedTransaction {
  docId: string
  docType: string
  refSer: string
  /** "ASSOCIATE_TRANSACTION:S-ORD" */
  requestKey: string
  tableName: string
  idColumn: string
  tranId: string
}

/** The "detail" of the reply, or the reply itself. */
export const transactionDetails = fieldForceExchange<WantedTransaction, TransactionDetail>(servlet, 'GET_TRANSACTION_DETAILS', (reply) => {
  const { detail = reply } = reply as { detail?: JsonObject }
  const read = readDetail(detail as JsonObject)
  if (!read['@ref_id']) throw new Error('No record.')
  return read
})

export const updatePageInfo = fieldForceChange<PageInfoUpdate>(servlet, 'UPDATE_PAGE_INFO')
