import type { EChartsOption } from 'echarts'
import { color, format } from 'echarts/core'
import type { Chart, ChartSettings, ChartView, Series } from '../Chart.ts'
import type { ChartLook } from '../look.ts'

export type ChartOption = EChartsOption

/** What a drawing goes by. */
export interface DrawnPart extends ChartView {
  chart: Chart
  look: ChartLook
  /** A tap leads to what lies behind a point. */
  leads: boolean
  /** Of the place, in pixels. */
  width: number
  height: number
}

/** The library takes those with the same name for one: each further one gets a sign that nobody sees. */
export function toldApart(names: readonly string[]): string[] {
  const counts = new Map<string, number>()
  return names.map((name) => {
    const count = counts.get(name) ?? 0
    counts.set(name, count + 1)
    return name + '\u200b'.repeat(count)
  })
}

/** What a finger brings up beside a point: its whole name and value. */
export const tipStyle = (look: ChartLook) => ({
  renderMode: 'richText' as const,
  confine: true,
  textStyle: { ...labelStyle(look), color: look.text },
})

const blend = (one: string, other: string, share: number): string => color.lerp(share, [one, other]) ?? one

/** By position; after the last one they come again, paler. */
export function colourOf({ series, surface }: ChartLook, place: number): string {
  const round = Math.floor(place / series.length)
  return blend(series[place % series.length]!, surface, Math.min(round * 0.35, 0.7))
}

/** Of labels, where the library wants it as one text. */
export const fontOf = ({ family, size }: ChartLook): string => `500 ${size}px ${family}`

/** A name in two lines at most, parted where a word ends: days, and names that begin alike, can then be told apart. */
export function inTwoLines(name: string, width: number, look: ChartLook): string {
  const font = fontOf(look)
  const fits = (text: string): boolean => format.getTextRect(text, font).width <= width
  const cut = (text: string): string => format.truncateText(text, width, font, '…', {})
  if (fits(name)) return name
  const ends = [...name.matchAll(/[\s/-]+/g)].map(({ index, 0: { length } }) => index + length)
  const end = ends.findLast((at) => fits(name.slice(0, at).trimEnd())) ?? ends[0]
  return end ? `${cut(name.slice(0, end).trimEnd())}\n${cut(name.slice(end))}` : cut(name)
}

export const labelStyle = ({ family, size, soft }: ChartLook) => ({ fontFamily: family, fontSize: size, fontWeight: 500, color: soft })

/** Readable on whatever it lies. */
export const rimmed = (look: ChartLook) => ({
  ...labelStyle(look),
  color: look.text,
  textBorderColor: look.surface,
  textBorderWidth: 3,
})

/** Into how many parts an axis of this length, in pixels, is divided: the labels between them need room. */
export const partsOf = (length: number): number => Math.min(4, Math.max(1, Math.round(length / 32)))

/** The paler the less: dark numbers stay readable on all of them. */
export const shades = ({ series, surface }: ChartLook): string[] => [0.12, 0.85].map((share) => blend(surface, series[0]!, share))

/** The least and the greatest value, for colours between. */
export function rangeOf({ series, settings = {} }: { series: readonly Pick<Series, 'values'>[]; settings?: ChartSettings }): {
  min: number
  max: number
} {
  const values = series.flatMap((one) => one.values.filter((value) => value !== undefined))
  return { min: Math.min(settings.min ?? Infinity, ...values), max: Math.max(settings.max ?? -Infinity, ...values) }
}
