import type { StreetMap } from '../../kit/maps/StreetMap.ts'
import { onPage } from '../../kit/window.ts'
import { placeMap, zoomButtons } from './placeMap.ts'

/** Maps of the page end with their elements. */
export const always = new AbortController().signal

/** What the page hears of a place. */
export const tellPage = (place: unknown): void => void onPage<(place: unknown) => void>('setLatlong')?.(place)

const longestWait = 2000

/** Pages ask for a map before they have placed its element. */
export function elementOnPage(id: string): Promise<HTMLElement | undefined> {
  return new Promise((resolve) => {
    const end = (found?: HTMLElement): void => {
      watch.disconnect()
      clearTimeout(timer)
      resolve(found)
    }
    const look = (): void => {
      const found = document.getElementById(id)
      if (found) end(found)
    }
    const watch = new MutationObserver(look)
    const timer = setTimeout(end, longestWait)
    watch.observe(document.body, { childList: true, subtree: true })
    look()
  })
}

export const findBox = (id: string): HTMLInputElement | undefined => (document.getElementById(id) as HTMLInputElement | null) ?? undefined

/** A map in an element of the page, in the place of one that is there. */
export async function addMap(mapId: string, tap: () => void, use: (map: StreetMap, area: HTMLElement) => void): Promise<void> {
  const element = await elementOnPage(mapId)
  if (!element) return
  const area = Object.assign(document.createElement('div'), { className: 'mapArea' })
  element.replaceChildren(area)
  placeMap(area, { buttons: zoomButtons, tap }, always, (map) => use(map, area))
}
