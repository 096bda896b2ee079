/*
 * Draws the position among the questions above the slotted question and the buttons below it. A
 * click changes number and emits the new value; the owner keeps it and hands it back with its next
 * render.
 */
import { html, type TemplateResult } from 'lit'
import { customElement } from 'lit/decorators.js'
import arrowLeft from 'lucide-static/icons/arrow-left.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { HostElement, input } from '../../host/HostElement.ts'

/** Where the user is among the questions, and the way to the others; the question itself stands between. */
@customElement('course-question-header')
export class CourseQuestionHeaderComponent extends HostElement {
  @input('categoryDesc') categoryDesc = ''
  @input('totalQuestions', { type: Number }) totalQuestions = 0
  /**
   * Counts from 1, so that it can stand in the text and in the progress bar as it is.
   */
  @input(undefined, { attribute: false }) number = 1

  private go(step: 1 | -1): void {
    this.number += step
    this.emit(step > 0 ? 'onNext' : 'onPrevious', this.number)
  }

  protected override render(): TemplateResult {
    const { categoryDesc, totalQuestions, number } = this
    // Fills a column of the footer where no button belongs, as before the first question. Of 3
    // questions, number 3 gets Finish in place of Next.
    const none = html`<span></span>`
    const previous = html`<button type="button" class="button upright" @click=${() => this.go(-1)}>${icon(arrowLeft)}<span>Previous</span></button>`
    const next = html`<button type="button" class="button primary" @click=${() => this.go(1)}>Next</button>`
    const finish = html`<button type="button" class="button primary" @click=${() => this.emit('onFinish')}>Finish</button>`
    return html`<div class="questionHead">
        <div class="totals"><span>${categoryDesc} <strong>Question ${number} of ${totalQuestions}</strong></span></div>
        <progress max=${totalQuestions} value=${number} aria-label="Questions"></progress>
      </div>
      ${this.caption}
      <div class="footer three-columns spaced">${number > 1 ? previous : none}${number < totalQuestions ? next : finish}${none}</div>`
  }
}
