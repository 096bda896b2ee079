/*
 * Shows the panel's conditions as a list to tick and removes the ticked ones after a confirmation.
 * Ticks are kept here until then; the panel is told nothing before the user has confirmed. Each
 * tick changes the set first and then asks the owner to redraw, since `draw` reads the set.
 */
import { html } from 'lit'
import { live } from 'lit/directives/live.js'
import check from 'lucide-static/icons/check.svg?raw'
import { icon } from '../../../kit/icon.ts'
import type { QuickFilter } from '../../../wire/search/tagging.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import { text } from '../texts.ts'
import type { ZynQuickFilterPanel } from './ZynQuickFilterPanel.ts'

interface Manner {
  redraw(): void
  /** Back to the filters. */
  done(): void
}

/** Which conditions are to go. */
export class RemoveConditions {
  readonly title = text.selectToRemove
  /**
   * Holds the panel's own objects, not their names: a condition that the panel replaces by a new
   * object no longer counts as ticked.
   */
  readonly #chosen = new Set<QuickFilter>()

  constructor(
    private readonly panel: ZynQuickFilterPanel,
    private readonly manner: Manner,
  ) {}

  draw(): Content {
    const { conditions } = this.panel
    const isAll = this.#chosen.size === conditions.length
    const turn = (one: QuickFilter, isOn: boolean): void => {
      if (isOn) this.#chosen.add(one)
      else this.#chosen.delete(one)
    }
    // "All" appears from two conditions on. With one of three ticked it ticks the other two, and
    // the one already in the set stays; with all three ticked it clears them.
    return html`<div class="sheet-head"><h2>${this.title}</h2></div>
      ${conditions.length > 1 ? this.#drawRow(text.all, isAll, () => conditions.map((one) => turn(one, !isAll))) : null}
      ${conditions.map((one) => this.#drawRow(one.title, this.#chosen.has(one), () => turn(one, !this.#chosen.has(one))))}
      <div class="sheet-foot apart">
        <button type="button" class="button" @click=${this.manner.done}>${text.cancel}</button>
        <button type="button" class="button primary" @click=${() => void this.#onRemoveConditionsFinish()}>${text.finish}</button><span></span>
      </div>`
  }

  #drawRow(title: string, isOn: boolean, turn: () => void): Content {
    const change = (): void => {
      turn()
      this.manner.redraw()
    }
    return html`<label class="row short"><input type="checkbox" .checked=${live(isOn)} @change=${change}>
      <span class="check">${icon(check)}</span><span><strong>${title}</strong></span></label>`
  }

  async #onRemoveConditionsFinish(): Promise<void> {
    // Going through the panel's list keeps its order and drops ticked conditions that are no
    // longer in it.
    const filters = this.panel.conditions.filter((one) => this.#chosen.has(one))
    if (!filters.length) return ZynAlert.showAlert(text.selectFirst)
    const names = filters.map(({ title }) => title).join('\n')
    if (!(await ZynAlert.confirmLoss(`${text.removeFilter}\n${names}`, text.remove, text.keep))) return
    // If the removal doesn't succeed, the list stays open with its ticks.
    if (await this.panel.quickFilterRemove(filters)) this.manner.done()
  }
}
