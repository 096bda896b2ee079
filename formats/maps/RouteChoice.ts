/*
 * Lets the user change a route in a numbered list, with a search for the next place and pins on a
 * map. Edits go to a Route, which calls #follow; that informs the popup and draws everything again
 * from the Route's state. A found place is at first only picked, and the add button or finish()
 * puts it in the list. The map comes later through show(), and until then only the list is drawn.
 * The popup reads value after finish() has given true.
 */
import { html, render, type TemplateResult } from 'lit'
import { repeat } from 'lit/directives/repeat.js'
import x from 'lucide-static/icons/x.svg?raw'
import { icon } from '../../kit/icon.ts'
import type { NamedPlace } from '../../kit/maps/maps.ts'
import { PlaceSearch } from '../../kit/maps/PlaceSearch.ts'
import type { StreetMap } from '../../kit/maps/StreetMap.ts'
import { busy } from '../../kit/popups/busy.ts'
import { restButtons } from '../../kit/restButtons.ts'
import { fillIn } from '../../kit/texts/fillIn.ts'
import { searchWords, text } from '../texts.ts'
import type { ChoosingManner, MapChoice } from './MapChoice.ts'
import { defaultPlace, writeDegrees } from './positionText.ts'
import { Route } from './Route.ts'
import { showRoute, wayZoom } from './showRoute.ts'

/** The places of a route from the first to the last, and the search for the next one. */
export class RouteChoice implements MapChoice {
  readonly element = Object.assign(document.createElement('div'), { className: 'places bipolarMapContainer' })
  readonly #route: Route
  readonly #search: PlaceSearch
  readonly #before: string
  #map?: StreetMap
  #isShort = false

  constructor(
    value: string,
    private readonly manner: ChoosingManner,
  ) {
    const { until } = manner
    this.#route = new Route(value, () => this.#follow(), until)
    // Compared with this and not with the given text, a route that would merely be written
    // differently is no change.
    this.#before = this.#route.write()
    this.#search = new PlaceSearch(searchWords, (place) => this.#pick(place), until)
    const { input } = this.#search
    Object.assign(input, { id: 'origin-input', className: 'mapcontrols' })
    // Who empties the box doesn't want the place that he has found.
    input.addEventListener('input', () => input.value.trim() || this.#route.pick(undefined), { signal: until })
    this.#draw()
    this.#route.nameAll()
  }

  get value(): string | undefined {
    const value = this.#route.write()
    return value === this.#before ? undefined : value
  }

  tap = (): void => this.#search.input.focus()

  show(map: StreetMap): void {
    this.#map = map
    // Stops without a place are left out here: of three stops with one such, the map is fitted to
    // two.
    const places = this.#route.stops.flatMap(({ place }) => place ?? [])
    if (places.length) map.lookAtAll(places, wayZoom)
    else map.look(defaultPlace, wayZoom)
    this.#draw()
  }

  async finish(): Promise<boolean> {
    if (this.#search.ask()) return false
    // He sees it on the map, with its number.
    this.#add()
    // Counted after #add, so that a picked place is included, and because #add can run #follow,
    // which sets this to false. No stops or two pass, a single one keeps the popup open.
    this.#isShort = this.#route.stops.length === 1
    this.#draw()
    if (this.#isShort) return false
    // The popup reads the value right after this, so heights still on their way must be in it by
    // then. An unchanged route needn't wait.
    if (this.value !== undefined) await busy(text.waiting, this.#route.settled)
    return true
  }

  #follow(): void {
    this.#isShort = false
    this.manner.changed()
    this.#draw()
  }

  #pick(place: NamedPlace): void {
    this.#route.pick(place)
    this.#map?.look(place, wayZoom)
  }

  #add(): void {
    if (!this.#route.picked) return
    // Setting the value by script fires no input event, else the listener of the constructor would
    // drop the picked place before it is added.
    this.#search.input.value = ''
    this.#route.add()
    this.element.querySelector('.place:last-child')?.scrollIntoView({ block: 'nearest' })
  }

  #remove(position: number): void {
    this.#route.remove(position)
    restButtons(this.element)
    const last = this.#route.newest?.place
    if (last) this.#map?.moveTo(last)
    const buttons = this.element.querySelectorAll<HTMLElement>('.closeButton')
    // The row is drawn away by now. Focus goes to the stop that moved up, or to the new last one:
    // taking out position 2 of three leaves two buttons, and min(2, 1) is 1. With none left the
    // index is -1 and nothing is focused.
    buttons[Math.min(position, buttons.length - 1)]?.focus()
  }

  #draw(): void {
    const { stops, picked } = this.#route
    if (picked?.place) this.#search.show(picked.name ?? writeDegrees(picked.place))
    const last = stops.length - 1
    const style = (position: number): string => {
      if (!last) return ''
      return position === 0 ? 'fromLocation' : position === last ? 'toLocation' : 'middleLocation'
    }
    const drawStop = (stop: (typeof stops)[0], position: number): TemplateResult => {
      const { name = stop.place ? writeDegrees(stop.place) : stop.entry, height } = stop
      return html`<div class="contentHeaderPanel place">
        <b class=${style(position)}>${position + 1}</b>
        <input id="${this.manner.mapId}.to${position}" class="to" readonly .value=${name ?? ''} aria-label=${fillIn(text.place, position + 1)}>
        <small>${height ? fillIn(text.metres, height) : null}</small>
        <button type="button" class="closeButton icon-close button" position=${position} aria-label=${fillIn(text.takeOut, name ?? '')}
          @click=${() => this.#remove(position)}>${icon(x)}</button>
      </div>`
    }
    const add = (): void => {
      this.#add()
      this.#search.input.focus()
    }
    // The stop objects are the keys. Route changes them in place, so a row keeps its elements
    // while others come and go.
    render(
      html`<div class="stops">${repeat(stops, (stop) => stop, drawStop)}</div>
        ${this.#isShort ? html`<p role="alert">${text.onePlace}</p>` : null}
        <div class="next">${this.#search.element}<button type="button" class="button" ?disabled=${!picked} @click=${add}>${text.add}</button></div>`,
      this.element,
    )
    if (this.#map) showRoute(this.#map, picked ? [...stops, picked] : stops, this.#route)
  }
}
