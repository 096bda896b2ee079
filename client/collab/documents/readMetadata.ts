import { errorText } from '../../../kit/log.ts'
import { type JsonObject, objectsIn, textIn } from '../../../kit/texts/jsonValues.ts'
import type { DocumentRequest } from '../../../wire/documents/recordDocuments.ts'
import type { ContentType } from './contentTypes.ts'
import type { Edition } from './Edition.ts'
import type { Metadata, MetadataKey } from './metadataKeys.ts'

/** What the metadata of a plugin say, with what holds where they say nothing. */
export interface Settings {
  object: string
  refSeries: string
  refId: string
  enterprise: string
  extraParams: Record<string, string>
  /** Goes with each address of a document. */
  documentParam: string
  hostUrl: string
  /** The plugin stands in a page of the server, not on a phone. */
  isHosted: boolean
  /** Documents are added to the library of all users, which is a screen of its own. */
  isLibrary: boolean
  userId: string
  /** The digest of the user's password, for the link that fetches documents by itself. */
  password: string
  isViewOnly: boolean
  layout?: 'THUMBNAIL' | 'FULLVIEW'
  maxWidth: string
  thumbnailWidth: string
  thumbnailHeight: string
  documentType: string
  /** Only documents of these types are shown; all, when empty. */
  shownTypes: string[]
  contentTypes: ContentType[]
  /** Of all types together; 0 for any number. */
  maxAllowed: number
  attached: number
  pluginMode: string
  canSwipe: boolean
  choosesSeveral: boolean
  hidesGallery: boolean
  isProfileImage: boolean
  /** Of a record's pictures only the first one counts. */
  isSingleImage: boolean
  keepsPictures: boolean
  sendsOverBtle: boolean
  linkOption: string
  description: 'none' | 'optional' | 'required'
  /** What stands in the description at first. */
  firstDescription: string
  descriptionHint: string
  asksExpiryDate: boolean
  asksDownload: boolean
  /** "Y" and "R" open a document without a press. */
  autoDownload: '' | 'Y' | 'R'
  /** Documents that are shown whatever record they belong to. */
  contents: JsonObject[]
  documentIds: string
}

export const noSettings: Settings = {
  object: '',
  refSeries: '',
  refId: '',
  enterprise: '',
  extraParams: {},
  documentParam: '',
  hostUrl: '',
  isHosted: false,
  userId: '',
  password: '',
  isViewOnly: false,
  maxWidth: '',
  thumbnailWidth: '',
  thumbnailHeight: '',
  documentType: '',
  shownTypes: [],
  contentTypes: [],
  maxAllowed: 0,
  attached: 0,
  pluginMode: '',
  canSwipe: true,
  choosesSeveral: true,
  hidesGallery: false,
  isProfileImage: false,
  isSingleImage: false,
  keepsPictures: false,
  sendsOverBtle: false,
  linkOption: '',
  description: 'optional',
  firstDescription: '',
  descriptionHint: '',
  asksExpiryDate: false,
  asksDownload: false,
  autoDownload: '',
  contents: [],
  documentIds: '',
  isLibrary: false,
}

/** Enumerated values of pages are objects that say their name. */
export const textOf = (value: unknown): string => textIn(value).trim()
const saysTrue = (value: unknown): boolean => textOf(value).toLowerCase() === 'true'

function wholeNumber(value: unknown): number {
  const number = Number(textOf(value))
  if (!Number.isInteger(number)) throw new Error(`"${textOf(value)}" is no whole number.`)
  return number
}

/** Whatever isn't a list is a text that holds one: in JSON, or parted by commas. */
function listOf(value: unknown): unknown[] {
  if (Array.isArray(value)) return value
  const text = textOf(value)
  return text.startsWith('[') ? JSON.parse(text) : text.split(',')
}

function readParams(value: unknown): Record<string, string> {
  const given: unknown = typeof value === 'object' ? value : JSON.parse(textOf(value) || '{}')
  if (typeof given !== 'object') throw new Error(`"${textOf(value)}" is no object.`)
  const texts = Object.entries(given ?? {}).filter((pair): pair is [string, string] => typeof pair[1] === 'string' && pair[1] !== '')
  return Object.fromEntries(texts.map(([name, one]) => [name.trim(), one]))
}

const oneOf = <Word extends string>(value: unknown, ...words: Word[]): Word | undefined =>
  words.find((word) => word === textOf(value).toUpperCase())

type Read = (value: unknown, edition: Edition) => Partial<Settings>

const readers: { [Key in MetadataKey]?: Read } = {
  OBJ_NAME: (value) => ({ object: textOf(value) }),
  REF_SERIES: (value) => ({ refSeries: textOf(value) }),
  REF_ID: (value) => ({ refId: textOf(value) }),
  ENTERPRISE: (value) => ({ enterprise: textOf(value) }),
  EXTRA_PARAMS: (value) => ({ extraParams: readParams(value) }),
  DOC_PARAM: (value) => ({ documentParam: textOf(value) }),
  HOST_URL: (value) => ({ hostUrl: textOf(value).replace(/\/+$/, '') }),
  IS_HOSTED_MODE: (value) => ({ isHosted: saysTrue(value) }),
  USER_ID: (value) => ({ userId: textOf(value) }),
  PASSWORD: (value) => ({ password: textOf(value) }),
  VIEW_ONLY: (value) => ({ isViewOnly: saysTrue(value) }),
  LAYOUT: (value) => (textOf(value) ? { layout: oneOf(value, 'THUMBNAIL', 'FULLVIEW') } : {}),
  MAX_WIDTH: (value) => ({ maxWidth: textOf(value).replace(/^0px$/, '') }),
  THUMBNAIL_WIDTH: (value) => ({ thumbnailWidth: textOf(value) }),
  THUMBNAIL_HEIGHT: (value) => ({ thumbnailHeight: textOf(value) }),
  DOC_TYPE: (value) => ({ documentType: textOf(value) }),
  DOC_TYPE_ATTACH_FILTER: (value) => ({
    shownTypes: textOf(value)
      .split(',')
      .map((type) => type.trim())
      .filter(Boolean),
  }),
  CONTENT_TYPE: (value, { contentTypes }) => {
    const names = listOf(Array.isArray(value) ? value : textOf(value) || 'IMAGE').map((name) => textOf(name).toUpperCase())
    return { contentTypes: contentTypes.filter((type) => names.includes(type)) }
  },
  // Nobody holds a record to it, but a wrong one is a mistake all the same.
  MIN_REQUIRED: (value) => {
    wholeNumber(value)
    return {}
  },
  MAX_ALLOWED: (value) => ({ maxAllowed: wholeNumber(value) }),
  ATTACHED: (value) => ({ attached: wholeNumber(value) }),
  PLUGIN_MODE: (value) => ({ pluginMode: textOf(value).toUpperCase() }),
  SWIPE_NAVIGATION: (value) => ({ canSwipe: saysTrue(value) }),
  MULTIPLE_FILE_SELECTION: (value) => ({ choosesSeveral: textOf(value).toLowerCase() !== 'false' }),
  HIDE_GALLARY: (value) => ({ hidesGallery: saysTrue(value) }),
  IS_PROFILE_IMAGE: (value) => ({ isProfileImage: saysTrue(value) }),
  ENABLE_SINGLE_IMAGE: (value) => ({ isSingleImage: saysTrue(value) }),
  ENABLE_IMAGE_CACHING: (value) => ({ keepsPictures: saysTrue(value) }),
  ENABLE_BTLE_ADVERTISING: (value) => ({ sendsOverBtle: saysTrue(value) }),
  DOC_LINK_OPT: (value) => ({ linkOption: textOf(value) }),
  DESCRIPTION_REQUIRED: (value, { can }) => ({
    description: textOf(value) === '0' ? 'none' : textOf(value) === '2' && can.requireDescriptions ? 'required' : 'optional',
  }),
  REFERENCE_DESCR: (value) => ({ firstDescription: textOf(value) }),
  REF_DESCR_PLACEHOLDER: (value) => ({ descriptionHint: textOf(value) }),
  EXPIRY_DATE_REQUIRED: (value, { can }) => ({ asksExpiryDate: can.setExpiryDate && textOf(value) === 'Y' }),
  IS_CLM: (value) => ({ isLibrary: saysTrue(value) }),
  CACHE_OPT: (value, { can }) => ({ asksDownload: can.allowDownload && textOf(value) === 'Y' }),
  AUTO_DOWNLOAD: (value) => ({ autoDownload: oneOf(value, 'Y', 'R') ?? '' }),
  CONTENTS: (value) => ({ contents: objectsIn(listOf(value)) }),
  DOC_IDS: (value) => ({ documentIds: textOf(value) }),
}

/** `before` holds what an earlier call has found. A wrong value is told, and costs its own key alone: a document must still find its record. */
export function readMetadata(edition: Edition, metadata: Metadata, before = noSettings): Settings {
  const settings = { ...before, isViewOnly: false }
  const faults: string[] = []
  for (const [key, value] of Object.entries({ ...metadata, ...edition.fixed }) as [MetadataKey, unknown][])
    try {
      if (edition.keys.includes(key)) Object.assign(settings, readers[key]?.(value, edition))
    } catch (error) {
      faults.push(`${key} : ${errorText(error)}`)
    }
  if (faults.length) void edition.say(`Exception while extracting metadata : ${faults.join('\n')}`)
  return settings
}

/** What each request about the documents of a record says. */
export const requestOf = ({ object, refSeries, refId, enterprise, isViewOnly, extraParams }: Settings): DocumentRequest => ({
  object,
  refSeries,
  refId,
  enterprise,
  isViewOnly,
  more: extraParams,
})
