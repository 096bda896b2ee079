/*
 * Takes a question from the keyboard, from speech, from a tapped chip or from the list of all
 * questions, and hands it to the conversation. A chosen question without gaps is asked at once;
 * one with gaps replaces the text field with its layout until it is sent or canceled. The state
 * fields decide what is drawn, and the two lists of chips are brought up to date before a drawing
 * that concerns them. A typed text that matches no known question goes out as a free one, under
 * the fallback intent.
 */
import { html, type PropertyValues, type TemplateResult } from 'lit'
import { customElement, query, state } from 'lit/decorators.js'
import { live } from 'lit/directives/live.js'
import arrowUp from 'lucide-static/icons/arrow-up.svg?raw'
import list from 'lucide-static/icons/list.svg?raw'
import { BehaviorSubject, filter, firstValueFrom, type Observable, switchAll } from 'rxjs'
import { icon } from '../../../kit/icon.ts'
import { patience } from '../../../kit/popups/busy.ts'
import { plainText } from '../../../kit/texts/plainText.ts'
import { within } from '../../../kit/within.ts'
import { type IntentArgument, type IntentDefinition, readIntents } from '../../../wire/assistant/intents.ts'
import type { InputManner } from '../../../wire/assistant/invokeIntent.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import { type PophelpReply, PophelpService } from '../../host/lookups/PophelpService.ts'
import { touchClick } from '../../host/touchClick.ts'
import { ArgumentValues } from './ArgumentValues.ts'
import type { Conversation, Offer, Question } from './Conversation.ts'
import { filterIntents } from './filterIntents.ts'
import { Invocation } from './Invocation.ts'
import { type Chip, Offers } from './Offers.ts'
import { openSelectionList } from './openSelectionList.ts'
import type { VekInvocationLayout } from './VekInvocationLayout.ts'
import './VekInvocationLayout.ts'
import type { VekSpeechRecognition } from './VekSpeechRecognition.ts'
import './VekSpeechRecognition.ts'

const mostValues = 10
const askForIntents = (): Observable<PophelpReply> => PophelpService.getRows('intent_metadata', true)

/** Where a question is typed, said, chosen and filled in. */
@customElement('vek-interaction')
export class VekInteractionComponent extends HostElement {
  @input(undefined, { attribute: false }) conversation!: Conversation
  @input(undefined, { attribute: false }) until!: AbortSignal
  /** Takes what no question fits. */
  @input(undefined, { attribute: false }) fallbackIntentId = ''

  @state() private text = ''
  @state() private intents: readonly IntentDefinition[] = []
  @state() private isFailed = false
  @state() private offered: Offer = { ids: [], isGuess: false }
  @state() private invocation?: Invocation
  @state() private values: readonly string[] = []
  /** What keeps the phone from listening. */
  @state() private problem = ''
  @state() private isAnsweringSpeaker = false
  @query('vek-invocation-layout') private readonly layout?: VekInvocationLayout
  @query('vek-speech-recognition') private readonly speech?: VekSpeechRecognition

  readonly #argumentValues = new ArgumentValues()
  /**
   * Holds requests, not replies: trying again pushes a new request, and switchAll then lets go of
   * the one before.
   */
  readonly #metadata = new BehaviorSubject(askForIntents())
  /** The list of questions has come, or failed. */
  readonly #isSettled = new BehaviorSubject(false)
  #argument?: IntentArgument
  /**
   * The question with gaps that was sent last. Its values are filled in again if the assistant
   * offers the same question once more.
   */
  #sent?: Invocation
  /** What the assistant guesses, also while one of these questions is filled in. */
  #guesses!: Offers
  #offers!: Offers

  protected override willUpdate(changed: PropertyValues): void {
    // The inputs are set by now, which they are not yet in the constructor. hasUpdated turns true
    // only after the first drawing, so the subscriptions are made once.
    if (!this.hasUpdated) this.begin()
    const causes = ['text', 'intents', 'offered', 'invocation', 'values']
    // Chips are put straight into the elements of the two lists, not drawn by the template, so a
    // change to one of these fields has to be passed on here.
    if (causes.some((name) => changed.has(name))) this.showOffers()
  }

  private begin(): void {
    this.#guesses = new Offers(this.until)
    this.#offers = new Offers(this.until)
    this.follow(this.#metadata.pipe(switchAll()), (reply) => {
      // A reply that is still loading also clears the failure, so the banner goes as soon as a new
      // try begins.
      this.isFailed = reply.kind === 'failed'
      // Any other reply leaves the questions that were read before in place.
      if (reply.kind === 'rows') this.intents = readIntents(reply.rows)
      this.#isSettled.next(reply.kind !== 'loading')
    })
    this.follow(this.conversation.offered, (offered) => {
      this.offered = offered
      // The server answers again.
      if (this.isFailed && offered.ids.length) this.loadIntents()
    })
    // Text that already stands in the field turns the flag to false, even after a spoken question.
    this.follow(this.conversation.startListener, (isSpeaker) => void this.speech?.startListener(isSpeaker && !this.text))
    this.follow(this.conversation.voiceCommand, (isGiven) => isGiven && void this.listen())
  }

  /** At once, also where a question with gaps was left open. */
  private async listen(): Promise<void> {
    // Taken back first. The false comes round to the follower in begin, which does nothing with
    // it.
    this.conversation.voiceCommand.next(false)
    this.onCancel()
    // The speech element is part of the text form, which is not drawn while a question with gaps
    // is open. It can be reached only after the next drawing.
    await this.updateComplete
    await this.speech?.startListeningVoice()
  }

  private readonly loadIntents = (): void => this.#metadata.next(askForIntents())

  /** Values for the gap, questions that fit the text, or those that the assistant has offered. */
  private showOffers(): void {
    const { invocation, text, intents, offered } = this
    const toChip = (intent: IntentDefinition): Chip => ({ words: intent.INVOC_DESCR, choose: () => this.onSelectIntent(intent) })
    const isTyping = !invocation && text.trim() !== ''
    // Typing puts aside what was offered. The offer itself is kept and shows again once the text
    // is empty.
    const known = isTyping ? [] : filterIntents(offered.ids, intents)
    // While a question is filled in, the offered ones stay only if it is one of them, so that the
    // user can still change to its neighbor.
    const found = !invocation || known.includes(invocation.intent) ? known.map(toChip) : []
    this.#guesses.show(offered.isGuess ? found : [], 'Did you mean?')
    if (invocation) this.#offers.show(this.values.map((value) => ({ words: value, choose: () => this.onSelectArgument(value) })))
    else if (isTyping) this.#offers.show(filterIntents(text.trimStart(), intents).map(toChip))
    else this.#offers.show(offered.isGuess ? [] : found)
  }

  private onSelectIntent(intent: IntentDefinition, manner: InputManner = 'text'): void {
    const { ids, isGuess } = this.offered
    // The id is compared, not the object, as the list of questions may have been loaded again
    // since.
    const sent = this.#sent?.intent.VEK_INTENT_ID === intent.VEK_INTENT_ID ? this.#sent : undefined
    // Something was missing in it: the assistant offers the same question.
    const isAskedAgain = isGuess && ids.includes(intent.VEK_INTENT_ID)
    // Earlier values go over the defaults only for a question that is asked again. Chosen in any
    // other way, it begins with its defaults.
    const invocation = new Invocation(intent, isAskedAgain ? sent?.values : undefined)
    this.text = ''
    this.values = []
    if (invocation.hasGaps) this.invocation = invocation
    else void this.ask({ intent: intent.VEK_INTENT_ID, values: invocation.values, message: invocation.message }, manner)
  }

  private async ask(question: Question, manner: InputManner, meant?: Promise<Question | undefined>): Promise<void> {
    // Stays true until the conversation is done with a spoken question; the speech element gets it
    // as its stopAnimationFlag.
    this.isAnsweringSpeaker = manner === 'speech'
    await this.conversation.ask(question, manner, meant)
    this.isAnsweringSpeaker = false
  }

  private onSelectArgument(value: string): void {
    const { invocation } = this
    if (!invocation || !this.#argument) return
    invocation.values[this.#argument.ARG_NAME] = value
    this.values = []
    // The value was written into the same invocation object, which Lit does not notice as a
    // change, so the layout must be told to draw again.
    this.layout?.requestUpdate()
  }

  /** The user is in a gap, or has typed there. */
  private async onArgumentEnter(argument: IntentArgument): Promise<void> {
    const { invocation } = this
    if (!invocation) return
    // Noted before the wait, so that the answer can be held against the gap the user is in by
    // then.
    this.#argument = argument
    const typed = invocation.values[argument.ARG_NAME] ?? ''
    const found = await this.#argumentValues.filterInputSuggestion(typed, argument, invocation.values)
    // The user may have moved to another gap, left the question or typed on. If "B" was looked up
    // and the gap holds "Be" when the answer comes, the values for "B" are dropped.
    const isLate = this.#argument !== argument || invocation !== this.invocation || typed !== invocation.values[argument.ARG_NAME]
    if (!isLate) this.values = found.slice(0, mostValues)
  }

  private onInvokeSend(): void {
    // Read before onCancel, which empties the field.
    const { invocation } = this
    this.onCancel()
    if (!invocation) return
    this.#sent = invocation
    const { intent, values, message } = invocation
    void this.ask({ intent: intent.VEK_INTENT_ID, values, message }, 'text')
  }

  private onCancel(): void {
    this.invocation = undefined
    // Without an argument, a lookup that is still under way counts as late and a late tap on a
    // value does nothing.
    this.#argument = undefined
  }

  /** A text that is a whole question chooses it; the server finds out what any other means. */
  private onInvokeEnter(manner: InputManner): void {
    const text = this.text.trim()
    if (!text) return
    const intent = this.findIntent(text)
    // Emptied before findLater starts, which takes any text in the field as a sign that the user
    // has gone on to something else.
    this.text = ''
    const free = { intent: this.fallbackIntentId, values: {}, message: text, input: text }
    // Once the list has settled, a text that is not in it is free for good. Before that, the
    // conversation also gets a promise of what the text turns out to mean.
    if (intent) this.onSelectIntent(intent, manner)
    else void this.ask(free, manner, this.#isSettled.value ? undefined : this.findLater(free, manner))
  }

  private findIntent(text: string): IntentDefinition | undefined {
    return this.intents.find(({ INVOC_DESCR }) => plainText(INVOC_DESCR.trim()) === plainText(text))
  }

  /** What was asked before the list of questions had come may stand in it. Gaps wait for nobody who has gone on to something else. */
  private async findLater(free: Question, manner: InputManner): Promise<Question | undefined> {
    // A failed list counts as settled too, and a wait that is rejected is swallowed. Either way
    // the search goes on in whatever questions are there, and the free question is given back if
    // none fits.
    await within(patience, firstValueFrom(this.#isSettled.pipe(filter(Boolean)))).catch(() => {})
    const intent = this.findIntent(free.message)
    if (!intent) return free
    const { hasGaps, values, message } = new Invocation(intent)
    if (!hasGaps) return { intent: intent.VEK_INTENT_ID, values, message }
    if (this.text || this.invocation) return free
    this.onSelectIntent(intent, manner)
    // Nothing is to be asked yet: the question now stands open with its gaps, and onInvokeSend
    // asks it later.
    return undefined
  }

  private readonly showMoreIntents = (): void => openSelectionList(this.intents, (intent) => this.onSelectIntent(intent), this.until)

  protected override render(): TemplateResult {
    const { invocation, isFailed, problem } = this
    // The lists of chips are lasting elements that the template only puts in place, so they keep
    // their content from one drawing to the next.
    return html`${isFailed ? html`<p class="banner" role="alert"><span>The questions could not be loaded.</span><button type="button" class="button" @click=${this.loadIntents}>Try again</button></p>` : null}
      ${problem ? html`<p class="banner warn" role="alert"><span>${problem}</span></p>` : null}
      ${this.#guesses.element}${this.#offers.element}
      ${
        invocation
          ? html`<vek-invocation-layout
              .invocation=${invocation}
              .until=${this.until}
              @entered=${({ detail }: CustomEvent<IntentArgument>) => this.onArgumentEnter(detail)}
              @invoked=${this.onInvokeSend}
              @canceled=${this.onCancel}
            ></vek-invocation-layout>`
          : this.drawInput()
      }`
  }

  /**
   * Enter, the send button and speech all end in onInvokeEnter; only the manner tells them apart.
   */
  private drawInput(): TemplateResult {
    const stop = (): void => this.speech?.stop()
    const onKey = (event: KeyboardEvent): void => {
      stop()
      // Shift+Enter breaks the line, and an Enter during composition only confirms a word of the
      // input method. Neither sends.
      if (event.key !== 'Enter' || event.shiftKey || event.isComposing) return
      event.preventDefault()
      this.onInvokeEnter('text')
    }
    const send = (event: Event): void => {
      // The browser would otherwise submit the form itself and leave the page.
      event.preventDefault()
      this.onInvokeEnter('text')
    }
    return html`<form class="write ask" @submit=${send}>
      <textarea
        id="vek-intent-input"
        rows="1"
        maxlength="1000"
        aria-label="Your question"
        placeholder="Your question"
        enterkeyhint="send"
        .value=${live(this.text)}
        @input=${({ target }: Event) => {
          this.text = (target as HTMLTextAreaElement).value
          this.problem = ''
        }}
        @keydown=${onKey}
        @pointerdown=${stop}
      ></textarea>
      <button id="vek-sendButton" class="button invoke-input-send" aria-label="Send">${icon(arrowUp)}</button>
      <button type="button" class="button invoke-input-list" aria-label="All questions" ?disabled=${!this.intents.length} ${touchClick(this.showMoreIntents)}>${icon(list)}</button>
      <vek-speech-recognition
        .stopAnimationFlag=${this.isAnsweringSpeaker}
        .typed=${this.text}
        @intentInput=${({ detail }: CustomEvent<string>) => {
          this.text = detail
        }}
        @onInvokeEnter=${() => this.onInvokeEnter('speech')}
        @problem=${({ detail }: CustomEvent<string>) => {
          this.problem = detail
        }}
      ></vek-speech-recognition>
    </form>`
  }
}
