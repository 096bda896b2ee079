import { cleanMarkup } from '../../../kit/markup.ts'
import { getFeedHtmlTitle, getFormFeedTitle } from '../../objects/titles/feedTitles.ts'
import type { ActedRow, Feed } from './Feed.ts'

/** What a record is called in messages: by its key, for a customer may have two orders, and by its title. */
export function getRowText({ details }: Pick<Feed, 'details'>, { data, key }: ActedRow): string {
  const form = details.object.feedForm || '1'
  const template = details.getFormDetails(form)?.dispMetadata.trim()
  const title = template?.includes('<html>')
    ? cleanMarkup(getFeedHtmlTitle(details, data, form)).textContent
    : template && getFormFeedTitle(details, data, form)
  const name = key.replace(/:$/, '')
  return title?.includes(name) ? title.trim() : [name, title?.trim()].filter(Boolean).join(', ')
}
