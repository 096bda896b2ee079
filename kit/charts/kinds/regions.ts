import { graphic, registerMap } from 'echarts/core'
import { shared } from '../../shared.ts'
import { formatShortNumber } from '../../texts/shortNumber.ts'
import { type ChartOption, type DrawnPart, fontOf, labelStyle, rangeOf, rimmed, shades } from './drawnPart.ts'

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

/** In percent of their sum; nothing where there is none to share. */
function sharesOf(values: readonly (number | undefined)[]): (number | undefined)[] {
  const sum = values.reduce<number>((all, value) => all + (value ?? 0), 0)
  return values.map((value) => (value === undefined || sum <= 0 ? undefined : (100 * value) / sum))
}

/** Two digits tell shares apart: "27%", "3.4%". */
const writeShare = (share: number): string => `${Number(share.toPrecision(2))}%`

/** A map on which the regions that are worth most have the strongest colour. */
export function regions({ chart, look, width, height, marked }: DrawnPart): ChartOption {
  const { categories, series, settings = {} } = chart
  const text = labelStyle(look)
  const own = series[0]?.values ?? []
  const [values, write] = settings.byPercent ? [sharesOf(own), writeShare] : [own, formatShortNumber]
  const { min, max } = rangeOf({ settings, series: [{ values }] })
  const known = categories.map((name) => names.get(name.trim().toLowerCase()))
  const strange = categories.filter((_, place) => !known[place])
  const note = {
    text: [strange.length ? `Not on the map: ${strange.join(', ')}` : '', 'Map: svg-maps, CC BY 4.0'].filter(Boolean).join('\n'),
    fill: look.soft,
    font: fontOf(look),
    lineHeight: look.size * 1.4,
    align: 'right' as const,
    width,
    overflow: 'break' as const,
  }
  const room = height - new graphic.Text({ style: note }).getBoundingRect().height
  const size = Math.min(room, width)
  return {
    visualMap: {
      type: 'continuous',
      // With one value for all, regions without any would have its colour.
      min: min < max ? min : min - 1,
      max,
      text: [write(max), write(min)],
      textStyle: text,
      inRange: { color: shades(look) },
      orient: 'horizontal',
      right: 0,
      top: 0,
      itemWidth: 10,
      itemHeight: Math.min(70, width / 4),
    },
    graphic: { type: 'text', x: width, y: room, style: note },
    series: [
      {
        type: 'map',
        map: 'india',
        // Left of the legend, if there is room.
        layoutCenter: [Math.max(size / 2, Math.min(width / 2, width - 160 - size / 2)), room / 2],
        layoutSize: size,
        selectedMode: false,
        itemStyle: { areaColor: look.surface, borderColor: look.soft, borderWidth: 0.5 },
        emphasis: { label: { show: true }, itemStyle: { areaColor: undefined, borderWidth: 1.5 } },
        label: {
          ...rimmed(look),
          show: true,
          formatter: ({ value }) => (Number.isFinite(value) ? write(value as number) : ''),
        },
        // A region on the coast that is narrower than its label has it in the sea.
        labelLayout: ({ dataIndex = -1 }) => ({ hideOverlap: true, dx: known[dataIndex] === 'Kerala' ? -look.size * 1.5 : 0 }),
        data: categories.map((name, place) => ({
          name: known[place] ?? name,
          value: values[place] ?? '-',
          itemStyle: marked?.category === place ? { borderColor: look.ink, borderWidth: 2 } : {},
        })),
      },
    ],
  }
}
