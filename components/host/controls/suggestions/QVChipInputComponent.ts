/*
 * Draws a list of chosen values as chips and reports what is left when one is taken out. The list
 * comes in through `dataList`; a removal replaces it, then sends the remaining entries and, after
 * them, their bare values.
 */
import { html, type TemplateResult } from 'lit'
import { customElement } from 'lit/decorators.js'
import { drawChip } from '../../../../kit/inputs/drawChip.ts'
import { input } from '../../HostElement.ts'
import { Control } from '../Control.ts'

export interface ChipData {
  value: string
  display: string
}

/** Values that have been chosen, and can be taken out again. */
@customElement('qv-chip-input')
export class QVChipInputComponent extends Control {
  @input(undefined, { attribute: false }) dataList: readonly ChipData[] = []
  @input('disabled', { type: Boolean }) qvDisabled = false
  /** The last one is about to go. */
  @input(undefined, { type: Boolean }) isLeaving = false

  /**
   * The first two designs draw alike; the third adds the "chip" style.
   */
  protected readonly designs = { UX1: () => this.draw(''), UX2: () => this.draw(''), UX3: () => this.draw('chip') }

  private draw(look: string): TemplateResult {
    return html`<div class="token-input-list" role="list">${(this.dataList ?? []).map(({ display }, place, { length }) =>
      drawChip({
        words: display,
        takeOut: this.qvDisabled ? undefined : 'Take out',
        remove: () => this.takeOut(place),
        style: this.isLeaving && place === length - 1 ? `${look} leaving` : look,
      }),
    )}</div>`
  }

  /** Two of them may have the same value. */
  private takeOut(gone: number): void {
    // Goes by place, since a value may occur twice. The remaining entries stay the same objects,
    // and QVAutosuggestComponent relies on that: it finds the chips to keep by identity.
    this.dataList = this.dataList.filter((_, place) => place !== gone)
    this.emit('dataChange', this.dataList)
    this.emit(
      'valueChange',
      this.dataList.map(({ value }) => value),
    )
  }
}
