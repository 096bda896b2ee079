import type { FeedRow } from './Feed.ts'

/** The rows that the user has chosen, in the order of his taps, each once. */
export interface Selection {
  /** Taps add rows and take them away; else each tap chooses one row. */
  readonly several: boolean
  readonly rows: readonly FeedRow[]
}

export const nothingSelected: Selection = { several: false, rows: [] }

/** Without a key the server can't be told which record is meant. */
export const hasKey = ({ key }: FeedRow): boolean => /[^:\s]/.test(key)
/** Of several lines of an order, which share its key, one can be chosen. Among several rows they count as one: what is done with it is done once. */
export const isSelected = ({ several, rows }: Selection, row: FeedRow): boolean =>
  several ? rows.some(({ key }) => key === row.key) : rows.includes(row)
const without = (rows: readonly FeedRow[], { key }: FeedRow): readonly FeedRow[] => rows.filter((row) => row.key !== key)

export function onFeedRowTap(selection: Selection, row: FeedRow): Selection {
  const { several, rows } = selection
  if (!several) return { several, rows: [row] }
  if (!isSelected(selection, row)) return { several, rows: [...rows, row] }
  return rows.length > 1 ? { several, rows: without(rows, row) } : nothingSelected
}

/** By keys: the row is chosen beside those that are, or no more. */
export const onRowAdded = (selection: Selection, row: FeedRow): Selection =>
  selection.several ? onFeedRowTap(selection, row) : { several: true, rows: [...without(selection.rows, row), row] }

/** Begins the choice of several rows, with the pressed one among them, or ends it. */
export const onLongPress = ({ several, rows }: Selection, row: FeedRow): Selection =>
  several ? nothingSelected : onRowAdded({ several, rows }, row)
