import type { Place } from '../../kit/maps/maps.ts'
import type { StreetMap } from '../../kit/maps/StreetMap.ts'
import { placeMap } from './placeMap.ts'
import { closeUp, defaultPlace } from './positionText.ts'
import type { Stop } from './routeText.ts'
import { showRoute } from './showRoute.ts'

/** Far enough to see where in the country it goes. */
const farZoom = 8

/** What a form shows of a position or a route: a map that stands still. It is made once the form stands there and the picture comes near. */
export class MapPicture {
  readonly element = Object.assign(document.createElement('div'), { className: 'mapArea', ariaHidden: 'true' })
  /** The pin of a position stands in the middle, and needs no map for that. */
  readonly #pin = Object.assign(document.createElement('span'), { className: 'mapPin middle', hidden: true })
  #map?: StreetMap
  #shown?: Place | readonly Stop[]

  constructor(until: AbortSignal) {
    this.element.append(this.#pin)
    const seen = new IntersectionObserver(
      (changes) => {
        if (!changes.at(-1)?.isIntersecting) return
        seen.disconnect()
        placeMap(this.element, {}, until, (map) => {
          this.#map = map
          this.#draw()
        })
      },
      { root: document, rootMargin: '300px' },
    )
    seen.observe(this.element)
    until.addEventListener('abort', () => seen.disconnect(), { once: true })
  }

  refresh(zoom?: number): void {
    this.#map?.refresh(zoom)
  }

  show(what: Place | readonly Stop[]): void {
    this.#shown = what
    this.#pin.hidden = !('lat' in what)
    this.#draw()
  }

  #draw(): void {
    if (!this.#map || !this.#shown) return
    if ('lat' in this.#shown) {
      this.#map.look(this.#shown, closeUp)
      return
    }
    const places = this.#shown.flatMap(({ place }) => place ?? [])
    if (places.length) this.#map.lookAtAll(places, farZoom)
    else this.#map.look(defaultPlace, farZoom)
    showRoute(this.#map, this.#shown)
  }
}
