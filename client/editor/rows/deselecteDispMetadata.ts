import type { ObjDetails } from '../../objects/details/ObjDetails.ts'
import type { RowMap } from '../../objects/record/FormDataModel.ts'
import { CustomMenuImage } from '../../objects/titles/CustomMenuImage.ts'
import { rowTitle } from '../../objects/titles/rowText.ts'
import { ZynFeedIconGen } from '../../objects/titles/ZynFeedIconGen.ts'
import type { Editor } from '../Editor.ts'
import { saidInTitle } from './formColumns.ts'

/** What a row is called: by the template of its form, or by its number while there is nothing in it yet. */
export function deselecteDispMetadata(editor: Pick<Editor, 'details' | 'layouts'>, formNo: number, known: RowMap): Node {
  const { details } = editor
  const { dispMetadata = '', title = '' } = details.getFormDetails(formNo) ?? {}
  const row = saidInTitle(editor, formNo, known)
  return (dispMetadata.trim() && rowTitle(details, row, formNo)) || document.createTextNode(`${title} ${row.domID}`)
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
