/** Kinds of content: the words for each, and the files that belong to it. Their order counts: a file is of the first kind that has its ending. */
const contentTypes = {
  IMAGE: { label: 'Image', files: ['PNG', 'JPG', 'GIF', 'JPEG', 'BMP'] },
  AUDIO: { label: 'Audio', files: ['MP3', 'AAC', 'AIFF', 'WAV', 'MP4A', 'AA'] },
  VIDEO: { label: 'Video', files: ['MP4', 'AVI', 'FLV', 'SWF', 'MPG', 'MPEG', 'MKV', 'MOV', '3GP', 'M4V'] },
  PDF: { label: 'PDF', files: ['PDF'] },
  TXT: { label: 'Text', files: ['TXT'] },
  MS_WORD: { label: 'Microsoft word', files: ['DOC', 'DOCX'] },
  MS_EXCEL: { label: 'Microsoft excel', files: ['XLS', 'XLSX'] },
  MS_PRESENTATION: { label: 'Microsoft powerpoint', files: ['PPT'] },
  OO_WORD: { label: 'Open office word', files: ['ODT'] },
  OO_SPREADSHEET: { label: 'Open office excel', files: ['ODS'] },
  OO_PRESENTATTION: { label: 'Open office presentation', files: ['ODP'] },
  ZIP: { label: 'ZIP', files: ['ZIP'] },
  WRITE: { label: 'Write', files: ['JPEG'] },
  AI_OBJECT: { label: 'AI Object', files: ['ZIP'] },
  ANY_TYPE: { label: 'Any type', files: ['ALL_AVAILABLE'] },
  AR_OBJECT: { label: 'AR Object', files: ['USDZ'] },
} as const

export type ContentType = keyof typeof contentTypes
export type FileType = (typeof contentTypes)[ContentType]['files'][number]

export const allContentTypes = Object.keys(contentTypes) as ContentType[]
/** Films that come ready for phones. Records don't take them. */
export const presentedFilms = ['MOV', '3GP', 'M4V'] as const satisfies readonly FileType[]
const isPresented = (type: FileType): boolean => (presentedFilms as readonly FileType[]).includes(type)
export const allFileTypes = [...new Set(allContentTypes.flatMap((type): readonly FileType[] => contentTypes[type].files))].filter(
  (type) => !isPresented(type),
)

/** Which of them an edition of the plugins knows. */
export interface KnownTypes {
  readonly contentTypes: readonly ContentType[]
  readonly fileTypes: readonly FileType[]
}

/** By its name; nothing for a word that names none. */
export const findContentType = ({ contentTypes: known }: KnownTypes, name: string): ContentType | undefined =>
  known.find((type) => type === name.trim().toUpperCase())

export const labelOf = (type: ContentType): string => contentTypes[type].label

/** The endings, in capitals, of the files that belong to these kinds. */
export const filesOf = ({ fileTypes }: KnownTypes, types: readonly ContentType[]): FileType[] =>
  types.flatMap((type): readonly FileType[] => contentTypes[type].files).filter((file) => fileTypes.includes(file))

/** By the ending of a file's name; nothing for a file that we know nothing of. */
export const contentTypeOf = (known: KnownTypes, ending: string): ContentType | undefined =>
  known.contentTypes.find((type) => filesOf(known, [type]).some((file) => file === ending.trim().toUpperCase()))
