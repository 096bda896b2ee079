import { textsOf } from '../kit/xml.ts'

/** A form of an object, as its details and its forms-and-buttons reply describe it. */
export const formFields = [
  ...(['objName', 'title', 'scrFlag', 'formType', 'dispMetadata', 'parentKeyCol', 'scanMetadata', 'assistedMode'] as const),
  ...(['storageKeyMetadata', 'selectionMode', 'defaultView', 'useCommonDefData', 'duplicateAdd'] as const),
  ...(['thumbObj', 'thumbImageCol', 'thumbAltCol', 'formName', 'formIcon', 'keyInfo', 'tranIdCol', 'formViewOpts'] as const),
]

export interface FormDetails extends Record<(typeof formFields)[number], string> {
  no: string
  /** The key columns, joined by ":". */
  TranIdCols: string
}

/** A "form" element: its number as attribute "no", an element a value. */
export const readForm = (element: Element): FormDetails => ({
  no: element.getAttribute('no') ?? '',
  ...textsOf(element, [...formFields, 'TranIdCols']),
})
