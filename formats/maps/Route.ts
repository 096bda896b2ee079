import { askAddress, askHeight, type NamedPlace, type Place } from '../../kit/maps/maps.ts'
import { text } from '../texts.ts'
import { Complaints } from './Complaints.ts'
import { readRoute, type Stop, writeRoute } from './routeText.ts'

interface NamedStop extends Stop {
  /** Its address, once that is known. */
  name?: string
}

/** As long as a height is waited for, in milliseconds. */
const longest = 5000

/** The places of a route while its user changes them, and what the map services say of each. */
export class Route {
  readonly #stops: NamedStop[]
  #picked?: NamedStop
  readonly #asked = new Set<Promise<void>>()
  readonly #complaints: Complaints

  constructor(
    value: string,
    private readonly changed: () => void,
    until: AbortSignal,
  ) {
    this.#complaints = new Complaints(until)
    this.#stops = readRoute(value)
  }

  get stops(): readonly NamedStop[] {
    return this.#stops
  }

  /** A place that was looked for and isn't added yet. */
  get picked(): NamedStop | undefined {
    return this.#picked
  }

  /** The place that was picked or added last. On the map its pin can be dragged, the others stay. */
  get newest(): NamedStop | undefined {
    return this.#picked ?? this.#stops.findLast(({ place }) => place)
  }

  /** Replaces the place that was picked before; without a new one it is only dropped. */
  pick(place?: NamedPlace): void {
    this.#complaints.begin()
    this.#picked = place && { place, name: place.address, height: '' }
    if (this.#picked) this.#askHeight(this.#picked)
    this.changed()
  }

  add(): void {
    if (this.#picked) this.#stops.push(this.#picked)
    this.#picked = undefined
    this.changed()
  }

  remove(position: number): void {
    this.#stops.splice(position, 1)
    this.changed()
  }

  /** The newest place lies there now. */
  move(place: Place): void {
    const { newest } = this
    if (!newest) return
    this.#complaints.begin()
    Object.assign(newest, { place, height: '', entry: undefined, name: undefined })
    this.#askHeight(newest)
    void this.#askName(newest)
    this.changed()
  }

  /** Looks for the addresses of all places. */
  nameAll(): void {
    for (const stop of this.#stops) void this.#askName(stop)
  }

  write = (): string => writeRoute(this.#stops)

  /** Ends when all heights are there. One that takes too long stays empty. */
  settled = async (): Promise<void> => {
    const late = new Promise((end) => setTimeout(end, longest))
    await Promise.race([Promise.all(this.#asked), late])
  }

  #askHeight(stop: NamedStop): void {
    const { place } = stop
    if (!place) return
    const asked = askHeight(place).then((found) => {
      this.#asked.delete(asked)
      // Meanwhile it may have been dragged on.
      if (stop.place !== place) return
      if (found.kind === 'found') stop.height = found.value
      this.#complaints.tell(found, text.noHeight)
      this.changed()
    })
    this.#asked.add(asked)
  }

  async #askName(stop: NamedStop): Promise<void> {
    const { place } = stop
    if (!place) return
    const found = await askAddress(place)
    if (stop.place !== place) return
    if (found.kind === 'found') stop.name = found.value
    this.#complaints.tell(found, text.noAddress)
    this.changed()
  }
}
