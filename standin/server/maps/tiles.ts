import type { Asked } from '../answers.ts'
import { company } from '../readCompany.ts'
import { drawMap } from './drawMap.ts'

const [side, oneDay] = [256, 86_400]

/** The company's map in squares, as map services cut it: zoom, column and row. */
export const tiles = {
  'maps/tiles/': ({ values: { file = '' } }: Asked): Response => {
    const [zoom = -1, x = -1, y = -1] = file.split('/').map((number) => Number.parseInt(number, 10))
    if (!(zoom >= 0 && zoom <= 19 && x >= 0 && y >= 0)) return new Response('', { status: 404 })
    const tile = drawMap({ zoom, left: x * side, top: y * side, width: side, height: side }, company.towns)
    return new Response(tile, { headers: { 'Content-Type': 'image/svg+xml', 'Cache-Control': `max-age=${oneDay}` } })
  },
}
