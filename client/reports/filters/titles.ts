import type { Report } from '../figures/Report.ts'
import { wordsOf } from '../figures/ReportValues.ts'

const onTitle = (report: Report): { label: string; words: string }[] =>
  (report.metadata?.filters ?? [])
    .filter(({ isOnTitle }) => isOnTitle)
    .map(({ fieldName, label }) => ({ label: label.trim(), words: wordsOf(report.value(fieldName)).trim() }))
    .filter(({ words }) => words)

/** What a report is narrowed to, as it stands behind its title: " North" */
export const setTitleOnFilterSubmit = (report: Report): string =>
  onTitle(report)
    .map(({ words }) => ` ${words}`)
    .join('')

/** "Region : North, Year : 2024" */
export const setTitleOnFilterSubmitForMGrid = (report: Report): string =>
  onTitle(report)
    .map(({ label, words }) => `${label} : ${words}`)
    .join(', ')
