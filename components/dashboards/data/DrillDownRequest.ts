import type { Row } from './componentRows.ts'

/** What was tapped, and the dashboard that tells more of it. */
export interface DrillDownRequest {
  linkMetadata?: string
  /** The innermost of what it stands for. */
  column?: string
  value?: unknown
  /** The rest of it, by column: the groups and the column of sums around it, and what was tapped further out. */
  within?: Row
}

/** All that a tap stands for, by column. */
export const meantBy = ({ column, value, within }: DrillDownRequest = {}): Row => ({ ...within, ...(column ? { [column]: value } : {}) })
