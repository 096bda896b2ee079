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

const nobodyListens = 'Nobody can listen now. Please type your question.'

type Listen = (heard: (text: string, isWhole: boolean) => void, until: AbortSignal) => Promise<void>
const mayListen = async (): Promise<boolean> => (await onPage<() => Promise<boolean>>('speechRecognition.mayListen')?.()) ?? false

/** The button to speak instead of typing; where nothing can listen there is none. It tells what it hears, and what keeps it from listening. */
@customElement('vek-speech-recognition')
export class VekSpeechRecognition extends HostElement {
  /** What it has heard is being answered. */
  @input(undefined, { attribute: false }) stopAnimationFlag = false
  /** What stands in the box already: words that are said come behind it. */
  @input(undefined, { attribute: false }) typed = ''
  @state() private canListen = false
  @state() private listening?: AbortController
  #silence?: ReturnType<typeof setTimeout>
  #hasBegun = false

  protected override async firstUpdated(): Promise<void> {
    this.canListen = (await onPage<() => Promise<boolean>>('speechRecognition.canListen')?.()) ?? false
  }

  override disconnectedCallback(): void {
    super.disconnectedCallback()
    this.stop()
  }

  /**
   * After the greeting: the permission is asked for then, and whoever speaks rather than types can do so at once. Who has begun before it
   * may be in the middle of a sentence.
   */
  async startListener(isSpeaker: boolean): Promise<void> {
    try {
      if (!this.#hasBegun && (await mayListen()) && isSpeaker && this.isConnected && !this.#hasBegun) await this.startListeningVoice()
    } catch (error) {
      console.error(`vek-speech-recognition: ${errorText(error)}`)
    }
  }

  async startListeningVoice(): Promise<void> {
    this.stop()
    this.#hasBegun = true
    const listening = new AbortController()
    this.listening = listening
    this.waitForWords()
    const problem = await this.listen(listening)
    if (this.listening !== listening) return
    this.stop()
    this.emit('problem', problem)
  }

  /** Ends with what has kept it from hearing anything. */
  private async listen(listening: AbortController): Promise<string> {
    const { typed } = this
    const { signal } = listening
    const ended = new Promise<boolean>((end) => signal.addEventListener('abort', () => end(false), { once: true }))
    let isHeard = false
    const take = (text: string, isWhole: boolean): void => {
      if (!text || this.listening !== listening) return
      isHeard = true
      this.waitForWords()
      this.emit('intentInput', typed.trim() ? `${typed.trim()} ${text}` : text)
      if (!isWhole) return
      this.stop()
      this.emit('onInvokeEnter')
    }
    this.emit('problem', '')
    try {
      // The phone may be asking its user still.
      if (!(await Promise.race([mayListen(), ended])))
        return signal.aborted ? '' : this.canListen ? 'The microphone isn’t allowed. Please type your question.' : nobodyListens
      await onPage<Listen>('speechRecognition.listen')?.(take, signal)
    } catch (error) {
      console.error(`vek-speech-recognition: ${errorText(error)}`)
      if (!signal.aborted) return nobodyListens
    }
    return isHeard ? '' : 'Nothing was heard. Please speak again, or type your question.'
  }

  /** Silence, or the button: what was said by now is still taken. */
  private readonly end = (): void => {
    clearTimeout(this.#silence)
    this.listening?.abort()
  }

  /** A key or a tap in the box, or another screen: the user goes on without what is still to be heard. */
  stop(): void {
    this.end()
    this.listening = undefined
  }

  private waitForWords(): void {
    clearTimeout(this.#silence)
    this.#silence = setTimeout(this.end, patience)
  }

  protected override render(): unknown {
    if (!this.canListen) return nothing
    const isListening = this.listening !== undefined
    const press = (): unknown => (isListening ? this.end() : this.startListeningVoice())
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
