import { html } from 'lit'
import { isOnline, watchNetwork } from '../../../../bridges/phone/network.ts'
import type { Answer, Manner } from '../../requests/ask.ts'
import { whyNoAnswer } from '../../requests/refusalMessage.ts'
import { text } from '../../texts.ts'
import { type Content, WallToWallPanel } from '../WallToWallPanel.ts'
import { drawFailure, drawFailureBeside, drawWaiting } from './drawEmpty.ts'

type State<Row> =
  | { kind: 'loading' }
  /** `whyOld`: these are from before, for the server has given no new ones. */
  | { kind: 'rows'; rows: readonly Row[]; whyOld?: string }
  | { kind: 'failed'; message: string }

/** A list of the server's: as the phone has it at once, and as it is now as soon as the server answers. */
export abstract class ListPage<Row> extends WallToWallPanel {
  #state: State<Row> = { kind: 'loading' }

  constructor(title: string, from: WallToWallPanel | undefined) {
    super(title, from)
    watchNetwork(() => (this.element.isConnected ? void this.load() : undefined), this.left)
  }

  protected abstract askFor(manner: Pick<Manner, 'fresh' | 'busy' | 'signal'>): Promise<Answer<Row[]>>
  protected abstract drawRows(rows: readonly Row[]): Content

  protected drawSkeleton(): Content {
    return drawWaiting()
  }

  protected get rows(): readonly Row[] {
    return this.#state.kind === 'rows' ? this.#state.rows : []
  }

  /** Whether these rows are from before, and their user reads why. */
  protected get isOld(): boolean {
    return this.#state.kind === 'rows' && this.#state.whyOld !== undefined
  }

  override get makesWay(): boolean {
    return true
  }

  /** Also for a user who comes back from one of them: it may be another list now. */
  override enter(): void {
    super.enter()
    void this.load()
  }

  protected async load(fresh = false): Promise<void> {
    const answer = await this.askFor({ busy: false, signal: this.left, fresh })
    if (this.left.aborted) return
    this.#take(answer, fresh)
    this.refresh()
    if (answer.kind === 'reply' && answer.stored && !fresh && isOnline()) await this.load(true)
  }

  #take(answer: Answer<Row[]>, fresh: boolean): void {
    const state = this.#state
    // Where the server doesn't answer, what is kept does.
    if (answer.kind === 'reply')
      this.#state = { kind: 'rows', rows: answer.reply, whyOld: fresh && answer.stored ? whyNoAnswer() : undefined }
    else if (state.kind !== 'rows') this.#state = { kind: 'failed', message: 'message' in answer ? answer.message : text.notLoaded }
    else if ('message' in answer) this.#state = { ...state, whyOld: answer.message }
  }

  /** Another try of the user's. */
  #askAgain(shown: State<Row>): void {
    this.#state = shown
    this.refresh()
    void this.load(true)
  }

  protected draw(): Content {
    const state = this.#state
    if (state.kind === 'loading') return this.drawSkeleton()
    if (state.kind === 'failed') return drawFailure(state.message, () => this.#askAgain({ kind: 'loading' }))
    const { whyOld } = state
    const reason = whyOld && drawFailureBeside(whyOld, () => this.#askAgain({ ...state, whyOld: undefined }))
    return html`${reason}${this.drawRows(state.rows)}`
  }
}
