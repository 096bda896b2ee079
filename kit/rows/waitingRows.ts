import { html, type TemplateResult } from 'lit'

interface Look {
  /** Classes of what stands in front of the words, where the rows have that. */
  mark?: string
  isShort?: boolean
}

/** Stand for rows that are on their way, and are as high as those will be. */
export const waitingRows = (count = 3, { mark, isShort = false }: Look = {}): TemplateResult[] =>
  Array.from(
    { length: count },
    () =>
      html`<div class="row ${isShort ? 'short' : ''}">${mark && html`<span class=${mark}></span>`}<span><span class="skeleton"></span>${isShort ? null : html`<span class="skeleton"></span>`}</span></div>`,
  )
