/*
 * Puts a marker on the map for each place that has a position, and turns what happens there into
 * changes of the records. Dragging a marker and finding a location both end in MyPlaces.change, so
 * they remain unsaved until someone saves. The window of a marker shows the form if the caller
 * supplies one, else a summary with buttons.
 */
import { html, nothing, type TemplateResult } from 'lit'
import { repeat } from 'lit/directives/repeat.js'
import type { PlaceRecord } from '../../../wire/fieldForce/places.ts'
import type { QVMarkerComponent } from '../../host/maps/QVMarkerComponent.ts'
import type { MyPlaces } from './MyPlaces.ts'
import { hasPosition } from './PlaceList.ts'
import '../../host/maps/QVMapComponent.ts'

interface Manner {
  /** Draws the form of the place that stands open, where there is room for it above its marker. */
  form?: (place: PlaceRecord) => unknown
  /**
   * Called by the EDIT button; the caller decides where the form appears.
   */
  edit(place: PlaceRecord): void
}

/** All places on one map, each with its marker. */
export function drawPlacesMap(my: MyPlaces, { form, edit }: Manner): TemplateResult {
  const { list, selectedPte } = my
  // This also guarantees the "lat,lng" text that is split for the markers below.
  const places = list.ptes.filter(hasPosition)
  // A marker dropped at 45.764 and 4.836 gives "45.764,4.836", the form in which the position is
  // read again.
  const move = ({ detail: { extraJSON, lat, lng } }: CustomEvent<QVMarkerComponent>): void =>
    my.change(extraJSON as PlaceRecord, { geoPos: `${lat},${lng}` })
  // A new place begins where the phone is, or where its user has looked.
  const locate = ({ detail: geoPos }: CustomEvent<string>): void => {
    // Once the place has a position, further locations are ignored, so looking around doesn't move
    // it.
    const { unsaved } = list
    if (unsaved && !hasPosition(unsaved)) my.change(unsaved, { geoPos })
  }
  // One rule for dragging and for EDIT, so neither allows what the other forbids.
  const mayChange = (place: PlaceRecord): boolean => list.mayEdit(place) && place.recStat === 'Y'
  const drawWindow = (place: PlaceRecord, address: string): unknown => {
    if (form && place === selectedPte) return form(place)
    const save = html`<button type="button" class="button" @click=${() => my.savePteData(place)}>SAVE</button>`
    return html`<strong>${place.descr || 'New place'}</strong><p>${address}</p>
      ${mayChange(place) ? html`<button type="button" class="button" @click=${() => edit(place)}>EDIT</button>` : nothing}
      ${place.pteId && list.isChanged(place) ? save : nothing}`
  }
  // The map centres on the last place with a position, or on "0,0" if there is none.
  return html`<qv-map geoPosition=${places.at(-1)?.geoPos ?? '0,0'} @onMarkerChange=${move} @onLocationChange=${locate}>
    ${repeat(
      places,
      (place) => place,
      (place) => {
        const [lat, lng] = place.geoPos.split(',')
        return html`<qv-marker
          lat=${lat!}
          lng=${lng!}
          label=${place.entityType}
          ?draggable=${mayChange(place)}
          ?isInfoWindowOpen=${!place.pteId}
          .extraJSON=${place}
          .qvMapInfoWindow1=${({ descr }: QVMarkerComponent) => drawWindow(place, descr)}
        ></qv-marker>`
      },
    )}
  </qv-map>`
}
