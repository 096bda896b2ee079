import { logged } from '../../../kit/log.ts'
import { attributeNode, findDetails } from '../../../wire/records/detailXml.ts'

/** A row as feeds and forms pass it on: texts by field, with notes beside them. */
type RowMap = Record<string, string>

/** An empty element says nothing of its field, unlike one that holds an empty text. */
const saysNothing = (element: Element): boolean => !element.hasChildNodes() || element.firstElementChild !== null

/** Takes the fields of a row's element over into a row map. */
export function updateRowFormDataMap(row: RowMap, detail: Element): RowMap {
  for (const field of detail.children) if (!saysNothing(field)) row[field.nodeName] = field.textContent ?? ''
  return row
}

/** Takes over what a page script answers: elements named by the whole key of a field ("Detail2.5.amount"). */
export function checkForParentData(formNo: number, answer: string, row: RowMap): void {
  logged('ParentUtil', 'checkForParentData', () => {
    for (const field of findDetails(answer, formNo).flatMap((detail) => [...detail.children]))
      if (/^Detail.*\./.test(field.nodeName) && !saysNothing(field))
        row[field.nodeName.slice(field.nodeName.lastIndexOf('.') + 1)] = field.textContent ?? ''
  })
}

/** What a row's "attribute" element adds to a row map: each attribute, or the whole element, as it is and as it came. */
export function getAttributeMap(element: Element, takeAttributesApart: boolean): RowMap {
  if (!takeAttributesApart) return { [attributeNode]: element.outerHTML, [`ORIG_${attributeNode}`]: element.outerHTML }
  return Object.fromEntries(
    [...element.attributes].map(({ name, value }) => [name, name.toLowerCase() === 'domid' ? value.split(':')[0]! : value]),
  )
}
