/** The theme, as a drawing on canvas needs it: with colours and sizes for the names of the roles. */
export interface ChartLook {
  series: readonly string[]
  text: string
  soft: string
  line: string
  surface: string
  ink: string
  family: string
  size: number
}

/** Of a label, in pixels: users choose larger letters. */
export const letterSize = (): number => Number.parseFloat(getComputedStyle(document.documentElement).fontSize) * 0.8125

export function lookOf(place: Element): ChartLook {
  const style = getComputedStyle(place)
  // Pages of the server may have no theme.
  const role = (name: string): string => style.getPropertyValue(`--${name}`).trim() || style.color
  return {
    series: [1, 2, 3, 4, 5].map((number) => role(`chart-${number}`)),
    text: role('text'),
    soft: role('text-soft'),
    line: role('line'),
    surface: role('surface'),
    ink: role('ink'),
    family: role('family'),
    size: letterSize(),
  }
}
