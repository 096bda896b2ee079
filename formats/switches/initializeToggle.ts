import { html } from 'lit'
import { onPage } from '../../kit/window.ts'
import { markupText } from '../markupText.ts'
import { drawToggle, type Look } from './drawToggle.ts'

/** Hands the markup of a switch to the page, as a table cell. */
const hand =
  (look: Look) =>
  (fldName: string, fldValue: string, transMode: string, cssName?: string): void => {
    const toggle = { look, name: fldName, value: fldValue, isLocked: transMode === 'V', colour: cssName }
    const cell = html`<td valign="top">${drawToggle(toggle, { onchange: 'myCheck(this.value, this.id, this.title)' })}</td>`
    onPage<(markup: string) => void>('setHtmlData')?.(markupText(cell))
  }

/** The user has turned a switch that stands in markup. Its id may be that of another switch, too: only the title names its field. */
function myCheck(_value: string, id: string, title: string): void {
  const boxes = document.querySelectorAll<HTMLInputElement>(`#${CSS.escape(id)}`)
  const box = [...boxes].find((one) => one.title === title)
  if (box) onPage<(value: string, title: string) => void>('setToggleValue')?.(box.checked ? 'Y' : 'N', title)
}

export const toggleFunctions = { initializeToggle: hand('switch'), initializeToggleOnOff: hand('switchOnOff'), myCheck }
