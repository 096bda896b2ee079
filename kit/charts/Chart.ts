/** How values are shown: "heat" colours the cells of a table by them, "regions" the parts of a map. */
export type ChartKind = 'column' | 'bar' | 'line' | 'pie' | 'bubble' | 'heat' | 'regions'

/** What a chart shows, whatever draws it. */
export interface Chart {
  kind: ChartKind
  /** Read aloud with the values; what stands above the chart is drawn by its card. */
  title: string
  /** A name for each value of a series: below a column, beside a slice or bubble, a region's name or id. */
  categories: readonly string[]
  /**
   * A pie and a map show the first one. A bubble has a value of each of three: where it lies from left to right, how high, and its size.
   * In a heat map each is a line.
   */
  series: readonly Series[]
  settings?: ChartSettings
}

export interface Series {
  name: string
  /** One for each category; nothing where it is missing or no number. */
  values: readonly (number | undefined)[]
  /** Where it is drawn in another way than its chart: a line over columns. */
  kind?: 'column' | 'line'
  /** "second" is the axis on the right, for values of another size. */
  axis?: 'first' | 'second'
  /** Where each value leads, as its server wrote it: read by who draws the chart, never run. */
  links?: readonly (string | undefined)[]
}

export interface ChartSettings {
  stacked?: boolean
  /** Left out: shown where there is more than one thing to tell apart. */
  legend?: boolean
  /** The values beside what is drawn of them. */
  labels?: boolean
  /** A tapped point says its whole name and its value, also where a tap is heard. */
  tip?: boolean
  /** Of the categories; of the values, and of those on the second axis. */
  categoryTitle?: string
  valueTitle?: string
  secondTitle?: string
  /** Of the values; without them, what the values need. */
  min?: number
  max?: number
  /** Of a ring: its hole in percent of the radius, and the lines of text in it, the first one large. */
  hole?: number
  centre?: readonly string[]
  /** How many categories are in sight at first; the user pushes the others in. As it comes, as many as fit. */
  shown?: number
  /** Of a map: each region's share of the sum in place of its value. */
  byPercent?: boolean
}

/** One value of a chart, by its places in `categories` and `series`. */
export interface Mark {
  category: number
  series: number
}

/** What its user sees of a chart. */
export interface ChartView {
  /** The categories in sight, both included; without the last one, as many as fit. */
  from: number
  to?: number
  marked?: Mark
}

/** What the user has tapped. */
export interface ChartPoint extends Mark {
  name: string
  value: number | undefined
  /** In pixels from the left edge of the chart. */
  left: number
}
