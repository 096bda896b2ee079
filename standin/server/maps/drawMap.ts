import { readFileSync } from 'node:fs'
import { drawCountry } from './drawCountry.ts'
import { drawTown, townReach } from './drawTown.ts'
import { project, type Town } from './town.ts'
import { tone, type View } from './view.ts'

/**
 * The outlines of all land, finer in Europe: hundredths of a degree of longitude and latitude, each point counted from the one before.
 * From Natural Earth, which is free for all.
 */
const rings: number[][] = JSON.parse(readFileSync(new URL('land.json', import.meta.url), 'utf8'))
const land = rings.map((steps) => {
  let [lon, lat] = [0, 0]
  return Array.from({ length: steps.length / 2 }, (_, n) => {
    lon += steps[2 * n]!
    lat += steps[2 * n + 1]!
    return { lon: lon / 100, lat: lat / 100 }
  })
})

const family = '-apple-system, Roboto, "Segoe UI", Arial, sans-serif'
const words = `fill: ${tone.words}; stroke: ${tone.street}; stroke-width: 3px; paint-order: stroke; text-anchor: middle; font: 500 13px ${family}`

/** A quiet map of invented streets: the same each time, for any window and any zoom, so a tile is only a small window. */
export function drawMap(view: View, towns: readonly Town[]): string {
  const { zoom, left, top, width, height } = view
  const isFar = zoom < 12
  const reach = townReach(zoom)
  const near = towns.filter((town) => {
    const [x, y] = project(town, zoom)
    return x > left - reach && y > top - reach && x < left + width + reach && y < top + height + reach
  })
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">
<style>.words { ${words} }</style>
<path fill="${isFar ? tone.water : tone.land}" d="M0 0H${width}V${height}H0Z"/>
${isFar ? drawCountry(view, towns, land) : near.map((town) => drawTown(town, view)).join('')}
</svg>
`
}
