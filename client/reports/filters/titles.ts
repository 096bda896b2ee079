import { wordsOf } from '../figures/ReportValues.ts'
import type { ZynDashBoardPage } from '../figures/ZynDashBoardPage.ts'

const onTitle = (report: ZynDashBoardPage): { label: string; words: string }[] =>
  (report.metadata?.filters ?? [])
    .filter(({ isOnTitle }) => isOnTitle)
    .map(({ fieldName, label }) => ({ label: label.trim(), words: wordsOf(report.value(fieldName)).trim() }))
    .filter(({ words }) => words)

/** What a report is narrowed to, as it stands behind its title: " North" */
export const setTitleOnFilterSubmit = (report: ZynDashBoardPage): string =>
  onTitle(report)
    .map(({ words }) => ` ${words}`)
    .join('')

/** "Region : North, Year : 2024" */
export const setTitleOnFilterSubmitForMGrid = (report: ZynDashBoardPage): string =>
  onTitle(report)
    .map(({ label, words }) => `${label} : ${words}`)
    .join(', ')
