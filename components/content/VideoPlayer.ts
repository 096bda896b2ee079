import { html, type TemplateResult } from 'lit'
import { customElement, state } from 'lit/decorators.js'
import cloudOff from 'lucide-static/icons/cloud-off.svg?raw'
import { icon } from '../../kit/icon.ts'
import { HostComponent } from '../host/mounting/HostComponent.ts'
import { readLoadData } from '../host/mounting/PluginConfig.ts'
import { belowServer } from '../host/serverAddress.ts'

interface Film {
  /** Below the server's address. */
  videoPath: string
  DOC_NAME: string
  /** Of the player, as style sheets write it: "calc(100vh - 67px)". */
  height: string
}

/** Plays a film of the server. */
@customElement('video-player')
export class VideoPlayer extends HostComponent {
  @state() private problem?: 'no network' | 'unplayable'
  private readonly video = Object.assign(document.createElement('video'), { controls: true, playsInline: true, autoplay: true })
  #path?: string

  constructor() {
    super()
    this.video.onerror = () => {
      this.problem = navigator.onLine ? 'unplayable' : 'no network'
    }
  }

  private get film(): Partial<Film> {
    const { data } = (readLoadData(this.pluginMetadata, 'compData') ?? {}) as { data?: Partial<Film> }
    return data ?? {}
  }

  protected override willUpdate(): void {
    const { videoPath = '', DOC_NAME = '' } = this.film
    this.video.ariaLabel = DOC_NAME
    if (videoPath === this.#path) return
    this.#path = videoPath
    this.play(0)
  }

  private play(from: number): void {
    this.problem = this.#path ? undefined : 'unplayable'
    if (!this.#path) return
    this.video.src = belowServer(this.#path)
    this.video.currentTime = from
  }

  protected override render(): TemplateResult {
    const { DOC_NAME, height } = this.film
    this.style.height = height ?? ''
    return html`${DOC_NAME ? html`<h2>${DOC_NAME}</h2>` : null}${this.problem ? this.drawProblem(this.problem) : this.video}`
  }

  private drawProblem(problem: 'no network' | 'unplayable'): TemplateResult {
    const [title, more] =
      problem === 'no network'
        ? ['No network', 'The film can be played as soon as there is one.']
        : ['This film can’t be played', 'The server doesn’t have it, or this device doesn’t know its format.']
    return html`<div class="empty" role="alert">
      ${icon(cloudOff)}<strong>${title}</strong>${more}<button type="button" class="button" @click=${() => this.play(this.video.currentTime)}>Try again</button>
    </div>`
  }

  /** Else it would go on loading. */
  override destroy(): void {
    super.destroy()
    this.video.removeAttribute('src')
    this.video.load()
  }
}
