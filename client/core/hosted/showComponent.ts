import { html, render } from 'lit'
import drawing from 'lucide-static/icons/x.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { logged } from '../../../kit/log.ts'
import { openPopup } from '../../../kit/popups/popup.ts'
import { endingWith } from '../../../kit/texts/endingWith.ts'
import { text } from '../texts.ts'
import { type ComponentData, HostComponentLoader } from './HostComponentLoader.ts'

interface ComponentPopup {
  /** The name of the popup, for screen readers. */
  title: string
  data: ComponentData
  isDashboard?: boolean
  /** The names by which style sheets know the popup, its close button, the element around that button, and the component's element. */
  ids?: { popup: string; close: string }
  styles: { popup: string; target: string; close?: string; aroundClose?: string }
  hear?: (event: unknown) => void
  until: AbortSignal
}

/** What closes the popup of a cached component, by its name. */
const cached = new Map<string, () => void>()

/** Shows a screen of the component host over the page, until the screen is closed or the returned function is called. */
export function showComponent({ title, data, isDashboard, ids, styles, hear, until }: ComponentPopup): () => void {
  const box = Object.assign(document.createElement('div'), { id: ids?.popup ?? '', className: `componentPopup ${styles.popup}` })
  Object.assign(box, { role: 'dialog', ariaLabel: title })
  const target = Object.assign(document.createElement('div'), { id: data.targetId, className: styles.target })
  const shown = endingWith(until)
  const close = (): void => shown.abort()
  // There is one of them: it leaves a popup that waits for its page, and comes to its user.
  if (data.cacheComp === 'true') {
    cached.get(data.componentName)?.()
    cached.set(data.componentName, close)
  }
  const button = html`<button id=${ids?.close ?? ''} class="button close ${styles.close ?? ''}" aria-label=${text.close} @click=${close}>
    ${icon(drawing)}
  </button>`
  render(html`${styles.aroundClose ? html`<div class=${styles.aroundClose}>${button}</div>` : button}${target}`, box)
  openPopup(box, { glass: 'bgGlass', dismiss: close, until: shown.signal })
  const loader = new HostComponentLoader(data.componentName, data.targetId, isDashboard ? 'dashboard' : 'component')
  Object.assign(loader, { componentData: data, eventHandler: hear })
  void logged('HostComponentLoader', 'load', () => loader.load(shown.signal))
  return close
}
