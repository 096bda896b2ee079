import { texts } from '../../../kit/texts/language.ts'

/** Kinds of content, and the files that belong to each. Their order counts: a file is of the first kind that has its ending. */
const contentTypes = {
  IMAGE: ['PNG', 'JPG', 'GIF', 'JPEG', 'BMP'],
  AUDIO: ['MP3', 'AAC', 'AIFF', 'WAV', 'MP4A', 'AA'],
  VIDEO: ['MP4', 'AVI', 'FLV', 'SWF', 'MPG', 'MPEG', 'MKV', 'MOV', '3GP', 'M4V'],
  PDF: ['PDF'],
  TXT: ['TXT'],
  MS_WORD: ['DOC', 'DOCX'],
  MS_EXCEL: ['XLS', 'XLSX'],
  MS_PRESENTATION: ['PPT'],
  OO_WORD: ['ODT'],
  OO_SPREADSHEET: ['ODS'],
  OO_PRESENTATTION: ['ODP'],
  ZIP: ['ZIP'],
  WRITE: ['JPEG'],
  AI_OBJECT: ['ZIP'],
  ANY_TYPE: ['ALL_AVAILABLE'],
  AR_OBJECT: ['USDZ'],
} as const

/** What users read of them. */
const labels = texts<ContentType>({
  IMAGE: ['Image', 'Изображение'],
  AUDIO: ['Audio', 'Аудио'],
  VIDEO: ['Video', 'Видео'],
  PDF: ['PDF', 'PDF'],
  TXT: ['Text', 'Текст'],
  MS_WORD: ['Microsoft word', 'Документ Word'],
  MS_EXCEL: ['Microsoft excel', 'Таблица Excel'],
  MS_PRESENTATION: ['Microsoft powerpoint', 'Презентация PowerPoint'],
  OO_WORD: ['Open office word', 'Документ OpenOffice'],
  OO_SPREADSHEET: ['Open office excel', 'Таблица OpenOffice'],
  OO_PRESENTATTION: ['Open office presentation', 'Презентация OpenOffice'],
  ZIP: ['ZIP', 'ZIP'],
  WRITE: ['Write', 'Написать'],
  AI_OBJECT: ['AI Object', 'Объект AI'],
  ANY_TYPE: ['Any type', 'Любой файл'],
  AR_OBJECT: ['AR Object', 'Объект AR'],
})

export type ContentType = keyof typeof contentTypes
type FileType = (typeof contentTypes)[ContentType][number]

export const allContentTypes = Object.keys(contentTypes) as ContentType[]
/** Films that come ready for phones. Records don't take them. */
export const presentedFilms = ['MOV', '3GP', 'M4V'] as const satisfies readonly FileType[]
const isPresented = (type: FileType): boolean => (presentedFilms as readonly FileType[]).includes(type)
export const allFileTypes = [...new Set(allContentTypes.flatMap((type): readonly FileType[] => contentTypes[type]))].filter(
  (type) => !isPresented(type),
)

/** Which of them an edition of the plugins knows. */
export interface KnownTypes {
  readonly contentTypes: readonly ContentType[]
  readonly fileTypes: readonly FileType[]
}

/** By its name; nothing for a word that names none. */
export const findContentType = (name: string): ContentType | undefined => allContentTypes.find((type) => type === name.trim().toUpperCase())

export const labelOf = (type: ContentType): string => labels[type]

/** The endings, in capitals, of the files that belong to these kinds. */
export const filesOf = ({ fileTypes }: KnownTypes, types: readonly ContentType[]): FileType[] =>
  types.flatMap((type): readonly FileType[] => contentTypes[type]).filter((file) => fileTypes.includes(file))

/** By the ending of a file's name; nothing for a file that we know nothing of. */
export const contentTypeOf = (known: KnownTypes, ending: string): ContentType | undefined =>
  known.contentTypes.find((type) => filesOf(known, [type]).some((file) => file === ending.trim().toUpperCase()))
