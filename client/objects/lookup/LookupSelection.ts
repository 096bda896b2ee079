import { writeData, writeXml } from '../../../kit/texts/xml.ts'
import type { LookupRow } from '../../../wire/lookups/lookup.ts'

/** Where a value stands among pieces that were joined by ",": it may have a "," of its own, and blanks around it. */
export function placeAmong(pieces: readonly string[], value: string): { start: number; length: number } | undefined {
  const own = value.split(',').map((piece) => piece.trim())
  const start = value.trim() ? pieces.findIndex((_, at) => own.every((piece, next) => pieces[at + next]?.trim() === piece)) : -1
  return start < 0 ? undefined : { start, length: own.length }
}

/** Whether a value is one of those that a field has now, which are joined by ",". */
export const matchWithCSV = (current: string, value: string): boolean => placeAmong(current.split(','), value) !== undefined

/** Which rows of a lookup are chosen: one, or several where it takes several. */
export class LookupSelection {
  readonly selected = new Set<LookupRow>()

  constructor(
    readonly rows: readonly LookupRow[],
    readonly isMultiple: boolean,
  ) {}

  get isWhole(): boolean {
    return this.rows.length > 0 && this.selected.size === this.rows.length
  }

  /** One of several can be taken back; a single one is only replaced by another. */
  onItemCheck(row: LookupRow): void {
    if (this.isMultiple && this.selected.delete(row)) return
    if (!this.isMultiple) this.selected.clear()
    this.selected.add(row)
  }

  /** All, or none once all are chosen. */
  toggleSelectAll(): void {
    const isWhole = this.isWhole
    this.selected.clear()
    if (!isWhole) for (const row of this.rows) this.selected.add(row)
  }

  /** In the order of the list. */
  get chosen(): LookupRow[] {
    return this.rows.filter((row) => this.selected.has(row))
  }

  /** The chosen values by column, for those who take them over as XML; `blank` empties what they have filled. */
  getSelectedFeedValue(blank = false): string {
    const { chosen } = this
    const values = (column: string): string => (blank ? ' ' : chosen.map((row) => row[column]).join(','))
    const columns = Object.keys((blank ? this.rows : chosen)[0] ?? {})
    return writeXml('root', columns.map((column) => writeXml(column.toLowerCase(), writeData(values(column)))).join(''))
  }
}
