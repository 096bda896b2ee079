import { logged } from '../../../kit/log.ts'
import type { FigureRow } from '../../../wire/figures/componentData.ts'
import type { DailyReport } from '../../../wire/figures/dailyReport.ts'
import { modifyValuesForCurrentDayDtl, modifyValuesInJson, modifyValuesInJsonForDaySummary } from './dayFigures.ts'
import { modifyValuesInJsonForMtdDetail, modifyValuesInJsonForMtdSummary } from './monthFigures.ts'

/** The sources that count daily reports: this day, and the month up to it. */
export const summaryNames = [
  ...(['CurrentDayWorkSKUDtlServlet', 'CurrentDaySummaryDetailServlet', 'MTDWorkDetailServlet', 'MTDWorkSummaryServlet'] as const),
  ...(['CurrentDayWorkDtlServlet', 'CurrentDaySummaryServlet', 'MTDWorkDtlParentServlet', 'MTDWorkParentServlet'] as const),
]
export type SummaryName = (typeof summaryNames)[number]
export const isSummary = (name: string): name is SummaryName => (summaryNames as readonly string[]).includes(name)

type Rows = readonly FigureRow[]
export type Replies = Partial<Record<SummaryName, Rows>>

interface Now {
  /** As reports write their day. */
  today: string
  /** Whether a day that was written so lies in this month. */
  isOfMonth(date: string): boolean
}

/**
 * The figures of the server with the reports that it hasn't counted yet: each source has its own, for the replies are not of one moment. What
 * can't be worked out stays as the server gave it.
 */
export function updateJsonFromXmlValues(
  replies: Replies,
  reportsFor: (name: SummaryName) => readonly DailyReport[],
  { today, isOfMonth }: Now,
): Replies {
  const work = (name: SummaryName, count: (reply: Rows, reports: readonly DailyReport[]) => Rows | undefined): Rows | undefined => {
    const [reply, reports] = [replies[name], reportsFor(name)]
    return reply && reports.length ? (logged('updateJsonFromXmlValues', name, () => count(reply, reports)) ?? reply) : reply
  }
  const ofToday = (count: (report: DailyReport, reply: Rows) => Rows) => (reply: Rows, reports: readonly DailyReport[]) => {
    const report = reports.find(({ date }) => date === today)
    return report && count(report, reply)
  }
  const items = work('CurrentDayWorkSKUDtlServlet', ofToday(modifyValuesInJson))
  const days = work('MTDWorkDetailServlet', (reply, reports) =>
    reports.reduce((rows, report) => modifyValuesInJsonForMtdDetail(report, rows, isOfMonth), reply),
  )
  const ofMonth = (reply: Rows): Rows | undefined => days && modifyValuesInJsonForMtdSummary(days, reply)
  return {
    CurrentDayWorkSKUDtlServlet: items,
    MTDWorkDetailServlet: days,
    CurrentDaySummaryDetailServlet: work('CurrentDaySummaryDetailServlet', ofToday(modifyValuesInJsonForDaySummary)),
    CurrentDaySummaryServlet: work('CurrentDaySummaryServlet', ofToday(modifyValuesInJsonForDaySummary)),
    CurrentDayWorkDtlServlet: work(
      'CurrentDayWorkDtlServlet',
      ofToday((_, reply) => (items ? modifyValuesForCurrentDayDtl(items, reply) : reply)),
    ),
    MTDWorkSummaryServlet: work('MTDWorkSummaryServlet', ofMonth),
    MTDWorkDtlParentServlet: work('MTDWorkDtlParentServlet', ofMonth),
    MTDWorkParentServlet: work('MTDWorkParentServlet', ofMonth),
  }
}
