/*
 * Offers the functions with which scripts of a page draw maps into its elements. An id that ends
 * in popupmap gets a map to choose on, a PositionChoice or a PageRoute, and other ids get a mere
 * picture. Pictures are remembered by kind, so that the refresh functions reach them all.
 */
import type { Place } from '../../kit/maps/maps.ts'
import { MapPicture } from './MapPicture.ts'
import { PageRoute } from './PageRoute.ts'
import { PositionChoice } from './PositionChoice.ts'
import { addMap, always, elementOnPage, findBox, tellPage } from './pageElements.ts'
import { readPosition, writePosition } from './positionText.ts'
import { readRoute } from './routeText.ts'
import { wayZoom } from './showRoute.ts'

const pictures = { positions: new Set<MapPicture>(), routes: new Set<MapPicture>() }

async function addPicture(kind: keyof typeof pictures, mapId: string, show: Parameters<MapPicture['show']>[0]): Promise<void> {
  const element = await elementOnPage(mapId)
  if (!element) return
  const picture = new MapPicture(always)
  pictures[kind].add(picture)
  element.replaceChildren(picture.element)
  picture.show(show)
}

/** A position as scripts know it: its text is "(51.477928, -0.001545)". */
const toPosition = (place: Place) => ({ lat: () => place.lat, lng: () => place.lon, toString: () => writePosition(place) })

/**
 * Looks at what follows the last dot: "a.popupmap" gives "popupmap". Without a dot the index is
 * -1, and the whole id is compared.
 */
const isPopup = (mapId: string): boolean => mapId.slice(mapId.lastIndexOf('.') + 1) === 'popupmap'

function initialize(mapId: string, latLang: string): void {
  const place = readPosition(latLang)
  if (!isPopup(mapId)) {
    if (place) void addPicture('positions', mapId, place)
    return
  }
  let choice: PositionChoice | undefined
  void addMap(
    mapId,
    () => {},
    (map) => {
      const told = (): void => tellPage(toPosition(readPosition(choice?.value ?? '')!))
      choice = new PositionChoice(latLang, { changed: told, until: always }, findBox('pac-input'))
      choice.show(map)
    },
  )
}

/**
 * The route on which the functions without an id act. Each initMap replaces it, and one for a mere
 * picture leaves none, so that those functions then do nothing.
 */
let live: PageRoute | undefined

function initMap(id: string, latlang: string): void {
  live = isPopup(id) ? new PageRoute(id, latlang) : undefined
  if (!live) void addPicture('routes', id, readRoute(latlang))
}

function refresh(kind: keyof typeof pictures, zoom?: number): void {
  // Pictures whose element has left the page are forgotten here; a Set may lose entries during its
  // own loop.
  for (const picture of pictures[kind])
    if (picture.element.isConnected) picture.refresh(zoom)
    else pictures[kind].delete(picture)
}

export const mapFunctions = {
  initialize,
  initMap,
  refreshMap: () => refresh('positions'),
  refreshBipolarMap: () => refresh('routes', wayZoom),
  getPlaceValue: () => live?.takeName() ?? '',
  // Strict comparisons, so left out arguments give false: only a drag of true or an addLoc of
  // false passes true on.
  setLatLong: (drag?: boolean, addLoc?: boolean) => live?.add(drag === true || addLoc === false),
  removePoint: (position: number) => live?.remove(position),
}
