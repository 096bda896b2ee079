/*
 * Puts a VisitMap into the page's map element once the map is there, adds a note if visits have no
 * position, and then asks where the phone is. The pins don't wait for that answer.
 */
import { ZynAlert } from '../../client/core/frame/popups/ZynAlert.ts'
import { getCurrentLocation } from '../../client/core/requests/position.ts'
import { session } from '../../client/core/session.ts'
import { fillIn } from '../../kit/texts/fillIn.ts'
import { addMap } from '../maps/pageElements.ts'
import { readPosition } from '../maps/positionText.ts'
import { text } from '../texts.ts'
import { VisitMap } from './VisitMap.ts'

/** Shows the visits of `mapData` in the element "map_canvas_<mapId>". */
export function renderMap(mapId: string, mapData: string, mapXslData: string): void {
  // Unset until the map is there, so the closing callback has to allow for that.
  let visits: VisitMap | undefined
  void addMap(
    `map_canvas_${mapId}`,
    () => visits?.close(),
    (map, area) => {
      visits = new VisitMap(map, mapData, mapXslData)
      const { placeless } = visits
      const note = placeless === 1 ? text.onePlaceless : fillIn(text.placeless, placeless)
      if (placeless) area.append(Object.assign(document.createElement('p'), { className: 'placeless', role: 'status', textContent: note }))
      void showHere(visits)
    },
  )
}

async function showHere(visits: VisitMap): Promise<void> {
  // Undefined means that the position was found. Of the other outcomes, 0 alone is told to the
  // user.
  const reason = await getCurrentLocation()
  const place = reason === undefined && readPosition(session.position.currentGeoPos)
  if (place) visits.showHere(place)
  if (reason === 0) await ZynAlert.showAlert(text.noPositionService)
}
