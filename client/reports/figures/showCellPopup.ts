/*
 * Shows one figure of a report in a dialog and tells by a promise whether its user wants the
 * report behind it. The buttons and `dismiss` go through `end`, which settles the promise and
 * closes the popup by aborting `shown`. An abort from elsewhere counts as "no".
 */
import { html, render } from 'lit'
import x from 'lucide-static/icons/x.svg?raw'
import { endingWith } from '../../../kit/endingWith.ts'
import { icon } from '../../../kit/icon.ts'
import { openPopup } from '../../../kit/popups/popup.ts'
import { text } from '../texts.ts'

interface Cell {
  title: string
  value1: string
  /**
   * Empty where there is no second figure: its line is left out then.
   */
  value2: string
  /** Within signs that don't belong to it: "[North]". */
  row: string
  column: string
}

/**
 * "Growth Percent" is shown as "Growth %"; "percent" in small letters stays as it is.
 */
const withSign = (words: string): string => words.replaceAll('Percent', '%')

/** One figure of a table or chart. True: its user wants to see the report to which it leads. */
export function showCellPopup({ title, value1, value2, row, column }: Cell, until: AbortSignal): Promise<boolean> {
  return new Promise((resolve) => {
    const shown = endingWith(until)
    const end = (isWanted: boolean): void => {
      // This must come before the abort, whose listener resolves with false at once: only the
      // first call counts, so in the other order a wish for the report would be lost.
      resolve(isWanted)
      shown.abort()
    }
    shown.signal.addEventListener('abort', () => resolve(false), { once: true })
    const box = Object.assign(document.createElement('section'), {
      className: 'popup_container tooltippopuppanel',
      role: 'dialog',
      ariaLabel: title,
    })
    render(
      html`<button type="button" class="button close" aria-label=${text.close} @click=${() => end(false)}>${icon(x)}</button>
        <p class="popupPanelLabel">${text.row} : ${row.slice(1, -1)}</p>
        <p class="popupPanelLabel">${text.column} : ${withSign(column)}</p>
        <hr class="tooltip-horizontalline" />
        <h2 class="popupPanelLabel">${title}</h2>
        <strong class="figure popupPanelLabel">${withSign(value1)}</strong>
        ${value2 ? html`<p class="popupPanelLabel">${withSign(value2)}</p>` : null}
        <div class="popup_panel">
          <button type="button" class="button primary awesome reportLinkMargin" @click=${() => end(true)}>${text.linkReport}</button>
        </div>`,
      box,
    )
    openPopup(box, { glass: 'alertPopupGlass', dismiss: () => end(false), outside: true, until: shown.signal })
  })
}
