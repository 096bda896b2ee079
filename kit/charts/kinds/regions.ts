import { registerMap } from 'echarts/core'
import { shared } from '../../shared.ts'
import { formatShortNumber } from '../../texts/shortNumber.ts'
import { type ChartOption, type DrawnPart, labelStyle, rangeOf, rimmed, shades } from './drawnPart.ts'

/** The shapes of a map, as their package has them. */
interface Shapes {
  viewBox: string
  locations: { id: string; name: string; path: string }[]
}

/** The names on the map, by name and by id. */
const names = new Map<string, string>()

/** Loaded with the first map: the outlines are large, and few users look at one. */
export const loadIndia = shared(async () => {
  if (names.size) return
  const { viewBox, locations }: Shapes = (await import('@svg-maps/india')).default
  const paths = locations.map(({ name, path }) => `<path name="${name}" d="${path}"/>`)
  registerMap('india', { svg: `<svg xmlns="http://www.w3.org/2000/svg" viewBox="${viewBox}">${paths.join('')}</svg>` })
  for (const { id, name } of locations) for (const known of [id, name]) names.set(known.toLowerCase(), name)
})

/** The height of the map; below it stands its source. */
const mapSize = 310

/** A map on which the regions that are worth most have the strongest colour. */
export function regions({ chart, look, width, marked }: DrawnPart): ChartOption {
  const { categories, series } = chart
  const text = labelStyle(look)
  const values = series[0]?.values ?? []
  const { min, max } = rangeOf({ ...chart, series: series.slice(0, 1) })
  const strange = categories.filter((name) => !names.has(name.trim().toLowerCase()))
  const note = [strange.length ? `Not on the map: ${strange.join(', ')}` : '', 'Map: svg-maps, CC BY 4.0'].filter(Boolean).join('\n')
  return {
    visualMap: {
      type: 'continuous',
      // With one value for all, regions without any would have its colour.
      min: min < max ? min : min - 1,
      max,
      text: [formatShortNumber(max), formatShortNumber(min)],
      textStyle: text,
      inRange: { color: shades(look) },
      orient: 'horizontal',
      right: 0,
      top: 0,
      itemWidth: 10,
      itemHeight: 70,
    },
    graphic: {
      type: 'text',
      right: 0,
      bottom: 0,
      style: {
        text: note,
        fill: look.soft,
        font: `500 ${look.size}px ${look.family}`,
        lineHeight: look.size * 1.4,
        align: 'right',
        width,
        overflow: 'break',
      },
    },
    series: [
      {
        type: 'map',
        map: 'india',
        layoutCenter: ['50%', mapSize / 2],
        layoutSize: Math.min(mapSize, width),
        selectedMode: false,
        itemStyle: { areaColor: look.surface, borderColor: look.soft, borderWidth: 0.5 },
        emphasis: { label: { show: true }, itemStyle: { areaColor: undefined, borderWidth: 1.5 } },
        label: {
          ...rimmed(look),
          show: true,
          formatter: ({ value }) => (Number.isFinite(value) ? formatShortNumber(value as number) : ''),
        },
        labelLayout: { moveOverlap: 'shiftY' },
        data: categories.map((name, place) => ({
          name: names.get(name.trim().toLowerCase()) ?? name,
          value: values[place] ?? '-',
          itemStyle: marked?.category === place ? { borderColor: look.ink, borderWidth: 2 } : {},
        })),
      },
    ],
  }
}
