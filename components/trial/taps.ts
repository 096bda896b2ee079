/*
 * Draws a list of towns, and above it a status line that takes the name of the tapped one.
 */
import { html } from 'lit'
import { touchClick } from '../host/touchClick.ts'

const towns = ['Aalborg', 'Køge', 'Odense', 'Roskilde', 'Århus', 'Malmö', 'Lübeck', 'Hamburg']

/** A list that scrolls under the finger, and names what was tapped. */
export function taps(): unknown {
  // The line is an element made once per call, so choose can change its text without rendering
  // again.
  const chosen = Object.assign(document.createElement('p'), { role: 'status', textContent: 'Tap a town' })
  const choose = (town: string) => (): void => chosen.replaceChildren(town)
  return html`<div class="controls-row">${chosen}</div>
    <div class="list" style="height: 180px; overflow: auto">
      ${towns.map((town) => html`<button class="row short" ${touchClick(choose(town))}>${town}</button>`)}
    </div>`
}
