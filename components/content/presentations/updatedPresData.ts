import { writeDate } from '../../../kit/texts/dates.ts'
import { type PresentationRecord, readFlow } from '../../../wire/fieldForce/presentations.ts'
import { purposes } from './purposes.ts'

/** What the list says of a presentation. */
export interface ListedPresentation {
  displayDate?: string
  brandCount?: number
  fileCount?: number
  pres_title?: string
}

/** What can't be read is left out; the presentation is listed all the same. */
export function updatedPresData({ addDate, presDetail, presPurpose }: PresentationRecord): ListedPresentation {
  const listed: ListedPresentation = { pres_title: purposes[presPurpose] }
  try {
    listed.displayDate = writeDate(new Date(addDate), 'dd/MM/yy')
    const brands = readFlow(presDetail)
    if (!brands) throw new Error('There are no brands.')
    listed.brandCount = brands.length
    listed.fileCount = brands.reduce((sum, brand) => sum + brand.DOCS.length, 0)
  } catch (error) {
    console.error('Date Exception in PresentationListComponent', error)
  }
  return listed
}
