import { debug } from '../../../kit/log.ts'
import { writeXml } from '../../../kit/texts/xml.ts'
import { ObjDetails } from '../../objects/details/ObjDetails.ts'
import type { MZynOffline } from './MZynOffline.ts'

/**
 * What the server would answer for a form: its rows in the record, else those of the blank form, and the rows of the pages that belong to
 * the form.
 */
export function getFormDataOffline(record: MZynOffline, form: number, blank: string, parent?: string): string {
  const details = ObjDetails.getObjDetails(record.object)
  const { formType = '', parentKeyCol = '' } = details.getFormDetails(form) ?? {}
  const key = details.isSubForm(form) && parentKeyCol.trim() ? parent : undefined
  if (key !== undefined) debug(`Applying cacheXML to fileXML :: parentKeyCol[${parentKeyCol}] parentKeyValue[${key}]`)
  return writeXml(
    'Root',
    (record.xml(form, key) || blank) +
      pagesOf(details, formType)
        .map((page) => record.xml(page))
        .join(''),
  )
}

/**
 * "2:MP:5" says that forms 3 and 4 are pages of form 2. Sub-forms at the beginning of the pages are left out: their rows come with the rows
 * to which they belong.
 */
function pagesOf(details: ObjDetails, formType: string): number[] {
  const [, first, end] = /^(\d+):MP:(\d+)$/.exec(formType.trim()) ?? []
  if (!first) return []
  const pages = Array.from({ length: Math.max(Number(end) - Number(first) - 1, 0) }, (_, index) => Number(first) + 1 + index)
  const start = pages.findIndex((page) => !details.isSubForm(page))
  return start < 0 ? [] : pages.slice(start)
}
