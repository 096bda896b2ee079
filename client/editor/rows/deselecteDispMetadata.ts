import { cleanMarkup } from '../../../kit/texts/markup.ts'
import { inWords } from '../../fields/wordsFor.ts'
import type { ObjDetails } from '../../objects/details/ObjDetails.ts'
import type { RowMap } from '../../objects/record/FormDataModel.ts'
import { CustomMenuImage } from '../../objects/titles/CustomMenuImage.ts'
import { getFeedHtmlTitle, getFormFeedTitle, titleFields } from '../../objects/titles/feedTitles.ts'
import { ZynFeedIconGen } from '../../objects/titles/ZynFeedIconGen.ts'
import type { Editor } from '../Editor.ts'

/** What a row is called: by the template of its form, or by its number while there is nothing in it yet. */
export function deselecteDispMetadata({ details, layouts }: Pick<Editor, 'details' | 'layouts'>, formNo: number, known: RowMap): Node {
  const { dispMetadata = '', title = '' } = details.getFormDetails(formNo) ?? {}
  const layout = layouts?.layouts.get(String(formNo))
  const row = layout ? inWords(known, titleFields(dispMetadata), { layout, details, form: formNo }) : known
  if (dispMetadata.includes('<html>')) return cleanMarkup(getFeedHtmlTitle(details, row, formNo))
  const words = dispMetadata.trim() && getFormFeedTitle(details, row, formNo)
  // The commas of a template are no title.
  return document.createTextNode(/[\p{L}\p{N}]/u.test(words) ? words : `${title} ${row.domID}`)
}

/** The picture that the form names, else the initials of the title. */
export function rowIcon(details: ObjDetails, formNo: number, row: RowMap, title: string): HTMLElement {
  const { thumbImageCol = '', thumbAltCol = '', thumbObj = '' } = details.getFormDetails(formNo) ?? {}
  const icon = ZynFeedIconGen.addFeed(row[thumbImageCol] ?? '', row[thumbAltCol] ?? '', thumbObj, details.name)
  const { element } = icon ?? new CustomMenuImage('', { name: title })
  // The initials of "01-Jan-2027" would be "0J": of a date its day is shown.
  const [day] = /^\d\d(?=\D)/.exec(title) ?? []
  if (!icon && day) element.querySelector('span')!.textContent = day
  return element
}
