/*
 * Draws a question with its possible answers and writes what is chosen into the question object
 * itself. A choice goes through answer, which sets testData and then emits the question, so the
 * owner's list holds the answer before anybody hears of it. Several answers travel as a JSON array
 * in one string, a single one as its plain text.
 */
import { html, type PropertyValues, type TemplateResult } from 'lit'
import { customElement } from 'lit/decorators.js'
import { readArray } from '../../../kit/texts/readObject.ts'
import type { Question } from '../../../wire/fieldForce/courses.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import '../../host/controls/choices/QVCheckboxComponent.ts'
import '../../host/controls/choices/QVRadioGroupComponent.ts'

/** The texts of an earlier answer; "NA" stands for none. */
const readChosen = (testData: string): string[] => readArray(testData).map(String)

/** One question: with one answer, or with several. */
@customElement('course-question-contents')
export class CourseQuestionContentsComponent extends HostElement {
  @input(undefined, { attribute: false }) currentQuestion!: Question
  @input('currQuesNo', { type: Number }) currQuesNo = 0
  private multiTestData: readonly string[] = []

  protected override willUpdate(changed: PropertyValues<this>): void {
    // Read anew for another question object alone; between ticks multiValueSelected keeps the list
    // itself.
    if (changed.has('currentQuestion')) this.multiTestData = readChosen(this.currentQuestion.testData)
  }

  private answer(testData: string): void {
    this.currentQuestion.testData = testData
    this.emit('onAnswer', this.currentQuestion)
  }

  private multiValueSelected(text: string, isChecked: boolean): void {
    // Taken out first, then added at the end: no text stands twice, and the order is that of the
    // ticks. From ["a"], ticking b gives ["a","b"], and unticking both leaves "NA".
    const others = this.multiTestData.filter((one) => one !== text)
    this.multiTestData = isChecked ? [...others, text] : others
    this.answer(this.multiTestData.length ? JSON.stringify(this.multiTestData) : 'NA')
  }

  protected override render(): TemplateResult {
    const { question, answType, answMetadata, testData } = this.currentQuestion
    const box = ({ ANSW_TEXT: text }: { ANSW_TEXT: string }): TemplateResult => html`<qv-checkbox
      .qvValue=${text}
      .qvChecked=${this.multiTestData.includes(text)}
      @qvChange=${({ detail }: CustomEvent<{ checked: boolean }>) => this.multiValueSelected(text, detail.checked)}
    >${text}</qv-checkbox>`
    const choose = ({ detail, target, currentTarget }: CustomEvent<string>): void => {
      // A change event that bubbles up from inside the group is passed over; its detail needn't be
      // an answer.
      if (target === currentTarget) this.answer(detail)
    }
    const options =
      answType === '1'
        ? answMetadata.map(box)
        : html`<qv-radio-group .qvValue=${testData} .qvLabel=${question} @change=${choose}>
            ${answMetadata.map(({ ANSW_TEXT: text }) => html`<qv-radio-button .qvValue=${text}>${text}</qv-radio-button>`)}
          </qv-radio-group>`
    return html`<h3 class="courseQuestion">${question}</h3><div class="list controls">${options}</div>`
  }
}
