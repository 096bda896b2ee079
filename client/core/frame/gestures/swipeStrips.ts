import { html, type TemplateResult } from 'lit'
import { styleMap } from 'lit/directives/style-map.js'
import type { Content } from '../WallToWallPanel.ts'

/** One button that appears when a row is swiped. */
export interface SwipeAction {
  text: string
  icon: Content
  /** A colour, or a gradient; blank takes the colour of its place. */
  color: string
  run: () => void
}

/** By place, from the first button on. */
const colors = {
  left: ['#2087fc', '#a9a9a9', '#37BC9B'],
  right: ['#37BC9B', '#a9a9a9', '#2087fc'],
}

export const addToRightSp = (actions: readonly SwipeAction[]): TemplateResult => strip('right', actions)
export const addToLeftSp = (actions: readonly SwipeAction[]): TemplateResult => strip('left', actions)

const strip = (side: 'left' | 'right', actions: readonly SwipeAction[]): TemplateResult =>
  html`<div><div class="${side}HoriPanel">${actions.map((action, index) => button(action, colors[side][index]))}</div></div>`

function button({ text, icon, color, run }: SwipeAction, ofPlace: string | undefined): TemplateResult {
  const [ground] = (color.trim() || ofPlace || '').split(';') // what follows would be other styles
  const style = ground?.includes(',') ? { background: ground } : { 'background-color': ground }
  return html`<button class="actionBtn" style=${styleMap(style)} @click=${run}>
    <span style="padding: 5px 0 0 25px; color: white">${icon}</span><span style="color: white; padding-top: 10px">${text}</span>
  </button>`
}
