import { Hono } from 'hono'
import { company } from '../readCompany.ts'
import { drawMap } from './drawMap.ts'

const [side, oneDay] = [256, 86_400]

/** The company's map in squares, as map services cut it. */
export const tiles = new Hono()

tiles.get('/vetra/maps/tiles/:zoom/:x/:y', (request) => {
  const [zoom, x, y] = (['zoom', 'x', 'y'] as const).map((name) => parseInt(request.req.param(name), 10))
  if (!(zoom! >= 0 && zoom! <= 19 && x! >= 0 && y! >= 0)) return request.notFound()
  const tile = drawMap({ zoom: zoom!, left: x! * side, top: y! * side, width: side, height: side }, company.towns)
  return request.body(tile, 200, { 'Content-Type': 'image/svg+xml', 'Cache-Control': `max-age=${oneDay}` })
})
