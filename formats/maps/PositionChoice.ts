/*
 * Lets the user choose one position, by searching for a name or by moving the pin. Both ways end
 * in `#moveTo`, which keeps the place, writes the value, draws the pin again and reports the
 * change. The map may come later than the first choice: until `show` is called the place is only
 * remembered. `finish` decides whether the user can leave.
 */
import { ZynAlert } from '../../client/core/frame/popups/ZynAlert.ts'
import { askAddress, type Place } from '../../kit/maps/maps.ts'
import { PlaceSearch } from '../../kit/maps/PlaceSearch.ts'
import type { StreetMap } from '../../kit/maps/StreetMap.ts'
import { searchWords, text } from '../texts.ts'
import { Complaints } from './Complaints.ts'
import type { ChoosingManner, MapChoice } from './MapChoice.ts'
import { closeUp, defaultPlace, readPosition, writePosition } from './positionText.ts'

/** A marker that the user drags, or sends to a place by its name. */
export class PositionChoice implements MapChoice {
  value?: string
  readonly element = Object.assign(document.createElement('div'), { className: 'places' })
  readonly #search: PlaceSearch
  readonly #complaints: Complaints
  /** The field had a place before. */
  readonly #isGiven: boolean
  /**
   * `#showAddress` compares it by identity, so a move has to put another object here and not alter
   * this one.
   */
  #place: Place
  #map?: StreetMap

  /** `given`: a box for names that the page has already. */
  constructor(
    value: string,
    private readonly manner: Omit<ChoosingManner, 'mapId'>,
    given?: HTMLInputElement,
  ) {
    this.#complaints = new Complaints(manner.until)
    this.#search = new PlaceSearch(searchWords, (place) => this.#choose(place), manner.until, given)
    Object.assign(this.#search.input, { id: 'pac-input', className: 'controls' })
    this.element.append(this.#search.element)
    const place = readPosition(value)
    // Any text that isn't blank counts, whether or not a place could be read from it.
    this.#isGiven = value.trim() !== ''
    this.#place = place ?? defaultPlace
    // The place at which an empty field begins is nobody's.
    if (place) void this.#showAddress()
  }

  show(map: StreetMap): void {
    this.#map = map
    map.look(this.#place, closeUp)
    this.#showPin()
  }

  finish = async (): Promise<boolean> => {
    if (this.#search.ask()) return false
    // A field that had a value may be left as it is, and `value` then stays undefined; an empty
    // one needs a choice first.
    const isChosen = this.value !== undefined || this.#isGiven
    if (!isChosen) await ZynAlert.showAlert(text.notChosen)
    return isChosen
  }

  /**
   * Takes the coordinates alone, in a new object. No address is asked for, as the user came here
   * by a name.
   */
  #choose({ lat, lon }: Place): void {
    this.#moveTo({ lat, lon })
    this.#map?.look(this.#place, closeUp)
  }

  /**
   * `#showPin` reads `#place`, and whoever hears of the change may read `value`, so both are set
   * first.
   */
  #moveTo(place: Place): void {
    this.#place = place
    this.value = writePosition(place)
    this.#showPin()
    this.manner.changed()
  }

  #showPin(): void {
    // The text in the box belongs to the former place, so it is emptied before the new address is
    // asked for. `begin` lets a missing address be told again for this place.
    const move = (to: Place): void => {
      this.#search.close()
      this.#search.show('')
      this.#complaints.begin()
      this.#moveTo(to)
      void this.#showAddress()
    }
    this.#map?.showPins([{ ...this.#place, name: text.marker, move }])
  }

  async #showAddress(): Promise<void> {
    const place = this.#place
    const found = await askAddress(place)
    // The pin may have moved during the request. After two quick moves the answer for the first is
    // dropped, and only the second fills the box.
    if (place !== this.#place) return
    if (found.kind === 'found') this.#search.show(found.value)
    // A service that fails takes nothing from the place.
    if (found.kind === 'nothing') this.#complaints.tell(found, text.noAddress)
  }
}
