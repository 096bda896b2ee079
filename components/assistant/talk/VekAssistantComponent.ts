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
}

/** Answers questions about the company. Opened again, it goes on where its user has left it. */
@customElement('vek-assistant')
export class VekAssistantComponent extends HostComponent {
  private readonly conversation = new Conversation(this.ended)
  #begun?: Promise<void>

  private get given(): LoadData {
    return (readLoadData(this.pluginMetadata, 'compData') ?? {}) as LoadData
  }

  protected override willUpdate(changed: PropertyValues<this>): void {
    if (changed.has('pluginMetadata')) void this.begin(this.given)
  }

  /** The greeting comes once; what a notification brings stands behind it, however often one leads here. */
  private async begin({ objName = welcome, notificationRequest = '', notificationResponse = '' }: LoadData): Promise<void> {
    this.#begun ??= this.greet(objName || welcome)
    await this.#begun
    if (notificationRequest.trim()) this.conversation.addAnswered(notificationRequest, readIntentAnswer(readObject(notificationResponse)))
  }

  private async greet(objName: string): Promise<void> {
    if (objName === welcome) await this.conversation.greet()
    else this.conversation.offered.next({ ids: readList(objName), isGuess: false })
  }

  protected override firstUpdated(): void {
    leaveRoomForKeyboard(this.firstElementChild as HTMLElement, this.ended)
  }

  protected override render(): TemplateResult {
    const { showHeader, fallbackIntentId = '' } = this.given
    return html`<div id="bi-assistant" class="vek-assistant">
      ${String(showHeader) === 'true' ? html`<header class="vek-header"><h1>Lumera Assistant</h1></header>` : nothing}
      <vek-content><vek-messages .conversation=${this.conversation}></vek-messages></vek-content>
      <vek-interaction
        id="intent-input-container"
        .conversation=${this.conversation}
        .until=${this.ended}
        .fallbackIntentId=${fallbackIntentId}
      ></vek-interaction>
    </div>`
  }
}
