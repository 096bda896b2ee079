import { html, nothing, type PropertyValues, type TemplateResult } from 'lit'
import { customElement } from 'lit/decorators.js'
import { leaveRoomForKeyboard } from '../../../kit/keyboard.ts'
import { readList } from '../../../kit/texts/lists.ts'
import { readObject } from '../../../kit/texts/readObject.ts'
import { welcome } from '../../../wire/assistant/intents.ts'
import { readIntentAnswer } from '../../../wire/assistant/invokeIntent.ts'
import { HostComponent } from '../../host/mounting/HostComponent.ts'
import { readLoadData } from '../../host/mounting/PluginConfig.ts'
import { Conversation } from './Conversation.ts'
import './VekInteractionComponent.ts'
import './VekMessagesComponent.ts'

interface LoadData {
  showHeader?: string | boolean
  /** What a notification has asked, and its answer as JSON. */
  notificationRequest?: string
  notificationResponse?: string
  /** Questions to begin with, in place of the greeting. */
  objName?: string
  fallbackIntentId?: string
  /** Its user has come to speak, however he has asked before. */
  listens?: boolean
}

/** Answers questions about the company. Opened again, it goes on where its user has left it. */
@customElement('vek-assistant')
export class VekAssistantComponent extends HostComponent {
  private readonly conversation = new Conversation(this.ended)
  #isBegun = false

  private get given(): LoadData {
    return (readLoadData(this.pluginMetadata, 'compData') ?? {}) as LoadData
  }

  /** The greeting comes once; what a notification brings stands behind it, however often one leads here. */
  protected override willUpdate(changed: PropertyValues<this>): void {
    if (!changed.has('pluginMetadata')) return
    const { objName, notificationRequest = '', notificationResponse = '', listens } = this.given
    if (!this.#isBegun) this.begin(objName || welcome)
    this.#isBegun = true
    if (listens) this.conversation.voiceCommand.next(true)
    if (notificationRequest.trim()) this.takeNotification(notificationRequest, readObject(notificationResponse))
  }

  private begin(objName: string): void {
    if (objName === welcome) void this.conversation.greet()
    else this.conversation.offered.next({ ids: readList(objName), isGuess: false })
  }

  /** Some notifications bring the question alone: it is asked now. */
  private takeNotification(question: string, reply?: Record<string, unknown>): void {
    const { fallbackIntentId: intent = '' } = this.given
    if (reply?.Response instanceof Object) this.conversation.addAnswered(question, readIntentAnswer(reply))
    else void this.conversation.ask({ intent, values: {}, message: question, input: question })
  }

  protected override firstUpdated(): void {
    leaveRoomForKeyboard(this.firstElementChild as HTMLElement, this.ended)
  }

  protected override render(): TemplateResult {
    const { showHeader, fallbackIntentId = '' } = this.given
    return html`<vek-container id="bi-assistant" class="vek-assistant">
      ${String(showHeader) === 'true' ? html`<vek-header><h1>Lumera Assistant</h1></vek-header>` : nothing}
      <vek-content><vek-messages .conversation=${this.conversation}></vek-messages></vek-content>
      <vek-interaction
        id="intent-input-container"
        .conversation=${this.conversation}
        .until=${this.ended}
        .fallbackIntentId=${fallbackIntentId}
      ></vek-interaction>
    </vek-container>`
  }
}
