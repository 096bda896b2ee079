/*
 * Draws one sheet with two faces: a checkbox list of tags, or the editor of their descriptions
 * while `#editor` is set. Both go through `#draw`, which reads the current state afresh, so
 * whatever changes a state or the editor has to draw afterwards. Whether a tag is set comes from
 * the `Manner` each time; kept here is just the outcome of the last tap, by tag id. Sending and
 * saving are left to the caller's functions.
 */
import { html } from 'lit'
import { live } from 'lit/directives/live.js'
import check from 'lucide-static/icons/check.svg?raw'
import pencil from 'lucide-static/icons/pencil.svg?raw'
import x from 'lucide-static/icons/x.svg?raw'
import { icon } from '../../../kit/icon.ts'
import type { TagDetail } from '../../../wire/search/tagging.ts'
import { FormSheet } from '../../core/frame/popups/FormSheet.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import { text as frame } from '../../core/texts.ts'
import { text } from '../texts.ts'
import { EditTags } from './EditTags.ts'
import { tagStyle } from './tagStyle.ts'

/** How the last change of a tag went. */
export type Tagging =
  { kind: 'sending' } | { kind: 'done'; isOn: boolean } | { kind: 'failed'; isOn: boolean; why: string } | { kind: 'unknown'; why: string }

interface Manner {
  /** How many records are tagged. */
  count: number
  /**
   * A function rather than a list, so that the rows show new descriptions once the editor has
   * saved them.
   */
  tags(): readonly TagDetail[]
  /** Whether all of the records have it. */
  isSet(tag: TagDetail): boolean
  /** Puts it on all of them, or takes it off. */
  updateTaggingDtl(tag: TagDetail, isOn: boolean): Promise<Tagging>
  /** The user's own words: id -> description. False: they couldn't be kept, and he knows. */
  save(changed: ReadonlyMap<string, string>): Promise<boolean>
  until: AbortSignal
}

/** The tags of the records that the user has chosen. Each tap is sent at once, and its row says how it went. */
export class TagHandler {
  readonly #sheet: FormSheet
  /**
   * By tag id, so several tags can be under way at once without one outcome replacing another's.
   */
  readonly #states = new Map<string, Tagging>()
  #editor?: EditTags

  constructor(private readonly manner: Manner) {
    this.#sheet = new FormSheet({ styles: 'tagging', until: manner.until, dismiss: () => void this.#dismiss(), entry: this })
    this.#draw()
  }

  get hasEntry(): boolean {
    return this.#editor?.hasEntry ?? false
  }

  /**
   * Leaving the editor leads back to the list of tags, after a question if something was entered;
   * from the list the sheet itself closes.
   */
  async #dismiss(): Promise<void> {
    if (!this.#editor) return this.#sheet.close()
    if (!this.hasEntry || (await ZynAlert.mayDrop())) this.#open(undefined)
  }

  #open(editor?: EditTags): void {
    this.#editor = editor
    this.#draw()
  }

  /**
   * An arrow function, because the editor gets it as `redraw` and calls it without this object.
   */
  readonly #draw = (): void => {
    if (this.#editor) this.#sheet.show(this.#editor.title, this.#editor.getTagEditContent())
    else this.#sheet.show(text.tag, this.#getTagSlectnOptn())
  }

  #getTagSlectnOptn(): Content {
    const { count, tags } = this.manner
    return html`<div class="sheet-head">
        <h2>${text.tag} <small>${text.records}: ${count}</small></h2>
        <button type="button" class="button" aria-label=${text.editTags} @click=${this.#edit}>${icon(pencil)}</button>
        <button type="button" class="button" autofocus aria-label=${frame.close} @click=${this.#sheet.close}>${icon(x)}</button>
      </div>
      ${tags().map((tag) => this.#drawTag(tag))}`
  }

  #drawTag(tag: TagDetail): Content {
    const state = this.#states.get(tag.id)
    const isSending = state?.kind === 'sending'
    const isSet = this.manner.isSet(tag)
    // `live` compares with the box on the page, not with the value drawn last. If a tap ticks an
    // unset tag and the server refuses, `isSet` was false before and after; without `live` nothing
    // would seem changed, and the tick would stay.
    return html`<label class="row short ${tagStyle(tag)}">
      <input id="tagOpt-${tag.id}-${tag.COLOR}" tagId=${tag.id} tagDescr=${tag.DESCR} colorDescr=${tag.COLOR} isSelected=${isSet}
        type="checkbox" ?disabled=${isSending} .checked=${live(isSet)}
        @change=${({ target }: Event) => void this.#tap(tag, (target as HTMLInputElement).checked)}>
      <span class="check">${icon(check)}</span>
      <span><strong>${tag.DESCR}</strong><small role="status">${state && drawState(state)}</small></span>
      <span class="tagOptPnlLbl" aria-hidden="true"></span>
    </label>`
  }

  /**
   * Drawn twice: first to lock the box while the request runs, which keeps a second tap on the
   * same tag from overtaking it, then to show the outcome.
   */
  async #tap(tag: TagDetail, isOn: boolean): Promise<void> {
    this.#states.set(tag.id, { kind: 'sending' })
    this.#draw()
    this.#states.set(tag.id, await this.manner.updateTaggingDtl(tag, isOn))
    this.#draw()
  }

  readonly #edit = (): void => {
    // Taken off the object and called bare, so a `Manner` can't rely on `this` in these functions.
    const { tags, save } = this.manner
    this.#open(new EditTags(tags(), { save, until: this.#sheet.closed, redraw: this.#draw, done: () => this.#open(undefined) }))
  }
}

/**
 * `isOn` is what was asked for, not what holds now: a failed `isOn: true` reads as not tagged. An
 * unknown outcome claims neither and gives just its reason.
 */
function drawState(state: Tagging): Content {
  switch (state.kind) {
    case 'sending':
      return text.sending
    case 'done':
      return html`<em class="good">${state.isOn ? text.tagged : text.tagRemoved}</em>`
    case 'unknown':
      return state.why
    case 'failed':
      return html`<em class="bad">${state.isOn ? text.notTagged : text.tagNotRemoved}</em> ${state.why}`
  }
}
