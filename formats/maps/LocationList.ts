import { html, render } from 'lit'
import { repeat } from 'lit/directives/repeat.js'
import mapPin from 'lucide-static/icons/map-pin.svg?raw'
import plus from 'lucide-static/icons/plus.svg?raw'
import x from 'lucide-static/icons/x.svg?raw'
import { text } from '../../client/fields/texts.ts'
import { icon } from '../../kit/icon.ts'
import { onPage } from '../../kit/window.ts'

/** A route with one place is none. */
function readPlaces(value: string): string[] {
  const places = value.split('~')
  return places.length > 1 ? places : []
}

/** The places of a route from the first to the last. The map beside it knows where they are, and writes their names into the rows. */
export class LocationList {
  readonly element = Object.assign(document.createElement('div'), { className: 'bipolarMapContainer' })
  /** A row stays the same element when others before it go: its name is in it alone. */
  #rows: { name: string }[]

  constructor(
    private readonly mapId: string,
    value: string,
  ) {
    this.#rows = readPlaces(value).map(() => ({ name: '' }))
    this.#draw()
  }

  #add(): void {
    const name = onPage<() => string>('getPlaceValue')?.() ?? ''
    if (!name.trim()) return
    this.#rows.push({ name })
    this.#draw()
    onPage('setLatLong')?.()
  }

  #remove(position: number): void {
    onPage<(position: number, id: string) => void>('removePoint')?.(position, this.mapId)
    this.#rows.splice(position, 1)
    this.#draw()
  }

  #draw(): void {
    const last = this.#rows.length - 1
    const style = (position: number): string => {
      if (!last) return ''
      return position === 0 ? 'fromLocation' : position === last ? 'toLocation' : 'middleLocation'
    }
    const drawRow = ({ name }: { name: string }, position: number) => html`<div class="contentHeaderPanel">
      <span class=${style(position)}>${icon(mapPin)}</span>
      <input id="${this.mapId}.to${position}" class="to" readonly value=${name} aria-label="${text.place} ${position + 1}">
      <button type="button" class="closeButton icon-close button" position=${position} aria-label="${text.takeOut} ${position + 1}"
        @click=${() => this.#remove(position)}>${icon(x)}</button>
    </div>`
    render(
      html`${repeat(this.#rows, (row) => row, drawRow)}
        <div class="contentHeaderPanel">
          <input id="origin-input" class="mapcontrols" type="text" placeholder="Search (Locations)" aria-label=${text.searchPlace}>
          <button type="button" class="button" aria-label=${text.Add} @click=${() => this.#add()}>${icon(plus)}</button>
        </div>`,
      this.element,
    )
  }
}
