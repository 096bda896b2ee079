import type { ContentPlugin } from '../ContentPlugin.ts'

/** The documents of a record, or the given ones, one at a time; in "EDIT" each can be replaced or deleted. */
export function drawViewer(_plugin: ContentPlugin, _mode: 'EDIT' | 'VIEW'): HTMLElement {
  throw new Error('The viewer of documents is being built.')
}
