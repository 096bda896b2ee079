import { html, render } from 'lit'
import drawing from 'lucide-static/icons/x.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { openPopup } from '../../../kit/popup.ts'
import { onPage } from '../../../kit/window.ts'
import { text as frame } from '../../core/texts.ts'

type Load = (target: string, data: string, hear?: (event: unknown) => void) => unknown
const loader = 'loadComponent'

/** Whether the page has a component host. What leads to one of its screens isn't drawn without it. */
export const hasComponents = (): boolean => onPage<Load>(loader) !== undefined

export interface ComponentPopup {
  /** Read aloud. */
  title: string
  /** Ids of the popup's parts, by which components and style sheets know them. */
  ids: { popup?: string; close?: string; target: string }
  style: string
  data: Record<string, string>
  hear?: (event: unknown) => void
  until: AbortSignal
}

/** Shows a screen of the component host over the page, until it is closed. What it gives back closes it. */
export function showComponent({ title, ids, style, data, hear, until }: ComponentPopup): () => void {
  const box = Object.assign(document.createElement('div'), { id: ids.popup ?? '', className: `componentPopup ${style}`, role: 'dialog' })
  box.ariaLabel = title
  const target = Object.assign(document.createElement('div'), { id: ids.target, className: style })
  const leave = (): void => close()
  render(
    html`<button id=${ids.close ?? ''} class="button close" aria-label=${frame.close} @click=${leave}>${icon(drawing)}</button>${target}`,
    box,
  )
  const close = openPopup(box, { glass: 'bgGlass', dismiss: leave, until })
  onPage<Load>(loader)?.(ids.target, JSON.stringify(data), hear)
  return close
}
