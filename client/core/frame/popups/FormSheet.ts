import { render } from 'lit'
import { leaveRoomForKeyboard } from '../../../../kit/keyboard.ts'
import type { EntryHolder } from '../../../../kit/openEntries.ts'
import { openPopup } from '../../../../kit/popups/popup.ts'
import type { Content } from '../WallToWallPanel.ts'

interface Manner {
  /** Further style names of the sheet. */
  styles: string
  /** The user presses Escape. */
  dismiss(): void
  /** Aborted when the page under the sheet is left. */
  until: AbortSignal
  glass?: string
  /** Says whether its user has entered something there that isn't dropped unasked. */
  entry?: EntryHolder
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

  /**
   * `title`: spoken only. Another title stands for another form: the sheet begins at its top, and takes the focus, for the field that had
   * it has gone.
   */
  show(title: string, content: Content): void {
    if (this.closed.aborted) return
    const isOther = this.element.ariaLabel !== title
    this.element.ariaLabel = title
    render(content, this.element)
    // While another page has its place it stays in its layer, and only its content changes.
    if (!this.element.parentElement) this.#open()
    else if (isOther) {
      this.element.scrollTop = 0
      this.element.focus()
    }
  }

  close = (): void => this.#closed.abort()

  #open(): void {
    const { glass = 'bgGlass', dismiss, until, entry } = this.manner
    this.closed.addEventListener('abort', openPopup(this.element, { glass, dismiss, until, entry }))
    until.addEventListener('abort', this.close, { signal: this.closed })
    leaveRoomForKeyboard(this.element, this.closed)
  }
}
