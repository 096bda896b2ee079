import { attributeOf, findDetails } from './detailXml.ts'
import { readRecordRows } from './recordRows.ts'

const filter = (xml: string, form: number, keep: (detail: Element) => boolean): string =>
  findDetails(xml, form)
    .filter(keep)
    .map(({ outerHTML }) => outerHTML)
    .join('')

const isDeleted = (detail: Element): boolean => attributeOf(detail)?.getAttribute('updateFlag')?.toUpperCase() === 'D'

/** The rows that a wizard takes: all but those that somebody has deselected or taken out. */
export const filterSelectedDetails = (xml: string, form: number): string =>
  filter(xml, form, (detail) => (detail.getAttribute('selected') ?? 'Y').toUpperCase() === 'Y' && !isDeleted(detail))

/** The rows that are left of a transaction. One without an "attribute" element is none of its own. */
export const filterNonDeletedDetails = (xml: string, form: number): string =>
  filter(xml, form, (detail) => {
    const attribute = attributeOf(detail)
    return attribute !== undefined && !['', 'D'].includes((attribute.getAttribute('updateFlag') ?? 'E').toUpperCase())
  })

/** All rows of a record but those that are to be deleted. */
export const withoutDeleted = (details: string): string =>
  readRecordRows(details)
    .map(({ element }) => (isDeleted(element) ? '' : element.outerHTML))
    .join('')
