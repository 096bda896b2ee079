import { html, render } from 'lit'
import drawing from 'lucide-static/icons/x.svg?raw'
import { endingWith } from '../../../kit/endingWith.ts'
import { icon } from '../../../kit/icon.ts'
import { logged } from '../../../kit/log.ts'
import { openPopup } from '../../../kit/popup.ts'
import { type ComponentData, HostComponentLoader } from '../../core/hosted/HostComponentLoader.ts'
import { text as frame } from '../../core/texts.ts'

export interface ComponentPopup {
  /** Read aloud. */
  title: string
  /** Ids of the popup and its button, by which style sheets know them. */
  ids?: { popup: string; close: string }
  style: string
  data: ComponentData
  hear?: (event: unknown) => void
  until: AbortSignal
}

/** Shows a screen of the component host over the page, until it is closed. What it gives back closes it. */
export function showComponent({ title, ids, style, data, hear, until }: ComponentPopup): () => void {
  const box = Object.assign(document.createElement('div'), { id: ids?.popup ?? '', className: `componentPopup ${style}`, role: 'dialog' })
  box.ariaLabel = title
  const target = Object.assign(document.createElement('div'), { id: data.targetId, className: style })
  const shown = endingWith(until)
  const close = (): void => shown.abort()
  render(
    html`<button id=${ids?.close ?? ''} class="button close" aria-label=${frame.close} @click=${close}>${icon(drawing)}</button>${target}`,
    box,
  )
  openPopup(box, { glass: 'bgGlass', dismiss: close, until: shown.signal })
  const loader = new HostComponentLoader(data.componentName, data.targetId)
  Object.assign(loader, { componentData: data, eventHandler: hear })
  void logged('HostComponentLoader', 'load', () => loader.load(shown.signal))
  return close
}
