import { html, type TemplateResult } from 'lit'
import { readFigure } from '../../../kit/texts/readFigure.ts'
import { writeFigure } from '../../../kit/texts/writeFigure.ts'
import type { PastCall } from '../../../wire/figures/hosted/calls.ts'
import { fallBackTo } from '../../host/fallBackTo.ts'
import { belowServer } from '../../host/serverAddress.ts'

const table = (heads: readonly string[], rows: readonly (readonly unknown[])[]): TemplateResult => {
  const cell = (value: unknown, place: number): TemplateResult => html`<td class=${place ? 'amount' : ''}>${value ?? ''}</td>`
  return html`<table class="table">
    <thead><tr>${heads.map((head, place) => html`<th class=${place ? 'amount' : ''}>${head}</th>`)}</tr></thead>
    <tbody>${rows.map((row) => html`<tr>${row.map(cell)}</tr>`)}</tbody>
  </table>`
}

/** What is no number stays as it is. */
function writeAmount(value: unknown): unknown {
  const figure = readFigure(value)
  return figure === undefined ? value : writeFigure(figure, 2)
}

/** Photographs that can't be had give way to a picture that says so. */
const brokenImage = fallBackTo('broken-image.png')

/** What was ordered at a call, by product and by brand, and the photographs of what the customer displays. */
export function drawPastCall({ ORDER_DETAILS = [], BRAND_DETAILS = [], DISPLAY_DETAILS = [] }: PastCall): TemplateResult {
  const photo = (path = '', words = ''): unknown =>
    path && html`<img src=${belowServer(path)} alt=${words} loading="lazy" @error=${brokenImage} />`
  return html`${table(
    ['Product', 'Quantity', 'Value'],
    ORDER_DETAILS.map(({ ITEM_DESCR, QUANTITY, VALUE }) => [ITEM_DESCR, QUANTITY, writeAmount(VALUE)]),
  )}
  ${table(
    ['Brand', 'Actual Order'],
    BRAND_DETAILS.map(({ BRAND_DESCR, BRAND, ORDER_COUNT, ACTUAL_ORDER }) => [BRAND_DESCR ?? BRAND, ORDER_COUNT ?? ACTUAL_ORDER]),
  )}
  ${table(
    ['Display Area', 'Display Image'],
    DISPLAY_DETAILS.map(({ DISPLAY_AREA, DISPLAY_IMAGE }) => [DISPLAY_AREA, photo(DISPLAY_IMAGE, DISPLAY_AREA)]),
  )}`
}
