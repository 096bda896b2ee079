import { html, nothing, render } from 'lit'
import drawing from 'lucide-static/icons/x.svg?raw'
import { endingWith } from '../../kit/endingWith.ts'
import { icon } from '../../kit/icon.ts'
import { type EntryHolder, leaveEntry } from '../../kit/openEntries.ts'
import { openPopup } from '../../kit/popups/popup.ts'
import { mayDrop } from './messages.ts'

interface Over {
  title: string
  /** A component's element, or a template. */
  content: unknown
  /** What stays in sight below the content: its main button. */
  foot?: unknown
  /** By which style sheets know it, and its way out. */
  style?: string
  closeStyle?: string
  /** The class of what lies between it and the page. */
  glass?: string
  /** Says whether its user has entered something there, which he wouldn't lose unasked. */
  entry?: EntryHolder
  /** The user has closed it, or it went with its component. */
  closed?: () => void
  /** The end of the component that opens it. */
  until: AbortSignal
}

/** At the right edge, over the whole window, or below the button that opens it. */
export type Place = 'edge' | 'window' | { beside: Element; width: number }

/** Shows something over the page, with its name and a way out. What it gives back closes it. Questions are for `askUser`. */
export function openOver(
  place: Place,
  { title, content, foot, style = '', closeStyle = '', glass = 'bgGlass', entry, closed, until }: Over,
): () => void {
  const box = document.createElement('section')
  const shown = endingWith(until)
  const close = (): void => shown.abort()
  const dismiss = (): Promise<void> => leaveEntry(entry, mayDrop, close)
  box.className = `over ${typeof place === 'string' ? place : 'beside'} ${style}`
  box.role = 'dialog'
  box.ariaLabel = title
  if (typeof place !== 'string') keepBeside(box, place.beside, place.width, shown.signal)
  render(
    html`<div class="over-head">
        <h2>${title}</h2>
        <button type="button" class="button ${closeStyle}" aria-label="Close" @click=${dismiss}>${icon(drawing)}</button>
      </div>
      <div class="over-body">${content}</div>
      ${foot ? html`<div class="sheet-foot">${foot}</div>` : nothing}`,
    box,
  )
  openPopup(box, { glass, dismiss, outside: place !== 'window', until: shown.signal, entry })
  shown.signal.addEventListener('abort', () => closed?.())
  return close
}

/** With less room than this below its button, it goes above it if there is more. */
const enough = 320

/** The style sheet puts it there where the window is wide enough. */
function keepBeside(box: HTMLElement, button: Element, width: number, until: AbortSignal): void {
  const place = (): void => {
    const { right, top, bottom } = button.getBoundingClientRect()
    const { clientWidth: room, clientHeight: height } = document.documentElement
    const isAbove = height - bottom < enough && top > height - bottom
    box.classList.toggle('above', isAbove)
    box.style.setProperty('--wide', `${width}px`)
    box.style.setProperty('--away', `${(isAbove ? height - top : bottom) + 8}px`)
    box.style.setProperty('--right', `${Math.max(Math.min(room - right, room - width - 8), 8)}px`)
  }
  place()
  addEventListener('resize', place, { signal: until })
}
