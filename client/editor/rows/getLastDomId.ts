import { readDetails } from '../../../wire/records/detailXml.ts'
import type { Editor } from '../Editor.ts'

/** The id for another row of a form: one more than the highest, also of rows that are to be deleted. */
export function getLastDomId({ model }: Pick<Editor, 'model'>, formNo: number): string {
  const xml = model.formXml[formNo]
  const numbers = (xml ? readDetails(xml, formNo) : []).map(({ domID }) => Number.parseInt(domID, 10) || 0)
  return String(numbers.reduce((highest, one) => Math.max(highest, one), 0) + 1)
}
