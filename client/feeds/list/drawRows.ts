import { html, render } from 'lit'
import { debug, errorText } from '../../../kit/log.ts'
import { cleanMarkup } from '../../../kit/markup.ts'
import { onPage } from '../../../kit/window.ts'
import type { Transform } from '../../../kit/xslt.ts'
import type { LinkActionInfoBean } from '../../../wire/details/LinkActionInfoBean.ts'
import type { ObjDetails } from '../../objects/details/ObjDetails.ts'
import { getFeedHtmlTitle, getFormFeedTitle } from '../../objects/titles/feedTitles.ts'
import { ZynFeedIconGen } from '../../objects/titles/ZynFeedIconGen.ts'
import type { FeedRecord } from './FeedRecord.ts'

/** The columns that the header form shows, in their order. */
export const buildHeaderColumns = (columns: readonly LinkActionInfoBean[]): LinkActionInfoBean[] =>
  columns.filter(({ formNo }) => formNo.trim() === '1').sort((one, other) => (Number(one.lineNo) || 0) - (Number(other.lineNo) || 0))

/** An element for each row: the one that the server's style sheet makes of it, else the client's own. */
export async function drawRows(rows: readonly FeedRecord[], details: ObjDetails, sheet?: Transform): Promise<HTMLElement[]> {
  const bySheet = sheet && (await applySheet(rows, sheet))
  const elements = bySheet ?? rows.map((row) => drawRow(row, details))
  for (const [index, element] of elements.entries()) makeButton(element, rows[index]!.key)
  return elements
}

/** A sheet's own call for taps is gone where the key has a quote in it, or where the sheet has none. */
function makeButton(element: HTMLElement, key: string): void {
  element.role = 'button'
  element.tabIndex = 0
  if (element.matches('[onclick]') || element.querySelector('[onclick]')) return
  element.onclick = () => onPage<(key: string) => void>('getRowWisePkValue')?.(key)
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

function drawRow(row: FeedRecord, details: ObjDetails): HTMLElement {
  const { data, key } = row
  const form = details.object.feedForm || '1'
  const { dispMetadata = '', thumbImageCol = '', thumbAltCol = '', thumbObj = '' } = details.getFormDetails(form) ?? {}
  const picture = ZynFeedIconGen.addFeed(data[thumbImageCol] ?? '', data[thumbAltCol] ?? '', thumbObj, details.name)
  const isMarkup = dispMetadata.includes('<html>')
  const title = isMarkup ? cleanMarkup(getFeedHtmlTitle(details, data, form)) : getFormFeedTitle(details, data, form)
  const values = buildHeaderColumns(details.columns)
    .filter(({ fieldName }) => data[fieldName]?.trim() && !dispMetadata.includes(`{${fieldName}}`))
    .map(({ title, fieldName }) => `${title} `.replaceAll(' ', '\u00a0') + data[fieldName])

  const element = document.createElement('div')
  element.className = 'row'
  element.id = key
  element.setAttribute('feeddatajson', JSON.stringify(data))
  render(html`${picture?.element}<span><strong>${title}</strong><small>${values.join(' · ')}</small></span>`, element)
  return element
}
