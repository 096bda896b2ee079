import { render } from 'lit'
import { leaveRoomForKeyboard } from '../../../kit/keyboard.ts'
import { openPopup } from '../../../kit/popup.ts'
import type { Content } from './WallToWallPanel.ts'

interface Manner {
  /** Its further style names. */
  styles: string
  /** Escape. */
  dismiss(): void
  /** The page that it belongs to is left. */
  until: AbortSignal
  glass?: string
}

/** A form over its page. Whatever is opened from it takes its place, and leads back to it: there is one sheet at a time. */
export class FormSheet {
  readonly element = document.createElement('div')
  readonly #closed = new AbortController()

  constructor(private readonly manner: Manner) {
    Object.assign(this.element, { className: `sheet withForm ${manner.styles}`, role: 'dialog' })
  }

  get closed(): AbortSignal {
    return this.#closed.signal
  }

  /** `title`: spoken only. With another one something else begins, and what had the focus has gone with the rest. */
  show(title: string, content: Content): void {
    if (this.closed.aborted) return
    const isOther = this.element.ariaLabel !== title
    this.element.ariaLabel = title
    render(content, this.element)
    if (!this.element.isConnected) this.#open()
    else if (isOther) {
      this.element.scrollTop = 0
      this.element.focus()
    }
  }

  close = (): void => this.#closed.abort()

  #open(): void {
    const { glass = 'bgGlass', dismiss, until } = this.manner
    this.closed.addEventListener('abort', openPopup(this.element, { glass, dismiss, until }))
    until.addEventListener('abort', this.close, { signal: this.closed })
    leaveRoomForKeyboard(this.element, this.closed)
  }
}
