import { html, type TemplateResult } from 'lit'
import { customElement, state } from 'lit/decorators.js'
import { isSignedOut } from '../host/clientSession.ts'
import { drawFailure } from '../host/drawWaiting.ts'
import { HostComponent } from '../host/mounting/HostComponent.ts'
import { readLoadData } from '../host/mounting/PluginConfig.ts'
import { belowServer } from '../host/serverAddress.ts'

interface Film {
  /** Below the server's address; or that of a file on the phone. */
  videoPath: string
  /** In seconds, where somebody has stopped before. */
  from: number
  /** Until its user begins. */
  waits: boolean
  DOC_NAME: string
  /** Of the player, as style sheets write it: "calc(100vh - 67px)". */
  height: string
}

/** Why there is no film, in two sentences. */
const problems = {
  'no network': ['No network', 'The film can be played as soon as there is one.'],
  'no answer': ['No answer', 'The server has sent nothing of the film yet.'],
  'signed out': ['Your session has ended', 'The film can be played once you have signed in again.'],
  unplayable: ['This film can’t be played', 'The server doesn’t have it, or this device doesn’t know its format.'],
} as const

/** A server may be silent for ever. */
const patience = 30_000

/** Plays a film of the server. */
@customElement('video-player')
export class VideoPlayer extends HostComponent {
  @state() private problem?: keyof typeof problems
  private readonly video = Object.assign(document.createElement('video'), { controls: true, playsInline: true, autoplay: true })
  #path?: string
  #late?: ReturnType<typeof setTimeout>

  constructor() {
    super()
    this.video.onerror = () => void this.explain()
    this.video.onloadedmetadata = () => clearTimeout(this.#late)
  }

  private get film(): Partial<Film> {
    const { data } = (readLoadData(this.pluginMetadata, 'compData') ?? {}) as { data?: Partial<Film> }
    return data ?? {}
  }

  protected override willUpdate(): void {
    const { videoPath = '', DOC_NAME = '', from = 0, waits = false } = this.film
    this.video.ariaLabel = DOC_NAME
    if (videoPath === this.#path) return
    this.#path = videoPath
    this.video.autoplay = !waits
    this.play(from)
  }

  /** The film begins, or goes on where it was paused. Why it can't, its own events say. */
  goOn(): void {
    this.video.autoplay = true
    if (this.problem) this.play(this.video.currentTime)
    else this.video.play().catch(() => {})
  }

  private play(from: number): void {
    clearTimeout(this.#late)
    this.problem = this.#path ? undefined : 'unplayable'
    if (!this.#path) return
    this.video.src = /^[a-z]{2,}:/i.test(this.#path) ? this.#path : belowServer(this.#path)
    this.video.currentTime = from
    this.#late = setTimeout(() => this.giveUp(), patience)
  }

  /** Some phones fetch nothing before their user has pressed the button of the player: then nobody waits. */
  private giveUp(): void {
    if (this.video.networkState !== HTMLMediaElement.NETWORK_LOADING) return
    this.stop()
    this.problem = 'no answer'
  }

  private async explain(): Promise<void> {
    clearTimeout(this.#late)
    const path = this.#path
    if (!path || !this.video.hasAttribute('src')) return
    const isLost = navigator.onLine && (await isSignedOut(path))
    // Meanwhile there may be another film.
    if (path === this.#path) this.problem = isLost ? 'signed out' : navigator.onLine ? 'unplayable' : 'no network'
  }

  protected override render(): TemplateResult {
    const { DOC_NAME, height } = this.film
    this.style.height = height ?? ''
    return html`${DOC_NAME ? html`<h2>${DOC_NAME}</h2>` : null}${this.problem ? this.drawProblem(this.problem) : this.video}`
  }

  private drawProblem(problem: keyof typeof problems): TemplateResult {
    const [title, more] = problems[problem]
    return drawFailure(title, () => this.play(this.video.currentTime), { more })
  }

  /** Else it would go on loading. */
  private stop(): void {
    clearTimeout(this.#late)
    this.video.removeAttribute('src')
    this.video.load()
  }

  override destroy(): void {
    super.destroy()
    this.stop()
  }
}
