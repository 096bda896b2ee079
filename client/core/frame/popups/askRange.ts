/*
 * Opens a small form at a button, in which the user types a number of rows. A valid number is
 * passed on while typing, and submitting the form passes on what is still new and closes it. Both
 * ways go through one check that remembers the last number applied, so the table isn't asked twice
 * for the same length.
 */
import { html, render } from 'lit'
import { placeAt } from '../../../../kit/popups/placeAt.ts'
import { openPopup } from '../../../../kit/popups/popup.ts'
import { text } from '../lists/texts.ts'

/** Asks how many rows a page of a table has. Each number that is typed shows at once what comes of it. */
export function askRange(button: Element, length: number, apply: (length: number) => void, until: AbortSignal): void {
  const element = Object.assign(document.createElement('form'), { className: 'sheet options range-of-rows bubbleBox-grad bottom' })
  Object.assign(element, { role: 'dialog', ariaLabel: text.rowsAtOnce })
  element.style.setProperty('--at-button', placeAt(button))
  let applied = length
  // Tells whether the number can be used, also when it is the one already applied, since
  // submitting closes the form on that. An empty box counts as 0 and is refused, as are "2.5" and
  // "abc".
  const take = (box: HTMLInputElement): boolean => {
    const wanted = Number(box.value.trim())
    const isPossible = Number.isInteger(wanted) && wanted > 0
    // With 20 applied, typing 50 calls `apply` with 5 and then with 50; Enter afterwards finds 50
    // applied and only closes.
    if (isPossible && wanted !== applied) apply(wanted)
    if (isPossible) applied = wanted
    return isPossible
  }
  const end = (event: Event): void => {
    // Otherwise the browser would send the form and load the page anew.
    event.preventDefault()
    const box = element.querySelector('input')!
    if (take(box)) close()
    else box.select()
  }
  render(
    html`<label class="rangeLabel">${text.showRange}
        <input inputmode="numeric" autocomplete="off" autofocus .value=${String(length)} @focus=${({ target }: Event) => (target as HTMLInputElement).select()}
          @keyup=${({ target }: Event) => take(target as HTMLInputElement)}></label>
      <button class="button primary green-Btn">${text.apply}</button>`,
    element,
  )
  element.addEventListener('submit', end)
  // `end` and `dismiss` use `close` before it is declared here, which works because they run only
  // on a later event.
  const close = openPopup(element, { dismiss: () => close(), outside: true, until })
}
