import { cleanMarkup } from '../../../kit/texts/markup.ts'
import type { ActedRecord } from '../actions/Acted.ts'
import type { ObjDetails } from '../details/ObjDetails.ts'
import { text } from '../texts.ts'
import { getFeedHtmlTitle, getFormFeedTitle, isMarkup } from './feedTitles.ts'

/** How many records a message names. */
const named = 5

/** What a record is called in messages: by its key, for a customer may have two orders, and by its title. */
export function getRowText(details: ObjDetails, { data, key }: ActedRecord): string {
  const form = details.object.feedForm || '1'
  const template = details.getFormDetails(form)?.dispMetadata.trim()
  const title =
    template && isMarkup(template)
      ? cleanMarkup(getFeedHtmlTitle(details, data, form)).textContent
      : template && getFormFeedTitle(details, data, form)
  const name = key.replace(/:$/, '')
  return title?.includes(name) ? title.trim() : [name, title?.trim()].filter(Boolean).join(', ')
}

/** The first of them, each on a line of its own, and how many others there are. */
export function listRows(details: ObjDetails, records: readonly ActedRecord[]): string {
  const titles = records.slice(0, named).map((record) => getRowText(details, record))
  return [...titles, ...(records.length > named ? [`${text.andOthers} ${records.length - named}`] : [])].join('\n')
}
