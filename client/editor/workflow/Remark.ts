import { html, render } from 'lit'
import { live } from 'lit/directives/live.js'
import { text } from '../texts.ts'

interface Manner {
  /** Tells its field from that of the page below. */
  id: string
  /** Remarks that the process offers. */
  offered?: readonly string[]
  isRequired?: boolean
  typed?: string
}

/** What whoever signs says to it: typed, or chosen among what the process offers. */
export class Remark {
  readonly element = Object.assign(document.createElement('div'), { className: 'fields' })
  predefined = ''
  /** What the user has typed. */
  typed: string
  #isMissing = false

  constructor(private readonly manner: Manner) {
    this.typed = manner.typed ?? ''
    this.#draw()
  }

  /** A chosen one needn't be typed again. */
  get text(): string {
    return this.typed.trim() || this.predefined
  }

  /** Leads the user to what he has left out. */
  askFor(): void {
    this.#isMissing = true
    this.#draw()
    this.element.querySelector('textarea')?.focus()
  }

  change(change: { typed?: string; predefined?: string }): void {
    this.typed = change.typed ?? this.typed
    this.predefined = change.predefined ?? this.predefined
    this.#isMissing = false
    this.#draw()
  }

  #draw(): void {
    const { id, offered = [], isRequired } = this.manner
    const isMissing = this.#isMissing
    const draw = (one: string) => {
      const isChosen = one === this.predefined
      const choose = (): void => this.change({ predefined: isChosen ? '' : one })
      return html`<button type="button" class="chip" aria-pressed=${String(isChosen)} @click=${choose}>${one}</button>`
    }
    render(
      html`${
        offered.length
          ? html`<div class="field"><div class="choices" role="group" aria-labelledby="${id}-reason">${offered.map(draw)}</div>
              <label id="${id}-reason" for="${id}">${text.reason}</label></div>`
          : null
      }
      <div class="field ${isRequired && !this.predefined ? 'required' : ''} ${isMissing ? 'error' : ''}">
        <textarea id=${id} rows="2" aria-invalid=${String(isMissing)} .value=${live(this.typed)}
          @input=${({ target }: Event) => this.change({ typed: (target as HTMLTextAreaElement).value })}></textarea>
        <label for=${id}>${text.remarks}</label>
      </div>`,
      this.element,
    )
  }
}
