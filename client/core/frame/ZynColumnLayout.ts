import { html, type TemplateResult } from 'lit'
import type { Content } from './WallToWallPanel.ts'

/** 1 is the column on the right, 2 the one on the left, 3 the middle; 4 and 5 stand between them. */
type Position = 1 | 2 | 3 | 4 | 5

const layouts = {
  /** One wide column, one narrow. */
  two: { style: 'two-columns', order: [2, 1] },
  /** Headers, pagers, footers with one action. */
  three: { style: 'three-columns', order: [2, 3, 1] },
  /** The sections of the client, at the thumb. */
  five: { style: 'navigationFooter', order: [2, 5, 3, 4, 1] },
} as const

/** A row of columns with settled widths. Its callers name places, not columns, so that the way back is always on the left. */
export const ZynColumnLayout = {
  getLayout(mode: keyof typeof layouts, at: Partial<Record<Position, Content>>): TemplateResult {
    const { style, order } = layouts[mode]
    const cell = (content: Content = null) => (typeof content === 'string' || !content ? html`<span>${content}</span>` : content)
    return html`<div class=${style}>${order.map((position) => cell(at[position]))}</div>`
  },
}
