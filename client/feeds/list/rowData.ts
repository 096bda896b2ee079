import { byName } from '../../../kit/texts/byName.ts'
import { getAttributeMap } from '../../objects/record/rowFormDataMap.ts'

/** A record as it was observed: written as text by some servers, as elements by others. */
const observed = 'observ_data'

function readField(field: Element): string {
  const isText = field.nodeName !== observed || field.firstChild?.nodeType === Node.CDATA_SECTION_NODE
  return isText ? (field.textContent ?? '') : field.outerHTML
}

/**
 * A row as actions read it: its fields, with "<field>~protect~" for those that say so; what the row and its "attribute" element carry;
 * its id as "titleKey"; and its place.
 */
export function createRowFormDataMap(form: string, row: Element, index: number): Record<string, string> {
  const notes = getAttributeMap(row, true)
  const fields = byName<string>()
  for (const field of row.children) {
    const name = field.nodeName
    if (name.toLowerCase() === 'attribute') {
      Object.assign(notes, getAttributeMap(field, true), getAttributeMap(field, false))
      continue
    }
    fields[name] = readField(field)
    const protect = field.getAttribute('protect')
    if (protect !== null) fields[`${name}~protect~`] = protect
  }
  return byName(notes, fields, { titleKey: row.getAttribute('domID') ?? '', ROW_DATA_MAP_IDX: `${form}_${index}` })
}

/** The same for page scripts: they know a line by the id of its row, while its key and its title have the number that the record gives it. */
export const writeRowData = (data: Readonly<Record<string, string>>): string =>
  JSON.stringify('line_no' in data ? { ...data, line_no: data.titleKey } : data)
