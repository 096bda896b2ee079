/*
 * Leads through the questions of a course and sends the answers at the end. The header says which
 * number comes next, the contents write each answer into its question, and keep passes it on to
 * CourseApiService at once. Finishing sends the whole questionList, and template switches between
 * the questions, the spinner and the thanks.
 */
import { html, type TemplateResult } from 'lit'
import { customElement, state } from 'lit/decorators.js'
import { keyed } from 'lit/directives/keyed.js'
import check from 'lucide-static/icons/circle-check-big.svg?raw'
import { icon } from '../../../kit/icon.ts'
import type { Question } from '../../../wire/fieldForce/courses.ts'
import { spinner } from '../../host/drawWaiting.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import { tellFailure } from '../../host/messages.ts'
import { CourseApiService } from './CourseApiService.ts'
import './CourseQuestionContentsComponent.ts'
import './CourseQuestionHeaderComponent.ts'

/** The questions of a course, one after another. Answers stay until the server has them. */
@customElement('course-questions')
export class CourseQuestionsComponent extends HostElement {
  @input(undefined, { attribute: false }) courseId = ''
  @input(undefined, { attribute: false }) categoryDesc = ''
  @input(undefined, { attribute: false }) questionList: readonly Question[] = []
  /**
   * Counts from 1, as the header does; the place in the list is one less.
   */
  @state() private currentQuestion = 1
  @state() private template: 'loaderTempl' | 'questionsTempl' | 'thanksTempl' = 'questionsTempl'

  private readonly go = ({ detail }: CustomEvent<number>): void => {
    this.currentQuestion = detail
  }

  private readonly keep = ({ detail }: CustomEvent<Question>): void => CourseApiService.noteAnswer(this.courseId, detail)

  private readonly onSelectFinish = async (): Promise<void> => {
    // The spinner replaces the header with its Finish button, so the answers can't be sent twice
    // by a second click.
    this.template = 'loaderTempl'
    const answer = await CourseApiService.sendAnswers(this.courseId, this.questionList)
    // After a failure the questions return at the same number, with the answers still in their
    // objects.
    this.template = answer.kind === 'reply' ? 'thanksTempl' : 'questionsTempl'
    if (answer.kind === 'reply') this.emit('onAnswered')
    else await tellFailure({ ...answer, message: `${answer.message}\nYour answers are kept. Please finish again later.` })
  }

  protected override render(): TemplateResult {
    const { template, categoryDesc, questionList, currentQuestion } = this
    if (template === 'loaderTempl') return spinner
    if (template === 'thanksTempl')
      return html`<div class="empty" role="status">${icon(check)}<strong>Thank you</strong>Your answers have arrived.</div>`
    // Needs a list that isn't empty: course-content offers the way here just for courses with
    // questions.
    const question = questionList[currentQuestion - 1]!
    // Keyed by the question, so each gets an element of its own and no ticks are carried over from
    // the one before.
    return html`<course-question-header
      .categoryDesc=${categoryDesc}
      .totalQuestions=${questionList.length}
      .number=${currentQuestion}
      @onNext=${this.go}
      @onPrevious=${this.go}
      @onFinish=${this.onSelectFinish}
    >${keyed(
      question,
      html`<course-question-contents .currentQuestion=${question} .currQuesNo=${currentQuestion - 1} @onAnswer=${this.keep}></course-question-contents>`,
    )}</course-question-header>`
  }
}
