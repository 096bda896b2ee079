import L from 'leaflet'
import { html, nothing, render } from 'lit'
import minus from 'lucide-static/icons/minus.svg?raw'
import plus from 'lucide-static/icons/plus.svg?raw'
import { icon } from '../icon.ts'
import type { Place } from './maps.ts'
import '../parts/leaflet.css'

export interface MapManner {
  /** What its two buttons are called. Without them it is a picture: nobody can push or enlarge it. */
  buttons?: { closer: string; farther: string }
  /** A tap beside all pins. */
  tap?: (place: Place) => void
  /** Whether its streets could be had. They are asked for anew as soon as there is a network again. */
  hasStreets?: (are: boolean) => void
}

/** A mark whose tip is the place. */
export interface Pin extends Place {
  /** How it is called when it is read aloud. */
  name: string
  /** What stands on it. */
  label?: string
  /** What stands in its place: a round mark, say, with its middle where the place is. */
  mark?: unknown
  /** What stands in the window above it, while that is open. */
  window?: unknown
  tap?: () => void
  /** The user has dragged it there. Without this he can't. */
  move?: (to: Place) => void
}

interface Drawn {
  marker: L.Marker
  element: HTMLElement
  pin: Pin
}

const streets = 16
const world: L.LatLngTuple = [25, 0]
/** A pin stands above its place. */
const roomForPins: L.FitBoundsOptions = { paddingTopLeft: [32, 56], paddingBottomRight: [32, 24] }
const pinWidth = 34
/** Between a window and the edge of its map. */
const margin = 8

/** A map with its streets, pins and a line. It follows the size of its element, and needs no end: nothing outside holds it. */
export class StreetMap {
  readonly #map: L.Map
  readonly #drawn: Drawn[] = []
  #dragged?: Drawn
  #line?: L.Polyline

  constructor(
    private readonly area: HTMLElement,
    tiles: string,
    { buttons, tap, hasStreets }: MapManner,
  ) {
    const [plain, moves] = [{ zoomControl: false, attributionControl: false, trackResize: false }, buttons !== undefined]
    const ways = { dragging: moves, touchZoom: moves, doubleClickZoom: moves, scrollWheelZoom: moves, boxZoom: moves, keyboard: moves }
    this.#map = L.map(area, { ...plain, ...ways }).setView(world, 1)
    this.#addStreets(tiles, hasStreets)
    if (buttons) this.#addButtons(buttons)
    this.#map.on('click', ({ latlng }) => tap?.(placeOf(latlng)))
    this.#map.on('move zoomend resize', () => this.#keepWindowsInside())
    new ResizeObserver(() => this.refresh()).observe(area)
  }

  #addStreets(tiles: string, hasStreets?: (are: boolean) => void): void {
    const streets = L.tileLayer(tiles, { maxZoom: 19 }).addTo(this.#map)
    let isMissing = false
    const told = (areMissing: boolean): void => {
      if (areMissing === isMissing) return
      isMissing = areMissing
      hasStreets?.(!areMissing)
      if (areMissing) addEventListener('online', () => streets.redraw(), { once: true })
    }
    streets.on('tileerror', () => told(true))
    streets.on('tileload', () => told(false))
  }

  #addButtons({ closer, farther }: { closer: string; farther: string }): void {
    const drawing = (one: string): string => (icon(one) as Element).outerHTML
    L.control
      .zoom({ position: 'bottomright', zoomInText: drawing(plus), zoomOutText: drawing(minus), zoomInTitle: closer, zoomOutTitle: farther })
      .addTo(this.#map)
  }

  /** Puts a place in the middle, near enough to read the names of the streets. */
  look({ lat, lon }: Place, zoom = streets): void {
    this.#map.setView([lat, lon], zoom, { animate: false })
  }

  /** Its element has another size, or had none when the map was drawn. */
  refresh(zoom = this.#map.getZoom()): void {
    this.#map.invalidateSize({ animate: false }).setZoom(zoom, { animate: false })
  }

  /** Puts a place in the middle, and stays as near as it is. */
  moveTo({ lat, lon }: Place): void {
    this.#map.panTo([lat, lon])
  }

  /** So near that all of them can just be seen. */
  lookAtAll(places: readonly Place[], nearest = streets): void {
    const bounds = L.latLngBounds(places.map(({ lat, lon }) => [lat, lon]))
    if (bounds.isValid()) this.#map.fitBounds(bounds, { ...roomForPins, maxZoom: nearest, animate: false })
    else this.#map.setView(world, 1, { animate: false })
  }

  /** Whether the pin of one place hides that of the other, however near their user comes. */
  isOnePlace = (one: Place, other: Place): boolean => {
    const [here, there] = [one, other].map(({ lat, lon }) => this.#map.project([lat, lon], this.#map.getMaxZoom()))
    return here!.distanceTo(there!) < pinWidth
  }

  /** The way from place to place. */
  showLine(places: readonly Place[]): void {
    this.#line ??= L.polyline([], { className: 'mapLine', interactive: false }).addTo(this.#map)
    this.#line.setLatLngs(places.map(({ lat, lon }) => [lat, lon]))
  }

  /** These pins and no others. One that is being dragged stays under the finger. */
  showPins(pins: readonly Pin[]): void {
    for (const { marker } of this.#drawn.splice(pins.length)) marker.remove()
    for (const [place, pin] of pins.entries()) {
      const drawn = this.#drawn[place] ?? this.#addPin(pin)
      drawn.pin = pin
      if (drawn !== this.#dragged) drawn.marker.setLatLng([pin.lat, pin.lon])
      drawn.marker.dragging?.[pin.move ? 'enable' : 'disable']()
      drawn.marker.setZIndexOffset(pin.window ? 1_000_000 : 0)
      render(drawPin(pin), drawn.element)
    }
    this.#keepWindowsInside()
  }

  #addPin(pin: Pin): Drawn {
    const element = document.createElement('div')
    const marker = L.marker([pin.lat, pin.lon], { icon: new ElementIcon(element), keyboard: false, draggable: true }).addTo(this.#map)
    const drawn = { marker, element, pin }
    this.#drawn.push(drawn)
    marker.on('click', () => drawn.pin.tap?.())
    marker.on('dragstart', () => {
      this.#dragged = drawn
    })
    marker.on('dragend', () => {
      this.#dragged = undefined
      drawn.pin.move?.(placeOf(marker.getLatLng()))
    })
    return drawn
  }

  /** A window beside the edge moves inwards, and its arrow stays at the pin; where there is no room above the pin, it goes below. */
  #keepWindowsInside(): void {
    const { clientWidth: width } = this.area
    for (const { element, marker } of this.#drawn) {
      const box = element.querySelector<HTMLElement>('.mapWindow')
      if (!box) continue
      const { x, y } = this.#map.latLngToContainerPoint(marker.getLatLng())
      const half = box.offsetWidth / 2 + margin
      const inside = Math.max(Math.min(x, width - half), half)
      box.style.setProperty('--aside', `${Math.round(x - inside)}px`)
      box.classList.toggle('below', y < box.offsetHeight + 56 + margin)
    }
  }
}

/** Who pushes the map once around the world comes to the same place. */
function placeOf(at: L.LatLng): Place {
  const { lat, lng } = at.wrap()
  return { lat, lon: lng }
}

/** Only what a press does something to is a button. */
function drawPin({ name, label = '', mark, window: content, tap, move }: Pin): unknown {
  const styles = move ? 'mapPin drags' : 'mapPin'
  const pin = tap
    ? html`<button type="button" class=${styles} aria-label=${name}>${label}</button>`
    : html`<span class=${styles} role="img" aria-label=${name}>${label}</span>`
  return html`${mark ?? pin}
    ${content ? html`<div class="mapWindow" role="status" @pointerdown=${keep} @mousedown=${keep} @touchstart=${keep} @click=${keep}>${content}</div>` : nothing}`
}

/** What happens in a window is no tap on its pin and doesn't drag it. */
const keep = (event: Event): void => event.stopPropagation()

/** The marker is an element of ours; the library only moves it. */
class ElementIcon extends L.Icon {
  constructor(private readonly element: HTMLElement) {
    super({ iconUrl: '' })
  }

  override createIcon(): HTMLElement {
    this.element.className = 'leaflet-marker-icon'
    return this.element
  }

  override createShadow(): HTMLElement {
    return null as unknown as HTMLElement
  }
}
