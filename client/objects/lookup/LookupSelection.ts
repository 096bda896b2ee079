import { writeData, writeXml } from '../../../kit/texts/xml.ts'
import type { LookupRow } from '../../../wire/lookups/lookup.ts'

/** Whether a value is one of those that a field has now, which are joined by ",". */
export function matchWithCSV(current: string, value: string): boolean {
  const own = value.trim()
  return own !== '' && [current, ...current.split(',')].some((one) => one.trim() === own)
}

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
