import { errorText } from '../../kit/log.ts'
import { fillIn } from '../../kit/texts/fillIn.ts'
import { text } from '../texts.ts'
import type { Point } from './WHGrid.ts'
import { type LocationNode, WHMap } from './WHMap.ts'
import { wordsOf } from './wordsOf.ts'

/** Of a place on the drawing, before it is enlarged. */
const side = 30

/** What the server tells of a stop; its place, where it tells nothing. */
const nameOf = (node: unknown, name: string): string => {
  const { LOC_ID, TOOLTIP_DATA } = (node ?? {}) as Record<string, unknown>
  return wordsOf(String(TOOLTIP_DATA ?? '')) || String(LOC_ID ?? name)
}

interface DrawnStop {
  place: Point
  node: LocationNode
}

/** Nothing for one that can't be shown: its place or its way lies outside of this warehouse. Who stands there already has no way to it. */
function readStop(node: unknown, rows: number, columns: number): DrawnStop | undefined {
  const { LOC_ID, FLOW_PATH, TOOLTIP_DATA } = (node ?? {}) as Record<string, unknown>
  const isThere = ([column = -1, row = -1]: number[]): boolean =>
    Number.isInteger(column) && Number.isInteger(row) && Math.min(column, row) >= 0 && column < columns && row < rows
  const place = String(LOC_ID ?? '')
    .split(',')
    .map((number) => (number.trim() ? Number(number) : Number.NaN))
  const way = Array.isArray(FLOW_PATH) ? FLOW_PATH.map((point) => (Array.isArray(point) ? point.map(Number) : [])) : []
  if (![place, ...way].every(isThere)) return undefined
  const leads = way.length > 1 ? { FLOW_PATH: way as unknown as Point[] } : {}
  return { place: place as unknown as Point, node: { LOC_ID: String(LOC_ID), ...leads, TOOLTIP_DATA: String(TOOLTIP_DATA ?? '') } }
}

function draw(element: HTMLElement, value: string): boolean {
  const { ROWS, COLS, LOCATION_INFO } = JSON.parse(value) as Record<string, unknown>
  const [rows, columns] = [Number(ROWS), Number(COLS)]
  if (!(rows >= 1 && columns >= 1)) return false
  const map = new WHMap(element, side, side, rows, columns)
  map.init()
  const missing: string[] = []
  for (const [name, node] of Object.entries(LOCATION_INFO ?? {})) {
    const stop = readStop(node, rows, columns)
    if (!stop) missing.push(nameOf(node, name))
    else {
      if (!stop.node.FLOW_PATH) map.selectCell(...stop.place)
      map.drawWHMapNode(stop.node)
    }
  }
  map.canvas.ariaLabel = fillIn(text.wayThrough, map.totalPath)
  // The picker has to hear of them.
  if (missing.length) element.append(Object.assign(document.createElement('p'), { textContent: text.notOnMap + missing.join('; ') }))
  return true
}

/** Draws the way through a warehouse. False for a text that describes none. */
export function loadWHMap(element: HTMLElement, value: string): boolean {
  try {
    return value.trim() !== '' && draw(element, value)
  } catch (error) {
    console.error(`Exception in loadWHMap() [${errorText(error)}]`)
    return false
  }
}
