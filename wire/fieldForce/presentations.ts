import { type JsonObject, objectsIn, textIn } from '../../kit/texts/jsonValues.ts'
import { readObject } from '../../kit/texts/readObject.ts'
import { fieldForceChange, fieldForceList, jsonIn } from './servlet.ts'

const recordFields = [
  ...(['presId', 'userId', 'presPurpose', 'presAudience', 'presDetail', 'presNote', 'presFromDate', 'presToDate'] as const),
  ...(['addDate', 'addUser', 'presDescr', 'presAudCodes'] as const),
]

/**
 * What is shown to customers, brand by brand. `presPurpose` and `presAudience` say for whom ("1" everybody, "2" customers, "3" classes,
 * "4" specialities), `presAudCodes` for whom of them, joined by ",". `presDetail` is a `PresentationFlow` as JSON, empty at first.
 */
export type PresentationRecord = Record<(typeof recordFields)[number], string>

export const readPresentation = (given: object): PresentationRecord =>
  Object.fromEntries(recordFields.map((name) => [name, jsonIn((given as JsonObject)[name])])) as PresentationRecord

/** A document that can be shown of a brand. */
export interface Content {
  docId: string
  docName: string
  docTypeAttach: string
  /** The ending of its file. */
  docType: string
  /** JSON, whose `selectedPages` are those to be shown; or blank. */
  pageInfo: string
}

export interface Brand {
  brand_code: string
  description: string
  sh_descr: string
  tag_line: string
  /** "Y" when every presentation has it. */
  must_pitch: string
  brandContents: readonly Content[]
}

/** A presentation as the phone's player takes it. */
export interface PresentationFlow {
  PRES_FLOW: { BRANDS: FlowBrand[] }
  /** The window function that gives the player the index of all brands. */
  INDEX: { FUNCTION_NAME: string }
  LOGIN_DETAILS?: object
}

export interface FlowBrand extends Record<'ORDER' | 'BRAND_CODE' | 'DESCRIPTION' | 'SH_DESCR' | 'TAG_LINE', string> {
  DOCS: FlowDocument[]
}

type DocumentTexts = 'ORDER' | 'DOC_ID' | 'DOC_NAME' | 'DOC_TYPE_ATTACH' | 'FILE_TYPE_ATTACH' | 'FILE_PATH' | 'PAGE_INFO'
export interface FlowDocument extends Record<DocumentTexts, string> {
  PAGE_SELECTED?: boolean
}

const readContent = (given: JsonObject): Content => ({
  docId: textIn(given.docId),
  docName: textIn(given.docName),
  docTypeAttach: textIn(given.docTypeAttach),
  docType: textIn(given.docType),
  pageInfo: jsonIn(given.pageInfo),
})

const readBrand = (given: JsonObject): Brand => ({
  brand_code: textIn(given.brand_code),
  description: textIn(given.description),
  sh_descr: textIn(given.sh_descr),
  tag_line: textIn(given.tag_line),
  must_pitch: textIn(given.must_pitch),
  brandContents: objectsIn(given.brandContents).map(readContent),
})

const readDocument = (given: JsonObject): FlowDocument => ({
  ORDER: textIn(given.ORDER),
  DOC_ID: textIn(given.DOC_ID),
  DOC_NAME: textIn(given.DOC_NAME),
  DOC_TYPE_ATTACH: textIn(given.DOC_TYPE_ATTACH),
  FILE_TYPE_ATTACH: textIn(given.FILE_TYPE_ATTACH),
  FILE_PATH: textIn(given.FILE_PATH),
  PAGE_INFO: textIn(given.PAGE_INFO),
})

const readFlowBrand = (given: JsonObject): FlowBrand => ({
  ORDER: textIn(given.ORDER),
  BRAND_CODE: textIn(given.BRAND_CODE),
  DESCRIPTION: textIn(given.DESCRIPTION),
  SH_DESCR: textIn(given.SH_DESCR),
  TAG_LINE: textIn(given.TAG_LINE),
  DOCS: objectsIn(given.DOCS).map(readDocument),
})

/**
 * The brands of a presentation's detail. An older client may have left gaps among them: an empty one has no documents. Nothing for a new
 * presentation, or a detail that can't be read.
 */
export function readFlow(presDetail: string): FlowBrand[] | undefined {
  const { PRES_FLOW } = (readObject(presDetail) ?? {}) as { PRES_FLOW?: { BRANDS?: unknown } }
  return Array.isArray(PRES_FLOW?.BRANDS) ? PRES_FLOW.BRANDS.map((one) => readFlowBrand(one ?? {})) : undefined
}

const servlet = 'PresentationServlet'

export const userPresentations = fieldForceList<object, PresentationRecord>(servlet, 'GET_PRESENTATIONS', 'presentations', readPresentation)
/** Comes back as it was saved, a new one with its id. What the answer leaves out, or empty, is as it was sent. */
export const savePresentation = fieldForceChange<PresentationRecord, Partial<PresentationRecord>>(servlet, 'SAVE_PRESENTATION', (reply) =>
  Object.fromEntries(Object.entries(readPresentation(reply)).filter(([, value]) => value)),
)
/** What can be shown to whom the presentation is for. */
export const presentationBrands = fieldForceList<PresentationRecord, Brand>(servlet, 'GET_BRANDS', 'brands', readBrand)
