import { logged } from '../../kit/log.ts'
import { openMap } from '../../kit/maps/maps.ts'
import type { MapManner, StreetMap } from '../../kit/maps/StreetMap.ts'
import { text } from '../texts.ts'

export const zoomButtons = { closer: text.closer, farther: text.farther }

/** Makes a map of an area as soon as what draws it is there; while that or the streets are missing, a line on it says so. */
export function placeMap(
  area: HTMLElement,
  manner: Omit<MapManner, 'hasStreets'>,
  until: AbortSignal,
  use: (map: StreetMap) => void,
): void {
  const note = Object.assign(document.createElement('p'), { role: 'status' })
  area.append(note)
  const tell = (isThere: boolean): void => {
    note.textContent = isThere ? '' : navigator.onLine ? text.noMap : text.noStreets
  }
  const open = async (): Promise<void> => {
    const map = await logged('StreetMap', 'openMap', () => openMap(area, { ...manner, hasStreets: tell }))
    if (until.aborted) return
    if (map) return use(map)
    tell(false)
    addEventListener('online', () => void open(), { once: true, signal: until })
  }
  void open()
}
