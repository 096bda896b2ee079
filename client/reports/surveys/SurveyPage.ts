import { html } from 'lit'
import { logged } from '../../../kit/log.ts'
import { busy } from '../../../kit/popups/busy.ts'
import { cleanMarkup } from '../../../kit/texts/markup.ts'
import { readAnswers } from '../../../wire/surveys/answers.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { disableOtherButtons } from '../../core/frame/standardButtons.ts'
import { type Content, WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import type { MenuEntry } from '../../core/screens.ts'
import { loadObjectScript } from '../../editor/order/objectScript.ts'
import { toEditorEntry } from '../../objects/record/EditorEntry.ts'
import { text } from '../texts.ts'
import { callJSFunction } from './callJSFunction.ts'
import { Changes } from './script/Changes.ts'
import { fillAnswers } from './script/fillAnswers.ts'
import { endMissing, markMissing } from './script/markMissing.ts'
import { OpenSurvey } from './script/OpenSurvey.ts'
import './script/SurveyScript.ts'
import { setSurveyPageValues } from './surveyPageValues.ts'

interface Manner {
  object: MenuEntry
  title: string
  /** What `callJSFunction` has to do for the answers. */
  word: 'getSurveyDataXML' | 'getSummarySurveyDataXML'
  /** True once they are safe. Otherwise the user knows why not, and they stay before him. */
  save(answers: string): Promise<boolean>
  /** After that; else the page goes back to where it was opened. */
  saved?(): Promise<void>
  /** Its user has given up what he has entered. */
  dropped?(): unknown
  /** What stands on the right of the header. */
  aside?: Content
}

/** A survey that the server has drawn, with its user's answers. */
export class SurveyPage extends WallToWallPanel {
  readonly #place = Object.assign(document.createElement('div'), { className: 'surveyPage' })
  readonly #survey = new OpenSurvey(this.#place, this.left)
  readonly #changes = new Changes(this.#survey)
  readonly #script: Promise<unknown> | undefined
  /** Markup that has come, until the page is in sight: its script looks for it there. */
  #isNew = false

  constructor(
    from: WallToWallPanel | undefined,
    private readonly manner: Manner,
  ) {
    super(manner.title, from)
    this.element.id = 'M_Survey'
    this.#script = logged('ZynSurvey', 'loadObjectScript', () => loadObjectScript(toEditorEntry({ object: manner.object, mode: 'A' })))
    // Enter or a plain button would send the form, and leave the client with all that has been answered.
    this.#place.addEventListener('submit', (event) => event.preventDefault())
    for (const kind of ['input', 'change']) this.#place.addEventListener(kind, ({ target }) => endMissing(target as Element))
    // What is pasted, spoken or corrected comes without a key, and the markup listens to keys alone.
    this.#place.addEventListener('input', ({ target }) => {
      if (target instanceof HTMLInputElement && target.onkeyup) target.dispatchEvent(new KeyboardEvent('keyup', { bubbles: true }))
    })
  }

  /** `answers`: what is to stand there, as it was sent or kept before. */
  show(markup: string, answers = ''): void {
    this.#put(markup, () => answers && fillAnswers(this.#survey, readAnswers(answers)))
  }

  /** The same questions with other answers, such as those of another period. Only what its user has changed here comes along. */
  turnTo(markup: string): void {
    const { entries } = this.#changes
    this.#put(markup, () => this.#changes.bring(entries))
  }

  #put(markup: string, fill: () => unknown): void {
    this.#place.replaceChildren(cleanMarkup(markup))
    logged('ZynSurvey', 'fillAnswers', fill)
    this.#isNew = true
    if (this.element.isConnected) this.#begin()
  }

  override enter(): void {
    super.enter()
    this.#begin()
  }

  #begin(): void {
    // Another survey may have been open over this one.
    setSurveyPageValues(this.manner.object.name)
    if (!this.#isNew) return
    this.#isNew = false
    callJSFunction('surveyData')
    this.#changes.begin()
  }

  override get hasEntry(): boolean {
    return this.#survey.isChanged
  }

  override async abort(): Promise<boolean> {
    this.#survey.isChanged = false
    await this.manner.dropped?.()
    return true
  }

  protected draw(): Content {
    this.setHeader(this.manner.aside ?? null)
    this.#setSurveyFooter()
    return html`${this.#place}`
  }

  #setSurveyFooter(): void {
    this.setFooter(html`<div class="three-columns spaced">
      <button class="button cancelButtonIcon icon-cancel" @click=${() => this.back()}>${text.cancel}</button>
      <button class="button primary doneButtonIcon icon-tick" @click=${() => void this.#save()}>${text.save}</button>
      <span></span>
    </div>`)
  }

  /** While it runs no button of the page does anything: a second press would send the answers twice. */
  async #save(): Promise<void> {
    const isSaved = await disableOtherButtons(this, () => this.#saveAnswers())
    if (!isSaved) return
    this.#survey.isChanged = false
    if (this.left.aborted) return
    if (this.manner.saved) await this.manner.saved()
    else this.leadBack()
  }

  async #saveAnswers(): Promise<boolean> {
    await busy(text.savingAnswers, async () => this.#script)
    const say = (error: string): void => void ZynAlert.showAlert(error)
    const answers = logged('ZynSurvey', 'save', () => callJSFunction(this.manner.word), say)
    if (!answers) return false
    if (answers.includes('<?xml')) return this.manner.save(answers)
    await ZynAlert.showAlert(answers)
    markMissing(this.#survey)
    return false
  }
}
