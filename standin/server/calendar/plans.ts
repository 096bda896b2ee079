import { periodOf, readDate } from '../../../kit/texts/dates.ts'
import { type MonthPlan, nobody } from '../../../wire/calendar/calendarEntries.ts'
import { days, recordsFor } from '../businessData.ts'
import { company } from '../readCompany.ts'
import type { Visitor } from '../visitors.ts'
import type { Planner } from './people.ts'

const monthsFromNow = (period: string, now = new Date()): number =>
  (Number(period.slice(0, 4)) - now.getFullYear()) * 12 + Number(period.slice(4)) - 1 - now.getMonth()

const planKey = (owner: string, period: string): string => `${owner} ${period}`

/** This month is open, the last one confirmed, the one before submitted; there is no plan yet for the next but one. */
export function planOf({ plans }: Visitor, { owner, isOpen }: Planner, period: string): MonthPlan {
  const months = monthsFromNow(period)
  const status = plans.get(planKey(owner, period)) ?? (months >= 0 ? '' : months === -2 ? 'F' : 'Y')
  return { period, status, owner: months === 2 ? nobody : owner, mode: isOpen ? 'E' : 'V' }
}

export function settlePlan(visitor: Visitor, owner: string, period: string, status: 'Y' | 'F'): void {
  visitor.plans.set(planKey(owner, period), status)
  // A calendar that is made from a list has a record for each plan.
  for (const { code, calendar } of company.objects.filter((one) => one.calendar?.isList)) {
    const day = calendar!.sources?.[0]?.day ?? ''
    const records = recordsFor(visitor, code)
    for (const row of records.rows()) {
      const date = readDate(row[day] ?? '', days.format)
      if (row.plan_owner === owner && date && periodOf(date) === period) records.change([[{ ...row, plan_status: status }]])
    }
  }
}
