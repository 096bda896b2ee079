import { html, render, type TemplateResult } from 'lit'
import { onTap } from '../../../../kit/tap.ts'
import { checkNull } from '../../../../kit/texts/checkNull.ts'
import { text } from '../../texts.ts'
import type { Content } from '../WallToWallPanel.ts'

export type Command = () => unknown

const flags = {
  confirmFlag: 'good',
  cancelFlag: 'bad',
  closeFlag: '',
  inWfFlag: 'warn',
  unConfirmedFlag: '',
}
const isFlag = (name: string): name is keyof typeof flags => name in flags

/** A text on its own. */
export const TextBlock = (words: string): TemplateResult => html`<div>${words}</div>`

/** A row or a tile that runs its command when it is tapped. */
export class ZynTouchEntry {
  readonly element = document.createElement('div')
  private command: Command | null = null

  constructor(content: Content, command: Command | null = null) {
    render(typeof content === 'string' ? TextBlock(content) : content, this.element)
    onTap(this.element, () => this.command?.())
    this.element.addEventListener('keydown', (event) => {
      if (event.target !== this.element || (event.key !== 'Enter' && event.key !== ' ')) return
      event.preventDefault() // a blank would scroll the page
      this.element.click()
    })
    this.setCommand(command)
  }

  /** The row of a list whose records have a state: its flag, a picture or box where there is one, and what the row says. */
  static withStatus(flag: string, leading: Content, contents: Content[], command: Command | null): ZynTouchEntry {
    const name = checkNull(flag).trim()
    const known = isFlag(name) ? name : undefined
    const mark = known && html`<span class="${known} ${flags[known]}" role="img" aria-label=${text[known]}></span>`
    const row = html`${name && html`<span class="checkedImagePnl">${mark}</span>`}${leading}<span>${contents}</span>`
    const entry = new ZynTouchEntry(row, command)
    entry.element.classList.add('row', 'PanelLabel', 'hasCommand')
    return entry
  }

  getText(): string {
    return this.element.textContent?.trim() ?? ''
  }

  /** Null takes the entry out of use, as for the tile of the application that is open, or the lines of a protected form. */
  setCommand(command: Command | null): void {
    this.command = command
    this.element.role = command ? 'button' : null
    if (command) this.element.tabIndex = 0
    else this.element.removeAttribute('tabindex')
  }
}
