import { type JsonObject, objectsIn, textIn } from '../../kit/texts/jsonValues.ts'
import { changing } from '../exchange.ts'
import { fieldForceExchange } from './servlet.ts'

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
  Object.fromEntries(recordFields.map((name) => [name, textIn((given as JsonObject)[name])])) as PresentationRecord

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
  pageInfo: given.pageInfo instanceof Object ? JSON.stringify(given.pageInfo) : textIn(given.pageInfo),
})

const readBrand = (given: JsonObject): Brand => ({
  brand_code: textIn(given.brand_code),
  description: textIn(given.description),
  sh_descr: textIn(given.sh_descr),
  tag_line: textIn(given.tag_line),
  must_pitch: textIn(given.must_pitch),
  brandContents: objectsIn(given.brandContents).map(readContent),
})

const exchange = <Args extends object, Reply>(action: string, read: (reply: JsonObject) => Reply) =>
  fieldForceExchange<Args, Reply>('PresentationServlet', action, (reply) => read(reply as JsonObject))

export const userPresentations = exchange<object, PresentationRecord[]>('GET_PRESENTATIONS', ({ presentations }) =>
  objectsIn(presentations).map(readPresentation),
)
/** Comes back as it was saved, a new one with its id. */
export const savePresentation = changing(
  exchange<PresentationRecord, PresentationRecord>('SAVE_PRESENTATION', (reply) => {
    const saved = readPresentation(reply)
    if (!saved.presId) throw new Error('No presentation.')
    return saved
  }),
)
/** What can be shown to whom the presentation is for. */
export const presentationBrands = exchange<PresentationRecord, { brands: Brand[] }>('GET_BRANDS', ({ brands }) => ({
  brands: objectsIn(brands).map(readBrand),
}))
