import { html } from 'lit'
import chartColumn from 'lucide-static/icons/chart-column.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { drawOffer } from '../../core/frame/lists/drawEmpty.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import { text } from '../texts.ts'

/** Stands in a card until there are figures. */
export const waiting = html`<div role="status" aria-label=${text.figuresOnTheirWay}><span class="skeleton"></span><span class="skeleton"></span></div>`

/** Stands in a card for which the server has nothing; where its user has chosen too little, he can choose more. */
export const drawNoData = (changeScope?: () => void): Content =>
  html`<div class="empty">${icon(chartColumn)}<strong>${text.noData}</strong>${changeScope && drawOffer({ text: text.changeScope, run: changeScope })}</div>`
