import type { ContentPlugin } from '../ContentPlugin.ts'

/** New documents for a record: of which type, from where, and what is said about each. */
export function drawAddForm(_plugin: ContentPlugin): HTMLElement {
  throw new Error('The form for new documents is being built.')
}
