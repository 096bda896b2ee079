import { html, nothing } from 'lit'
import { customElement, state } from 'lit/decorators.js'
import mic from 'lucide-static/icons/mic.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { errorText } from '../../../kit/log.ts'
import { onPage } from '../../../kit/window.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import { touchClick } from '../../host/touchClick.ts'

/** Whoever says nothing for so long isn't speaking. */
const patience = 10_000

type Listen = (heard: (text: string, isWhole: boolean) => void, until: AbortSignal) => Promise<void>
const mayListen = async (): Promise<boolean> => (await onPage<() => Promise<boolean>>('speechRecognition.mayListen')?.()) ?? false

/** The button to speak instead of typing; where nothing can listen there is none. It tells what it hears, and what keeps it from listening. */
@customElement('vek-speech-recognition')
export class VekSpeechRecognition extends HostElement {
  /** What it has heard is being answered. */
  @input(undefined, { attribute: false }) stopAnimationFlag = false
  @state() private canListen = false
  @state() private listening?: AbortController
  #silence?: ReturnType<typeof setTimeout>

  protected override async firstUpdated(): Promise<void> {
    this.canListen = (await onPage<() => Promise<boolean>>('speechRecognition.canListen')?.()) ?? false
  }

  override disconnectedCallback(): void {
    super.disconnectedCallback()
    this.stop()
  }

  /** After the greeting: the permission is asked for then, and whoever speaks rather than types can do so at once. */
  async startListener(isSpeaker: boolean): Promise<void> {
    try {
      if ((await mayListen()) && isSpeaker && this.isConnected) await this.startListeningVoice()
    } catch (error) {
      console.error(`vek-speech-recognition: ${errorText(error)}`)
    }
  }

  async startListeningVoice(): Promise<void> {
    const listening = new AbortController()
    const { signal } = listening
    const say = (problem: string): void => this.emit('problem', problem)
    this.stop()
    this.listening = listening
    say('')
    this.waitForWords()
    try {
      if (!(await mayListen())) say('The microphone isn’t allowed. Please type your question.')
      else if (!signal.aborted) {
        const listen = onPage<Listen>('speechRecognition.listen')
        await listen?.((text, isWhole) => !signal.aborted && this.take(text, isWhole), signal)
      }
    } catch (error) {
      console.error(`vek-speech-recognition: ${errorText(error)}`)
      if (!signal.aborted) say('Nobody can listen now. Please type your question.')
    }
    if (this.listening === listening) this.stop()
  }

  /** A key, a tap, silence, or another screen. */
  stop(): void {
    clearTimeout(this.#silence)
    this.listening?.abort()
    this.listening = undefined
  }

  private waitForWords(): void {
    clearTimeout(this.#silence)
    this.#silence = setTimeout(() => this.stop(), patience)
  }

  private take(text: string, isWhole: boolean): void {
    this.waitForWords()
    if (text) this.emit('intentInput', text)
    if (!isWhole) return
    this.stop()
    if (text) this.emit('onInvokeEnter')
  }

  protected override render(): unknown {
    if (!this.canListen) return nothing
    const isListening = this.listening !== undefined
    const press = (): unknown => (isListening ? this.stop() : this.startListeningVoice())
    return html`<button
      type="button"
      class="button invoke-input-list speak ${isListening ? 'listening' : ''}"
      aria-label=${isListening ? 'Stop listening' : 'Speak'}
      aria-pressed=${isListening}
      ${touchClick(press)}
    >
      ${this.stopAnimationFlag && !isListening ? html`<span class="vek-ellipsis vek-Stop-Animation"><i></i><i></i><i></i><i></i></span>` : icon(mic)}
    </button>`
  }
}
