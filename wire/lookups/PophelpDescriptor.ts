import { readXml, textOf, writeData, writeText, writeXml } from '../../kit/texts/xml.ts'

/** The attributes of a "POPUP" element. */
export const popupAttributes = [
  ...(['AUTO_FILL_LEN', 'AUTO_MIN_LENGTH', 'CHG_DATE', 'CHG_TERM', 'CHG_USER', 'DEFAULT_COL', 'DIST_OPT', 'DW_OBJECT'] as const),
  ...(['FIELD_NAME', 'FILTER_STRING', 'HEIGHT', 'HELP_OPTION', 'ID', 'MOD_NAME', 'MSG_TITLE', 'MULTI_OPT', 'PAGE_CONTEXT'] as const),
  ...(['POPHELP_COLS', 'POPHELP_SOURCE', 'POPUP_XSL_NAME', 'POP_ALIGN', 'QUERY_MODE', 'SQL_INPUT', 'SQL_STR'] as const),
  ...(['THUMB_ALT_COL', 'THUMB_IMAGE_COL', 'THUMB_OBJ', 'WIDTH', 'DATA_MODEL_NAME', 'FILTER_EXPR', 'ITEM_CHANGE'] as const),
  ...(['VALIDATE_DATA', 'MSG_NO', 'MSG_TYPE', 'MSG_STR', 'MSG_DESCR', 'OBJ_NAME__DS', 'OBJ_NAME__DS_RIGHTS', 'LAYOUT'] as const),
]

/** Where the values of a field come from and how they are offered. MOD_NAME "X" marks what holds for all objects. */
export type PophelpDescriptor = Record<(typeof popupAttributes)[number], string>

export const readDescriptor = (popup: Element): PophelpDescriptor =>
  Object.fromEntries(popupAttributes.map((name) => [name, popup.getAttribute(name)?.trim() ?? ''])) as PophelpDescriptor

/** One that the client makes itself. */
export const describePopup = (values: Partial<PophelpDescriptor>): PophelpDescriptor =>
  ({ ...Object.fromEntries(popupAttributes.map((name) => [name, ''])), ...values }) as PophelpDescriptor

/** The elements of the lookup metadata, in their order. */
const written = [
  ...(['FIELD_NAME', 'MOD_NAME', 'SQL_STR', 'DW_OBJECT', 'MSG_TITLE', 'WIDTH', 'HEIGHT', 'CHG_DATE', 'CHG_USER', 'CHG_TERM'] as const),
  ...(['DIST_OPT', 'FILTER_STRING', 'SQL_INPUT', 'DEFAULT_COL', 'POP_ALIGN', 'QUERY_MODE', 'PAGE_CONTEXT', 'MULTI_OPT'] as const),
  ...(['POPHELP_SOURCE', 'THUMB_OBJ', 'THUMB_IMAGE_COL', 'THUMB_ALT_COL', 'ITEM_CHANGE', 'VALIDATE_DATA', 'LAYOUT'] as const),
]

/** The lookup of a field as lists of values read it; one descriptor may serve fields of several names. It holds a query of the server's and never leaves the client. */
export function toMetadataXml(descriptor: PophelpDescriptor, field: string): string {
  const values = { ...descriptor, FIELD_NAME: field }
  const write = (name: (typeof written)[number]): string => {
    // The "[" belongs to the format: readers of the query drop its first sign.
    if (name === 'SQL_STR') return writeXml(name, writeData(`[${values.SQL_STR}`))
    if (name === 'LAYOUT') return writeXml(name, writeData(values.LAYOUT))
    return writeXml(name === 'MULTI_OPT' ? 'MULTIPLE_OPT' : name, writeText(values[name]))
  }
  return `<?xml version='1.0' encoding='utf-8'?>${writeXml('DOCUMENTROOT', writeXml('METADATA', written.map(write).join('')))}`
}

/** How many values the lookup metadata allows: 0 for one. */
export function readMultipleOption(metadata: string): number {
  const root = readXml(metadata)
  return (root && Number.parseInt(textOf(root, 'MULTIPLE_OPT'), 10)) || 0
}
