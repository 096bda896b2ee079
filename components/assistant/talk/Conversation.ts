import { BehaviorSubject, Subject } from 'rxjs'
import { onPage } from '../../../kit/window.ts'
import { openHomeScreen, welcome } from '../../../wire/assistant/intents.ts'
import { type InputManner, type IntentAnswer, invokeIntent } from '../../../wire/assistant/invokeIntent.ts'
import { userPreference } from '../../../wire/signIn/userPreference.ts'
import { askServer, changeAtServer } from '../../host/askServer.ts'

/** One entry of the conversation; what is still to be answered has the identity of its question. */
export type Message =
  | { kind: 'question'; text: string; at: number }
  | { kind: 'answer'; answer: IntentAnswer }
  | { kind: 'waiting'; identity: string }
  | { kind: 'failed'; identity: string; reason: string; tryAgain(): void }

export interface Question {
  /** Empty: the server finds out what is meant. */
  intent: string
  values: Readonly<Record<string, string>>
  message: string
  /** What was typed or said freely. */
  input?: string
}

/** Questions that can be tapped; a guess answers something that wasn't understood. */
export interface Offer {
  ids: readonly string[]
  isGuess: boolean
}

/** The identity of what is said before anybody has asked. */
export const ofGreeting = '00'

/** What a user and the assistant say to each other. */
export class Conversation {
  readonly messages = new BehaviorSubject<readonly Message[]>([])
  readonly offered = new BehaviorSubject<Offer>({ ids: [], isGuess: false })
  /** The user has been greeted; true for one who speaks rather than types. */
  readonly startListener = new Subject<boolean>()
  /** He has come to speak, and nobody listens yet. */
  readonly voiceCommand = new BehaviorSubject(false)
  #asked = 0
  #newest = ofGreeting
  #userPref?: InputManner

  constructor(private readonly until: AbortSignal) {}

  async greet(): Promise<void> {
    this.addWaitingMsg(ofGreeting)
    await this.getIntentResult(ofGreeting, { intent: welcome, values: {}, message: '' })
  }

  /**
   * Ends with the answer, or when there is none. `manner`: how its user has asked; nothing where he hasn't done so himself. `meant`: comes
   * later with what the question turns out to be; with nothing, its user has to say more, and it is taken back.
   */
  async ask(question: Question, manner?: InputManner, meant?: Promise<Question | undefined>): Promise<void> {
    const identity = String(++this.#asked)
    this.#newest = identity
    this.addUserMsg(question.message)
    const said = this.messages.value.at(-1)
    this.addWaitingMsg(identity)
    this.offered.next({ ids: [], isGuess: false })
    if (manner && this.#userPref !== manner) void this.setUserPref(manner)
    const found = meant ? await meant : question
    if (found) return this.getIntentResult(identity, found)
    this.messages.next(this.messages.value.filter((one) => one !== said && !('identity' in one && one.identity === identity)))
  }

  /** What a notification has asked and answered already. */
  addAnswered(question: string, answer: IntentAnswer): void {
    this.addUserMsg(question)
    this.updateMessage({ kind: 'answer', answer })
    this.offered.next({ ids: answer.intents, isGuess: true })
  }

  private updateMessage(message: Message): void {
    this.messages.next([...this.messages.value, message])
  }

  private addUserMsg(text: string): void {
    this.updateMessage({ kind: 'question', text, at: Date.now() })
  }

  private addWaitingMsg(identity: string): void {
    this.updateMessage({ kind: 'waiting', identity })
  }

  private async getIntentResult(identity: string, question: Question): Promise<void> {
    if (question.intent === openHomeScreen) return this.openHomeScreen(identity, question)
    const { input = '', ...asked } = question
    const reply = await askServer(invokeIntent, { ...asked, input, identity }, this.until)
    if (this.until.aborted) return
    if (reply.kind === 'failed') return this.fail(identity, question, reply.message)
    this.processIntentResponse(reply.reply)
    // An answer to something else leaves this question open.
    if (reply.reply.identity !== identity) this.fail(identity, question, 'The answer has been lost.')
  }

  /** Puts an answer in the place that waits for it. One that nobody waits for any more is dropped. */
  private processIntentResponse(answer: IntentAnswer): void {
    if (!this.replace(answer.identity, { kind: 'answer', answer })) return
    const isGuess = answer.identity !== ofGreeting
    // A late answer to an earlier question doesn't take away what the newest one has brought.
    if (answer.identity === this.#newest || !this.offered.value.ids.length) this.offered.next({ ids: answer.intents, isGuess })
    if (isGuess) return
    this.#userPref = answer.userPref
    this.startListener.next(answer.userPref === 'speech')
  }

  private fail(identity: string, question: Question, message: string): void {
    const tryAgain = (): void => {
      this.replace(identity, { kind: 'waiting', identity })
      void this.getIntentResult(identity, question)
    }
    const said = question.message ? `${message} Your question is kept.` : message
    this.replace(identity, { kind: 'failed', identity, reason: said, tryAgain })
  }

  private replace(identity: string, message: Message): boolean {
    const all = this.messages.value
    const place = all.findIndex((one) => 'identity' in one && one.identity === identity)
    if (place >= 0) this.messages.next(all.map((one, index) => (index === place ? message : one)))
    return place >= 0
  }

  /** The client opens it, and brings the conversation back afterwards. */
  private async openHomeScreen(identity: string, question: Question): Promise<void> {
    const open = onPage<(name: string) => Promise<boolean>>('openTransactionsClient')
    if (!open) this.fail(identity, question, 'This page can’t open it.')
    else if (await open(question.values.OBJ_NAME ?? '')) this.processIntentResponse(this.createOpenHomeScreenResponse(identity))
    else this.fail(identity, question, 'It can’t be opened.')
  }

  private createOpenHomeScreenResponse(identity: string): IntentAnswer {
    return { identity, response: 'Opened.', template: '', modelName: '', intents: [] }
  }

  /** Nobody waits for it: where it fails, the next question says it again. */
  private async setUserPref(value: InputManner): Promise<void> {
    const preference = { object: 'vek_intent', name: 'ASSISTANT_PREF_TYPE', value }
    const answer = await changeAtServer({ ...userPreference, body: 'form' }, preference, 'harmless', this.until)
    if (answer.kind === 'reply') this.#userPref = value
  }
}
