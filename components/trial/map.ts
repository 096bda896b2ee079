/*
 * Draws two maps for the trial page: one with two markers that each get their own info window, and
 * one at 0,0 without markers and with largeView off.
 */
import { html } from 'lit'
import type { QVMarkerComponent } from '../host/maps/QVMarkerComponent.ts'
import '../host/maps/QVMapComponent.ts'

/** With its name, which the map doesn't know. */
const window =
  (name: string) =>
  ({ descr }: QVMarkerComponent): unknown =>
    html`<strong>${name}</strong><p>${descr}</p>`

/**
 * Calling window with a name gives back a function, which reads descr only when it is called.
 */
export const map = (): unknown => html`<div class="trialMap">
    <qv-map geoPosition="48.1375,11.5745">
      <qv-marker lat="48.1375" lng="11.5745" label="1" draggable isInfoWindowOpen .qvMapInfoWindow1=${window('Back door')}></qv-marker>
      <qv-marker lat="48.1384" lng="11.5727" label="2" .qvMapInfoWindow1=${window('Café Grünwald')}></qv-marker>
    </qv-map>
  </div>
  <div class="trialMap"><qv-map geoPosition="0,0" .largeView=${false}></qv-map></div>`
