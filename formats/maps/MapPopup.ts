/*
 * Opens a dialog in which a function of the page draws a map, and resolves to the text of the
 * picked place. A route gets a `LocationList` above the map, a position a search box. The dialog
 * is filled and opened first and the map drawn last, because the page is told only the id of the
 * element to draw in.
 */
import { html, render } from 'lit'
import type { Descriptor } from '../../client/fields/Descriptor.ts'
import { text } from '../../client/fields/texts.ts'
import { openPopup } from '../../kit/popup.ts'
import { onPage } from '../../kit/window.ts'
import { LocationList } from './LocationList.ts'
import { takePickedPlace } from './pickedPlace.ts'

/** Scripts of the page draw maps, each kind by a function of its own. */
type DrawMap = (elementId: string, value: string) => void

/**
 * Brackets and case don't matter: "bipolarMap" and "[BIPOLARMAP]" are both routes.
 */
export const isRoute = ({ format }: Pick<Descriptor, 'format'>): boolean => /^\[?bipolarMap\]?$/i.test(format)
export const mapOnPage = (field: Pick<Descriptor, 'format'>): DrawMap | undefined =>
  onPage<DrawMap>(isRoute(field) ? 'initMap' : 'initialize')

/**
 * Where the map begins for a position that is still empty; an empty route is passed on as empty
 * text.
 */
const london = '(51.477928, -0.001545)'

/** Lets the user pick a position on a map, or the places of a route. Nothing when he has left it as it was. */
export function openMapPopup(field: Descriptor, value: string, until: AbortSignal): Promise<string | undefined> {
  const { id, label } = field
  const mapId = `${id}.popupmap`
  const popup = Object.assign(document.createElement('div'), {
    className: 'dialog-page mapPopup popupResize',
    role: 'dialog',
    ariaLabel: label,
  })
  const route = isRoute(field) ? new LocationList(mapId, value) : undefined
  return new Promise((resolve) => {
    // `close` gets its value only further down, so this must not run before `openPopup` has
    // returned.
    const end = (place?: string): void => {
      close()
      resolve(place)
    }
    render(
      html`<div class="contentHeaderPopup three-columns">
          <button type="button" class="cancelButton icon-cancel button" autofocus @click=${() => end()}>${text.Cancel}</button>
          <strong class="popupTitle titleLabel">${label.charAt(0).toUpperCase() + label.slice(1)}</strong>
          <button type="button" class="doneButton icon-tick tickButton button" @click=${() => end(takePickedPlace() || undefined)}>${text.Done}</button>
        </div>
        ${route?.element ?? html`<input id="pac-input" class="controls" type="text" placeholder="Search Google Maps" aria-label=${text.searchPlace}>`}
        <div id=${mapId} class="mapArea"></div>`,
      popup,
    )
    const close = openPopup(popup, { glass: 'popupindex', dismiss: end, until })
    // Whoever waits gets an answer even when the signal aborts. After `end` this changes nothing,
    // for a promise settles once.
    until.addEventListener('abort', () => resolve(undefined))
    // The result is dropped on purpose, before the map is drawn: only what Done takes later
    // counts, and an empty answer there becomes undefined.
    takePickedPlace()
    mapOnPage(field)?.(mapId, value || (route ? '' : london))
  })
}
