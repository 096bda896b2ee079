import type { Point } from './town.ts'

/** A part of the world map, in pixels of the whole at that zoom. */
export interface View {
  zoom: number
  left: number
  top: number
  width: number
  height: number
}

/** The client's own colours: a picture can't read its style sheet. */
export const tone = {
  land: '#edf0f5', // --ground
  street: '#ffffff', // --surface
  house: '#e1e7f1', // --surface-press
  line: '#d8dee8', // --line
  park: '#dcf2e5', // --success-tint
  water: '#c3d6f5', // --accent, a quarter of it on --ground
  words: '#4b566b', // --text-soft
}

export const toPath = (points: readonly Point[], end: 'open' | 'closed' = 'closed'): string =>
  `M${points.map(([x, y]) => `${x.toFixed(1)} ${y.toFixed(1)}`).join('L')}${end === 'open' ? '' : 'Z'}`
