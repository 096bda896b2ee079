/*
 * Lets the user rename tags and saves the names that differ. Each tag is paired with a form field
 * at the start, and that pairing serves drawing, checking and comparing alike. Changes aren't
 * recorded as they happen: `#getChangedTagMap` compares the form with the tags whenever someone
 * asks, for `hasEntry` as well as for saving.
 */
import { html } from 'lit'
import type { TagDetail } from '../../../wire/search/tagging.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import type { Descriptor } from '../../fields/Descriptor.ts'
import { LooseForm, plainField } from '../../fields/layout/LooseForm.ts'
import { text } from '../texts.ts'
import { tagStyle } from './tagStyle.ts'

interface Manner {
  save(changed: ReadonlyMap<string, string>): Promise<boolean>
  redraw(): void
  /** Back to the tags. */
  done(): void
  until: AbortSignal
}

/** What the signed-in user calls the tags: the others have their own words. */
export class EditTags {
  readonly title = text.editDescriptions
  readonly #form: LooseForm
  readonly #fields: readonly (readonly [TagDetail, Descriptor])[]

  constructor(
    tags: readonly TagDetail[],
    private readonly manner: Manner,
  ) {
    this.#form = new LooseForm(manner.until, () => {})
    // The index in the id keeps the fields apart. A tag is labelled by its colour, or by the
    // general word if it has none.
    this.#fields = tags.map((tag, index) => [tag, plainField(`Detail1.${index}.tag`, tag.COLOR || text.tag, { required: true })])
  }

  /** Something is written here that isn't saved. */
  get hasEntry(): boolean {
    return this.#getChangedTagMap().size > 0
  }

  getTagEditContent(): Content {
    const draw = ([tag, field]: readonly [TagDetail, Descriptor]): Content =>
      html`<div class="tagName ${tagStyle(tag)}">${this.#form.draw(field, tag.DESCR)}<span class="tagOptPnlLbl" aria-hidden="true"></span></div>`
    return html`<div class="sheet-head"><h2>${this.title}</h2></div>
      <div class="fields">${this.#fields.map(draw)}</div>
      <div class="sheet-foot apart">
        <button type="button" class="button" @click=${this.manner.done}>${text.cancel}</button>
        <button type="button" class="button primary" @click=${() => void this.#save()}>${text.save}</button><span></span>
      </div>`
  }

  async #save(): Promise<void> {
    // Empty descriptions are found first, then those with a separator. Either way the focus goes
    // to the first field at fault and nothing is saved.
    const fault = this.#form.findFault(this.#fields.map(([, field]) => field))
    if (fault) return this.#form.focus(fault.id)
    // They part the descriptions on their way to the server: within one they would change other tags.
    const broken = this.#fields.find(([, { id }]) => /[,:]/.test(this.#form.value(id)))
    if (broken) {
      this.#form.mark(broken[1].id, text.noCommaOrColon)
      return this.#form.focus(broken[1].id)
    }
    // If saving fails the fields stay open with what was written. The map may be empty here:
    // `save` is called even if nothing was changed.
    if (await this.manner.save(this.#getChangedTagMap())) this.manner.done()
  }

  /** Other capitals are no change. */
  #getChangedTagMap(): Map<string, string> {
    // Turning "Urgent" into "urgent" is therefore neither saved nor asked about on leaving, while
    // "Urgent!" is. The result maps the tag's id to its new description and leaves unchanged tags
    // out.
    const entries = this.#fields.map(([tag, { id }]) => [tag, this.#form.value(id)] as const)
    const changed = entries.filter(([{ DESCR }, value]) => DESCR.toLowerCase() !== value.toLowerCase())
    return new Map(changed.map(([{ id }, value]) => [id, value]))
  }
}
