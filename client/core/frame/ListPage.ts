/*
 * Loads rows through `askFor`, keeps the outcome in one private state, and lets `draw` choose its
 * view by that state. Entering the page, a call from the network watcher and a retry after a
 * failure all run `load`, which hands each answer to `#take`. That sets the state and calls
 * `refresh`, which in turn calls `draw`. A subclass supplies the request and the drawing of its
 * rows.
 */
import { isOnline, watchNetwork } from '../../../bridges/phone/network.ts'
import type { Answer, Manner } from '../requests/ask.ts'
import { text } from '../texts.ts'
import { drawFailure, drawWaiting } from './drawEmpty.ts'
import { type Content, WallToWallPanel } from './WallToWallPanel.ts'

type State<Row> = { kind: 'loading' } | { kind: 'rows'; rows: readonly Row[] } | { kind: 'failed'; message: string }

/** A list of the server's: as the phone has it at once, and as it is now as soon as the server answers. */
export abstract class ListPage<Row> extends WallToWallPanel {
  #state: State<Row> = { kind: 'loading' }

  constructor(title: string, from: WallToWallPanel | undefined) {
    super(title, from)
    // A covered page isn't in the document and skips this: `enter` loads it again when it comes
    // back.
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

  override get makesWay(): boolean {
    return true
  }

  /** Also for a user who comes back from one of them: it may be another list now. */
  override enter(): void {
    super.enter()
    void this.load()
  }

  protected async load(fresh = false): Promise<void> {
    const manner = { busy: false, signal: this.left } as const
    const answer = await this.askFor({ ...manner, fresh })
    this.#take(answer)
    // A stored answer is shown first, then a second request with `fresh` set brings the current
    // one. A call that was fresh already, or a phone that is offline, stops after the first.
    if (answer.kind === 'reply' && answer.stored && !fresh && isOnline()) this.#take(await this.askFor({ ...manner, fresh: true }))
  }

  #take(answer: Answer<Row[]>): void {
    if (this.left.aborted) return
    // A request that fails once rows are there leaves them in place; the message replaces only the
    // skeleton or an earlier failure.
    if (answer.kind === 'reply') this.#state = { kind: 'rows', rows: answer.reply }
    else if (this.#state.kind !== 'rows') this.#state = { kind: 'failed', message: 'message' in answer ? answer.message : text.notLoaded }
    this.refresh()
  }

  protected draw(): Content {
    const state = this.#state
    if (state.kind === 'loading') return this.drawSkeleton()
    if (state.kind === 'rows') return this.drawRows(state.rows)
    const again = (): void => {
      this.#state = { kind: 'loading' }
      this.refresh()
      void this.load()
    }
    return drawFailure(state.message, again)
  }
}
