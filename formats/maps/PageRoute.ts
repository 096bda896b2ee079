import { PlaceSearch } from '../../kit/maps/PlaceSearch.ts'
import type { StreetMap } from '../../kit/maps/StreetMap.ts'
import { searchWords } from '../texts.ts'
import { addMap, always, findBox, tellPage } from './pageElements.ts'
import { defaultPlace } from './positionText.ts'
import { Route } from './Route.ts'
import { showRoute, wayZoom } from './showRoute.ts'

/** The route that a page lets its user change. The rows with the names, and the box in which places are looked for, are the page's. */
export class PageRoute {
  readonly #route: Route
  #search?: PlaceSearch
  #map?: StreetMap
  #told: string
  /** Since the page has asked last. */
  #isPicked = false

  constructor(
    private readonly mapId: string,
    value: string,
  ) {
    this.#route = new Route(value, () => this.#follow(), always)
    this.#told = this.#route.write()
    const places = this.#route.stops.flatMap(({ place }) => place ?? [])
    void addMap(
      mapId,
      () => this.#search?.input.focus(),
      (map) => {
        const box = findBox('origin-input')
        this.#search = box && new PlaceSearch(searchWords, (place) => this.#pick(place), always, box)
        this.#map = map
        map.look(places[0] ?? defaultPlace, wayZoom)
        this.#route.nameAll()
        this.#follow()
      },
    )
  }

  /** The name of the place that was picked, once. */
  takeName(): string {
    const { input } = this.#search ?? {}
    const name = this.#isPicked && input ? input.value.trim() : ''
    this.#isPicked = false
    if (name) input!.value = ''
    input?.focus()
    return name
  }

  add(isInPlace: boolean): void {
    if (isInPlace && this.#route.picked) this.#route.remove(this.#route.stops.length - 1)
    this.#route.add()
  }

  remove(position: number): void {
    this.#route.remove(position)
    const last = this.#route.newest?.place
    if (last) this.#map?.moveTo(last)
    this.#tell()
  }

  #pick(place: Parameters<Route['pick']>[0]): void {
    this.#route.pick(place)
    this.#isPicked = true
    if (place) this.#map?.look(place, wayZoom)
  }

  #follow(): void {
    const { stops, picked } = this.#route
    for (const [position, { name }] of stops.entries()) {
      const row = findBox(`${this.mapId}.to${position}`)
      if (row && name) row.value = name
    }
    if (this.#map) showRoute(this.#map, picked ? [...stops, picked] : stops, this.#route)
    // A place counts with its height, and the first one only together with the second.
    void this.#route.settled().then(() => this.#route.stops.length > 1 && this.#tell())
  }

  #tell(): void {
    const value = this.#route.write()
    if (value !== this.#told) tellPage(value)
    this.#told = value
  }
}
