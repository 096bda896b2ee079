import { html, type PropertyValues, type TemplateResult } from 'lit'
import { customElement, state } from 'lit/decorators.js'
import { classMap } from 'lit/directives/class-map.js'
import maximize from 'lucide-static/icons/maximize.svg?raw'
import minimize from 'lucide-static/icons/minimize.svg?raw'
import { BehaviorSubject } from 'rxjs'
import { icon } from '../../../kit/icon.ts'
import { logged } from '../../../kit/log.ts'
import { findAddress, type NamedPlace, openMap, type Place } from '../../../kit/maps/maps.ts'
import { PlaceSearch } from '../../../kit/maps/PlaceSearch.ts'
import type { Pin, StreetMap } from '../../../kit/maps/StreetMap.ts'
import { onPage } from '../../../kit/window.ts'
import { HostElement, input } from '../HostElement.ts'
import { askUser } from '../messages.ts'
import type { QVMarkerComponent } from './QVMarkerComponent.ts'
import './QVMarkerComponent.ts'

type AskPosition = (take: (position: { latitude: number; longitude: number }) => void) => void

const closeUp = 16

/** A map around a position, with the markers that its owner puts inside, a search for places, and the addresses of all of them. */
@customElement('qv-map')
export class QVMapComponent extends HostElement {
  /** "latitude,longitude"; a latitude of 0 stands for a position that nobody knows yet. */
  @input('geoPosition') geoPosition = ''
  @input('largeView', { type: Boolean }) largeView = true

  /** The address of the position. */
  @state() private makerInfoWindow = ''
  @state() private isAddressOpen = true
  @state() private smallScreenDevice = false
  @state() private fillsWindow = false
  @state() private map?: StreetMap
  @state() private isMissing = false
  @state() private hasStreets = true
  /** A tapped one for which no address could be had. */
  @state() private withoutAddress?: QVMarkerComponent
  private position?: Place
  /** Where the device is, and which position was known when that was asked. */
  readonly #found = new BehaviorSubject<(Place & { before: string }) | undefined>(undefined)
  /** The position's text as the owner knows it. */
  private tempGeoPos = ''
  private currentSelectedMarker?: QVMarkerComponent
  private qvMapMarkers: readonly QVMarkerComponent[] = []
  private readonly area = Object.assign(document.createElement('div'), { className: 'mapArea', ariaLabel: 'Map' })
  private readonly search = new PlaceSearch(
    { search: 'Search (Locations)', nothing: 'There is no such place.', failed: 'Places can’t be looked for now.' },
    (place) => this.choosePlace(place),
  )

  constructor() {
    super()
    this.watchCaption()
    this.onResize()
    // By then its user may have chosen a place: here, or in the map that stands where this one was.
    this.follow(this.#found, (found) => {
      if (!found) return
      this.#found.next(undefined) // for the next place he may be elsewhere
      const { before, ...position } = found
      if (this.tempGeoPos === before) this.tellPosition(position)
    })
  }

  /** For the owner, who hears that his window has changed. */
  onResize(): void {
    this.smallScreenDevice = location.pathname.includes('ZynBROWSER') || innerWidth <= 800
  }

  override disconnectedCallback(): void {
    super.disconnectedCallback()
    this.search.close()
  }

  protected override willUpdate(changed: PropertyValues<this>): void {
    if (!changed.has('geoPosition') || this.geoPosition === this.tempGeoPos) return
    this.tempGeoPos = this.geoPosition ?? ''
    const [lat = Number.NaN, lon = Number.NaN] = this.tempGeoPos.split(',').map(Number.parseFloat)
    if (lat && Number.isFinite(lon)) this.moveTo({ lat, lon })
    else this.position = undefined
    if (lat === 0) this.setCurrentPosition()
  }

  protected override firstUpdated(): void {
    void this.initialiseMap()
  }

  protected override updated(): void {
    const markers = [...this.caption.querySelectorAll('qv-marker')] as QVMarkerComponent[]
    if (markers.length !== this.qvMapMarkers.length || markers.some((marker, index) => marker !== this.qvMapMarkers[index])) {
      this.qvMapMarkers = markers
      this.formateMarkers()
      const open = markers.find(({ isInfoWindowOpen }) => isInfoWindowOpen)
      if (open) void this.clickedMarker(open)
    }
    this.map?.showPins(markers.length ? markers.filter(isSomewhere).map((marker) => this.pinOf(marker)) : this.pinOfPosition())
  }

  private async initialiseMap(): Promise<void> {
    const closeWindows = (): void => {
      this.isAddressOpen = false
      this.openWindow()
    }
    const map = await logged('QVMapComponent', 'initialiseMap', () =>
      openMap(this.area, {
        buttons: { closer: 'Zoom in', farther: 'Zoom out' },
        tap: closeWindows,
        hasStreets: (are) => {
          this.hasStreets = are
        },
      }),
    )
    this.isMissing = !map
    // What draws it couldn't be loaded.
    if (!map) return addEventListener('online', () => void this.initialiseMap(), { once: true })
    this.map = map
    if (this.position) map.look(this.position, closeUp)
    else map.lookAtAll(this.qvMapMarkers.filter(isSomewhere).map(placeOf))
  }

  /** Markers at the very same place move apart a little, so that each can be tapped. */
  private formateMarkers(): void {
    const nearby = (): number => 0.999999 + Math.random() * 0.000002
    for (const marker of this.qvMapMarkers) {
      const { lat, lng } = marker
      if (!this.qvMapMarkers.some((other) => other !== marker && other.lat === lat && other.lng === lng)) continue
      marker.lat = lat * nearby()
      marker.lng = lng * nearby()
    }
    if (!this.position) this.map?.lookAtAll(this.qvMapMarkers.filter(isSomewhere).map(placeOf))
  }

  private moveTo(position: Place): void {
    this.map?.look(position, this.position ? undefined : closeUp)
    this.position = position
    this.makerInfoWindow = ''
    this.isAddressOpen = true
    void this.getMakerContentWindow(position)
  }

  private async getMakerContentWindow(position: Place): Promise<void> {
    const address = await findAddress(position)
    if (address && position === this.position) this.makerInfoWindow = address
  }

  /** Goes to where the device is, away from the marker that was tapped last. */
  setCurrentPosition(): void {
    const before = this.tempGeoPos
    this.currentSelectedMarker = undefined
    onPage<AskPosition>('getCurrentLatLongPosition')?.(({ latitude, longitude }) =>
      this.#found.next({ before, lat: latitude, lon: longitude }),
    )
  }

  private tellPosition(position: Place): void {
    this.position = undefined
    this.moveTo(position)
    this.tempGeoPos = `${position.lat},${position.lon}`
    this.emit('onLocationChange', this.tempGeoPos)
  }

  /** Whoever has tapped a marker before may want it there, or only look around. */
  private choosePlace(place: NamedPlace): void {
    const marker = this.currentSelectedMarker
    this.tellPosition(place)
    if (marker?.draggable && this.qvMapMarkers.includes(marker)) void this.multiMarkerDragEnd(marker, place)
  }

  private moveMarker(marker: QVMarkerComponent, { lat, lon }: Place): void {
    Object.assign(marker, { lat, lng: lon, addrAppend: true })
    void this.clickedMarker(marker)
  }

  private async clickedMarker(marker: QVMarkerComponent): Promise<void> {
    this.currentSelectedMarker = marker
    this.withoutAddress = undefined
    if (marker.descr && !marker.addrAppend) return
    const { lat, lng } = marker
    const address = await findAddress(placeOf(marker))
    if (marker.lat !== lat || marker.lng !== lng) return
    if (address) Object.assign(marker, { descr: address, addrAppend: false })
    else this.withoutAddress = marker
  }

  private async multiMarkerDragEnd(marker: QVMarkerComponent, to: Place): Promise<void> {
    const styles = { yes: 'confDialogConfirm', no: 'confDialogCancel' }
    const question = 'Are you sure, you want to change the location?'
    if (await askUser('Confirm Location', question, { yes: 'CONFIRM', no: 'CANCEL', styles })) {
      this.moveMarker(marker, to)
      this.emit('onMarkerChange', marker)
    } else this.requestUpdate() // back to where it was
  }

  /** One at a time: on a phone two would cover each other. */
  private openWindow(of?: QVMarkerComponent): void {
    for (const marker of this.qvMapMarkers) marker.isInfoWindowOpen = marker === of
  }

  private pinOf(marker: QVMarkerComponent): Pin {
    const { label, descr, isInfoWindowOpen, draggable, qvMapInfoWindow1 } = marker
    // A marker that has been moved may still have the address of its earlier place.
    const address = this.withoutAddress === marker ? 'No address is known here.' : descr
    return {
      ...placeOf(marker),
      label,
      name: [label, descr].filter(Boolean).join(', ') || 'Marker',
      window: isInfoWindowOpen ? (qvMapInfoWindow1?.(marker) ?? address) : undefined,
      tap: () => {
        this.openWindow(isInfoWindowOpen ? undefined : marker)
        void this.clickedMarker(marker)
      },
      move: draggable ? (to) => void this.multiMarkerDragEnd(marker, to) : undefined,
    }
  }

  /** A map without markers shows the position itself. */
  private pinOfPosition(): Pin[] {
    const { position, makerInfoWindow: address, isAddressOpen } = this
    const tap = (): void => {
      this.isAddressOpen = !isAddressOpen
    }
    return position ? [{ ...position, name: address || 'The position', window: isAddressOpen ? address : undefined, tap }] : []
  }

  protected override render(): TemplateResult {
    const { largeView, smallScreenDevice, fillsWindow } = this
    return html`<div class=${classMap({ mapFrame: true, low: !largeView, wide: !smallScreenDevice, whole: fillsWindow })} @keydown=${this.onKey}>
      ${this.area}${this.isMissing || !this.hasStreets ? html`<p role="status">${navigator.onLine ? 'The map can’t be shown now.' : 'No network. The map comes later.'}</p>` : null}
      <div class="places">
        ${this.search.element}
        <button type="button" class="button" aria-pressed=${fillsWindow} aria-label="Full screen" @click=${this.fillWindow}>
          ${icon(fillsWindow ? minimize : maximize)}
        </button>
      </div>
      <div hidden>${this.caption}</div>
    </div>`
  }

  private fillWindow(): void {
    this.fillsWindow = !this.fillsWindow
  }

  private onKey({ key, defaultPrevented }: KeyboardEvent): void {
    if (key === 'Escape' && !defaultPrevented) this.fillsWindow = false
  }
}

const placeOf = ({ lat, lng }: QVMarkerComponent): Place => ({ lat, lon: lng })
const isSomewhere = ({ lat, lng }: QVMarkerComponent): boolean => Number.isFinite(lat) && Number.isFinite(lng)
