import { CompanyMistake, checkEntry, type Fields } from '../checkEntry.ts'
import type { Source } from '../figures/countFigures.ts'

/** What a report prints for its criteria, which are the columns of its form. */
export interface OwnReport {
  /** Whose records it counts, as in dashboards: `filters` says which column each criterion narrows. */
  figures: Omit<Source, 'code'>
  /** What is printed of each: value -> caption. */
  columns: Record<string, string>
  /** Criterion -> the value that is at least as large. */
  least?: Record<string, string>
  /** The criterion that names the value by which they stand. */
  sortedBy?: string
  /** The criterion by whose value the server says whether it prints, and what it says for each; it prints for all others. */
  status?: { by: string; says: Record<string, string> }
}

const report: Fields<OwnReport> = {
  figures: 'value',
  columns: 'group of texts',
  least: 'group of texts?',
  sortedBy: 'text?',
  status: 'value?',
}

export function checkReport(file: string, given: unknown, criteria: readonly string[]): asserts given is OwnReport {
  checkEntry(file, given, 'the report', report)
  const { figures, least = {}, sortedBy = '', status } = given
  const named = [...Object.keys(figures.filters ?? {}), ...Object.keys(least), sortedBy, status?.by ?? '']
  const lost = named.find((name) => name && !criteria.includes(name))
  if (lost) throw new CompanyMistake(`${file}.json: the report goes by "${lost}", which is no column of its form.`)
}
