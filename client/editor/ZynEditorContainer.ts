import { html } from 'lit'
import circleAlert from 'lucide-static/icons/circle-alert.svg?raw'
import { icon } from '../../kit/icon.ts'
import type { Screens } from '../core/screens.ts'
import { text as frame } from '../core/texts.ts'
import { type Content, WallToWallPanel } from '../core/WallToWallPanel.ts'
import { ZynAlert } from '../core/ZynAlert.ts'
import { type EditorEntry, toEditorEntry } from '../objects/EditorEntry.ts'
import { createEditor } from './createEditor.ts'
import { drawButtons } from './drawButtons.ts'
import type { Editor, EditorWays, Place } from './Editor.ts'
import { openTransaction } from './openTransaction.ts'
import { text } from './texts.ts'
import { ZynTransEditor } from './ZynTransEditor.ts'

/** The page of an open record. */
export class ZynEditorContainer extends WallToWallPanel {
  readonly editor: Editor
  #drawn?: Place
  /** How far down the user was in each list of rows: he comes back to it from every row that he opens. */
  readonly #scrolled = new Map<number, number>()

  constructor(owner: WallToWallPanel | undefined, entry: EditorEntry, ways: EditorWays) {
    super(entry.object.title, owner)
    this.editor = createEditor(entry, ways, this)
  }

  override refresh(): void {
    const [before, { place }] = [this.#drawn, this.editor]
    const scroller = this.scroller()
    if (before?.kind === 'rows' && before !== place) this.#scrolled.set(before.formNo, scroller.scrollTop)
    this.#drawn = place
    super.refresh()
    if (before && before !== place && this.element.isConnected)
      scroller.scrollTop = place.kind === 'rows' ? (this.#scrolled.get(place.formNo) ?? 0) : 0
  }

  protected draw(): Content {
    const { editor } = this
    const { place } = editor
    this.setFooter(drawButtons(editor))
    if (place.kind === 'opening') return skeleton
    if (place.kind === 'broken') return drawBroken(place)
    return html`${editor.ways.drawHeader(editor)}${place.element}`
  }

  override get isViewed(): boolean {
    return this.editor.mode === 'V'
  }

  /** What the user has entered goes only with his consent. */
  override back(): void {
    void this.#mayLeave().then((may) => may && super.back())
  }

  /** He has consented already. */
  override async abort(): Promise<boolean> {
    this.editor.isChanged = false
    return true
  }

  async #mayLeave(): Promise<boolean> {
    return !this.editor.isChanged || (await ZynAlert.confirm(frame.abortQuestion, frame.dropChanges, frame.keepEditing))
  }
}

const field = (isHalf: boolean): Content =>
  html`<div class="field ${isHalf ? 'half' : ''}"><span class="skeleton"></span><span class="skeleton"></span></div>`

/** A form on its way. */
const skeleton = html`<div class="fields" role="status" aria-label=${text.opening}>${[false, true, true, false, true, true, false].map(field)}</div>`

const drawBroken = ({ message, again }: Extract<Place, { kind: 'broken' }>): Content =>
  html`<div class="empty" role="alert">
    ${icon(circleAlert)}<strong>${message}</strong>
    <button class="button primary" @click=${again}>${text.tryAgain}</button>
  </div>`

export function open(from: WallToWallPanel | undefined, what: Screens['editor']): ZynEditorContainer {
  const page = new ZynEditorContainer(from, toEditorEntry(what), ZynTransEditor)
  void openTransaction(page.editor)
  return page
}
