import { html, render } from 'lit'
import { logged } from '../../../kit/log.ts'
import { escapeMarkup, fillTemplate } from '../../../kit/texts/fillTemplate.ts'
import { cleanMarkup } from '../../../kit/texts/markup.ts'
import { markWords } from '../../../kit/texts/markWords.ts'
import type { LookupRow } from '../../../wire/lookups/lookup.ts'
import { getDisplayLabelForPophelp } from '../titles/displayLabel.ts'
import { ZynFeedIconGen } from '../titles/ZynFeedIconGen.ts'
import { isFigure, shownColumns, valueColumn } from './lookupColumns.ts'
import type { PophelpInfoRequest } from './lookupRows.ts'

type Lookup = Pick<PophelpInfoRequest, 'object' | 'field' | 'descriptor'>

/**
 * What stands in the row of a value, in lists and suggestions alike: its picture, its name, what else is to be known of it. The
 * words that somebody looks for are marked.
 */
export function drawLookupRow(lookup: Lookup, row: LookupRow, words: readonly string[] = []): DocumentFragment {
  const drawn = document.createDocumentFragment()
  const picture = lookupPicture(lookup, row)
  const title = getFeedHtmlTitle(row, lookup.descriptor.LAYOUT)
  render(title ? drawTitle(cleanMarkup(title)) : drawColumns(lookup, row), drawn)
  // Who looks for "rice" doesn't mean the label "Price".
  for (const part of title ? [drawn] : drawn.querySelectorAll('strong, data')) markWords(part, words)
  if (picture) drawn.prepend(picture)
  return drawn
}

/** Nothing where the lookup has none. */
export function lookupPicture({ object, descriptor }: Lookup, row: LookupRow): HTMLElement | undefined {
  const { THUMB_IMAGE_COL, THUMB_ALT_COL, THUMB_OBJ } = descriptor
  return ZynFeedIconGen.addFeed(row[THUMB_IMAGE_COL] ?? '', row[THUMB_ALT_COL] ?? '', THUMB_OBJ, object)?.element
}

/** Markup by the template of a lookup's layout, with the values as text: `{"template":"<b>{{item_name}}</b>"}`. Empty where there is none. */
export function getFeedHtmlTitle(row: LookupRow, feedInfo: string): string {
  if (!feedInfo.trim()) return ''
  const read = (): string => {
    const { template = '' }: { template?: string } = JSON.parse(feedInfo)
    return fillTemplate(template, '{{x}}', (column) => (Object.hasOwn(row, column) ? escapeMarkup(row[column]!) : undefined))
  }
  return logged('ObjDetails', 'getFeedTitle', read) ?? ''
}

/** A template may name the parts of a row itself. */
const drawTitle = (title: DocumentFragment) =>
  title.firstChild?.nodeName === 'SPAN' ? title : html`<span><strong>${title}</strong></span>`

/** The code is what the user knows least: the name stands first. A number says nothing without its label. */
function drawColumns(lookup: Lookup, row: LookupRow) {
  const value = valueColumn(lookup, row)
  const columns = shownColumns(lookup, row).filter((column) => row[column]?.trim())
  const name = columns.find((column) => column !== value) ?? value
  const write = (column: string) => {
    const label = column === value || !isFigure(row[column]!) ? '' : `${getDisplayLabelForPophelp(column)}\u00a0`
    return html`${label}<data>${row[column]}</data>`
  }
  const rest = columns.filter((column) => column !== name).map((column, place) => [place ? ' · ' : '', write(column)])
  return html`<span><strong>${row[name]}</strong><small>${rest}</small></span>`
}
