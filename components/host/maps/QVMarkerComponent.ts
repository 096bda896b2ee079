import { customElement } from 'lit/decorators.js'
import { ContentElement } from '../ContentElement.ts'
import { input } from '../HostElement.ts'

/** A place on the map in which it stands. The map puts a pin there. */
@customElement('qv-marker')
export class QVMarkerComponent extends ContentElement {
  @input('lat', { type: Number }) lat = 0
  @input('lng', { type: Number }) lng = 0
  /** What stands on the pin. */
  @input() label = ''
  @input('draggable', { type: Boolean }) override draggable = false
  /** The address; the map looks it up when the pin is tapped and this is still empty. */
  @input() descr = ''
  /** Its owner's data: they come back with the marker. */
  @input('extraJSON') extraJSON?: unknown
  @input('isInfoWindowOpen', { type: Boolean }) isInfoWindowOpen = false
  /** What stands in its window in place of the address. */
  @input('qvMapInfoWindow1') qvMapInfoWindow1?: (marker: QVMarkerComponent) => unknown

  /** The address belongs to an earlier place. */
  addrAppend = false
}
