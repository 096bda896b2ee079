import { html, render } from 'lit'
import cloudOff from 'lucide-static/icons/cloud-off.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { text as feeds } from '../../feeds/texts.ts'
import { text } from '../texts.ts'

/** Says how many rows there are. */
interface Head {
  element: HTMLElement
  count(rows: number): void
}

/** Above the rows, with what is entered in them. */
export function drawHead(title: string, entryLabel: string): Head {
  const element = Object.assign(document.createElement('h2'), { className: 'list-head' })
  return { element, count: (rows) => render(html`<span>${title} · ${rows}</span><span>${entryLabel}</span>`, element) }
}

/** In the band, where the rows have heads of their own. */
export function drawTotal(title: string): Head {
  const element = Object.assign(document.createElement('div'), { className: 'totals' })
  return { element, count: (rows) => render(html`<span>${title} <strong>${rows}</strong></span>`, element) }
}

/** The server couldn't be reached: these are the rows of the last time. */
export function drawKeptNotice(): HTMLElement {
  const element = Object.assign(document.createElement('div'), { className: 'banner unsent', role: 'status' })
  render(html`${icon(cloudOff)}<span><b>${feeds.noNetwork}</b> ${text.keptOffers}</span>`, element)
  return element
}
