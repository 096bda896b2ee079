import { html, render } from 'lit'
import { debug, errorText } from '../../../kit/log.ts'
import { checkNull } from '../../../kit/texts/checkNull.ts'
import { cleanMarkup } from '../../../kit/texts/markup.ts'
import type { Transform } from '../../../kit/texts/xslt.ts'
import { onPage } from '../../../kit/window.ts'
import type { LinkActionInfoBean } from '../../../wire/details/LinkActionInfoBean.ts'
import type { Columns } from '../../fields/describeFields.ts'
import { inWords, wordsFor } from '../../fields/wordsFor.ts'
import type { ObjDetails } from '../../objects/details/ObjDetails.ts'
import { titleFields } from '../../objects/titles/feedTitles.ts'
import { rowTitle } from '../../objects/titles/rowText.ts'
import { ZynFeedIconGen } from '../../objects/titles/ZynFeedIconGen.ts'
import type { FeedRecord } from './FeedRecord.ts'
import { writeRowData } from './rowData.ts'

/** The columns that the header form shows, in their order. */
export const buildHeaderColumns = (columns: readonly LinkActionInfoBean[]): LinkActionInfoBean[] =>
  columns.filter(({ formNo }) => formNo.trim() === '1').sort((one, other) => (Number(one.lineNo) || 0) - (Number(other.lineNo) || 0))

/** How the rows of a list look: as the server's style sheet draws them, else as the client does, with words in place of codes. */
interface RowLook {
  sheet?: Transform
  columns: Columns
}

/** An element for each row. */
export async function drawRows(rows: readonly FeedRecord[], details: ObjDetails, { sheet, columns }: RowLook): Promise<HTMLElement[]> {
  const bySheet = sheet && (await applySheet(rows, sheet))
  const elements = bySheet ?? rows.map((row) => drawRow(row, details, columns))
  for (const [index, element] of elements.entries()) makeCell(element, rows[index]!.key)
  return elements
}

const ownTap = '[onclick*="getRowWisePkValue("], [href*="getRowWisePkValue("]'

/**
 * A tap on a row carries the row's own key, whatever the style sheet has written into the call: a quote in a key would end it there,
 * and name another record. Other calls of the row stay.
 */
function makeCell(element: HTMLElement, key: string): void {
  element.role = 'gridcell'
  for (const one of [element, ...element.querySelectorAll(ownTap)].filter((one) => one.matches(ownTap))) {
    one.removeAttribute('onclick')
    one.removeAttribute('href')
  }
  if (!element.matches('[onclick]')) element.onclick = () => onPage<(key: string) => void>('getRowWisePkValue')?.(key)
}

/** A sheet that fails, or makes something else of the rows than one element each, must not hide them. */
async function applySheet(rows: readonly FeedRecord[], sheet: Transform): Promise<HTMLElement[] | undefined> {
  try {
    const markup = cleanMarkup(await sheet(`<Root>${rows.map(({ xml }) => xml).join('')}</Root>`))
    const elements = [...markup.children].filter((one) => one instanceof HTMLElement)
    if (elements.length === rows.length) return elements
    debug(`The style sheet makes ${elements.length} elements of ${rows.length} rows.`)
  } catch (error) {
    debug(`The style sheet of the rows can't be applied: ${errorText(error)}`)
  }
  return undefined
}

/** How many columns stand below the title: the rest is seen when the record is opened. */
const columnCount = 4

function drawRow({ data, key }: FeedRecord, details: ObjDetails, described: Columns): HTMLElement {
  const form = details.object.feedForm || '1'
  const { dispMetadata = '', thumbImageCol = '', thumbAltCol = '', thumbObj = '' } = details.getFormDetails(form) ?? {}
  const picture = ZynFeedIconGen.addFeed(data[thumbImageCol] ?? '', data[thumbAltCol] ?? '', thumbObj, details.name)
  const title = rowTitle(details, inWords(data, dispMetadata, described), form)
  const named = new Set(titleFields(dispMetadata))
  const columns = buildHeaderColumns(details.columns).filter(({ fieldName }) => data[fieldName]?.trim() && !named.has(fieldName))
  const said: string[] = []
  for (const { title, fieldName } of columns) {
    const field = described.get(fieldName)
    const stored = checkNull(data[fieldName])
    const value = field ? wordsFor(field, stored) : stored.trim()
    // A small table has no words.
    if (value) said.push(`${title} ${value}`)
    if (said.length === columnCount) break
  }
  const values = said.map((one, place, { length }) => html`<span class="together">${one}${place < length - 1 ? ' ·' : ''}</span> `)

  const element = document.createElement('div')
  element.className = 'row'
  element.id = key
  element.setAttribute('feeddatajson', writeRowData(data))
  render(html`${picture?.element}<span><strong>${title ?? key.replace(/:$/, '')}</strong><small>${values}</small></span>`, element)
  return element
}
