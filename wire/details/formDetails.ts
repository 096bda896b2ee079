import { textsOf } from '../../kit/texts/xml.ts'

/** A form of an object, as the server describes it. */
export const formFields = [
  'objName',
  'title',
  /** "F" free form, "T" table, "C" cards. */
  'scrFlag',
  /** Empty for a plain form, "SP" for a page within another; "2:MP:5" when forms 3 and 4 are pages of form 2. */
  'formType',
  /** How a row is called: "{cust_name}, {city}"; markup when it contains "<html>". */
  'dispMetadata',
  /** The column of the parent row to which the rows of this form belong. */
  'parentKeyCol',
  /** Settings for scanning and searching, as XML. */
  'scanMetadata',
  'assistedMode',
  /** Fields, joined by ",", whose values tell the form's kept replies apart. */
  'storageKeyMetadata',
  ...(['selectionMode', 'defaultView', 'useCommonDefData', 'duplicateAdd'] as const),
  /** The picture of a row: the object and column that it comes from, and the column with the text in its place. */
  ...(['thumbObj', 'thumbImageCol', 'thumbAltCol'] as const),
  'formName',
  'formIcon',
  /** What the editor's header tells of a record: groups joined by ",", values within a group by ":". */
  'keyInfo',
  /** The key fields, where they differ from those that the layout marks. */
  'tranIdCol',
  'formViewOpts',
] as const

export interface ObjFormDetails extends Record<(typeof formFields)[number], string> {
  no: string
  /** The key columns, joined by ":". */
  TranIdCols: string
}

/** A form of which the server says nothing. */
export const plainForm = Object.fromEntries(formFields.map((name) => [name, ''])) as Record<(typeof formFields)[number], string>

/** A "form" element: its number as attribute "no", an element a value. */
export const readForm = (element: Element): ObjFormDetails => ({
  no: element.getAttribute('no') ?? '',
  ...textsOf(element, formFields),
  // Some servers write this name in their own case.
  TranIdCols: [...element.children].findLast(({ nodeName }) => nodeName.toLowerCase() === 'tranidcols')?.textContent?.trim() ?? '',
})
