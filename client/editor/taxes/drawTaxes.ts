/*
 * Draws the list of taxes and, unless the record is only viewed, a switch and a button below it.
 * Both take their state from the tax XML of the owning row and keep none here: the switch writes
 * to that field, and the watch on the field draws the panel again.
 */
import { html, render } from 'lit'
import { live } from 'lit/directives/live.js'
import refresh from 'lucide-static/icons/refresh-cw.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { isRecalculated, setRecalculated } from '../../../wire/records/taxes.ts'
import type { Drawn, Editor } from '../Editor.ts'
import { pressButton } from '../order/runOrder.ts'
import { drawRowList } from '../rows/drawRowList.ts'
import { text } from '../texts.ts'
import { keepTaxes, taxesOfRow, taxFieldOf } from './taxesOfRow.ts'

/** The taxes of a row, and whether the server reckons them anew. */
export function drawTaxes(editor: Editor, form: number, until: AbortSignal): Drawn {
  const { taxed, model, mode } = editor
  const drawn = drawRowList(editor, form, until)
  if (!taxed || mode === 'V') return drawn
  const { formNo, domID } = taxed.row
  const panel = document.createElement('div')
  const change = ({ target }: Event): void => {
    // Entries go back into the row first, so that the flag is set on XML that already holds them.
    keepTaxes(editor)
    model.putElements(taxFieldOf(taxed.row), setRecalculated(taxesOfRow(editor, formNo, domID), (target as HTMLInputElement).checked))
  }
  const draw = (): void => {
    // A ticked switch disables the button, as a single recalculation is of use only while the
    // automatic one is off.
    const isOn = isRecalculated(taxesOfRow(editor, formNo, domID))
    render(
      html`<div class="fields"><div class="field">
          <label class="switch"><input id="recalculate" type="checkbox" .checked=${live(isOn)} @change=${change}><span class="slider"></span></label>
          <label for="recalculate">${text.recalculate}</label>
        </div></div>
        <button class="button below ${isOn ? 'disbleRecalculateBtn' : ''}" ?disabled=${isOn} @click=${() => pressButton(editor, { event: 'recalculate' })}>
          ${icon(refresh)}${text.recalculateNow}
        </button>`,
      panel,
    )
  }
  model.watch(taxFieldOf(taxed.row), draw, until)
  draw()
  drawn.element.append(panel)
  return drawn
}
