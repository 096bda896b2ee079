import { cleanMarkup } from '../../../kit/texts/markup.ts'
import type { Acted, ActedRecord } from '../actions/Acted.ts'
import type { ObjDetails } from '../details/ObjDetails.ts'
import { keyValues } from '../record/keyInfo.ts'
import { text } from '../texts.ts'
import { getFeedHtmlTitle, getFormFeedTitle, isMarkedUp } from './feedTitles.ts'

/** How many records a message names. */
const named = 5

/** The title of a row by the template of its form, as it stands before its user; nothing where that says nothing of the row. */
export function rowTitle(details: ObjDetails, row: ActedRecord['data'], form: string | number): DocumentFragment | undefined {
  const isMarked = isMarkedUp(details.getFormDetails(form)?.dispMetadata ?? '')
  const title = document.createDocumentFragment()
  title.append(isMarked ? cleanMarkup(getFeedHtmlTitle(details, row, form)) : getFormFeedTitle(details, row, form))
  // The commas of a template are no title, but a picture is one.
  return /[^\s\p{P}]/u.test(title.textContent) || title.querySelector('img, svg') ? title : undefined
}

/** What a record is called in messages: by its key, for a customer may have two orders, and by its title. */
export function getRowText(
  { details, inWords = (data) => data }: Pick<Acted, 'details' | 'inWords'>,
  { data, key, keyNames }: ActedRecord,
): string {
  const form = details.object.feedForm || '1'
  const title = details.getFormDetails(form)?.dispMetadata.trim() && rowTitle(details, inWords(data), form)?.textContent.trim()
  const name = keyValues(key, keyNames, (field) => data[field] ?? '').join(', ')
  return title?.includes(name) ? title : [name, title].filter(Boolean).join(', ')
}

/** The first of them, each on a line of its own, and how many others there are. */
export function listRows(acted: Pick<Acted, 'details' | 'inWords'>, records: readonly ActedRecord[]): string {
  const titles = records.slice(0, named).map((record) => getRowText(acted, record))
  return [...titles, ...(records.length > named ? [`${text.andOthers} ${records.length - named}`] : [])].join('\n')
}
