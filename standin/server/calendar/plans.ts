import { type MonthPlan, nobody } from '../../../wire/calendar/calendarEntries.ts'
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

export const settlePlan = ({ plans }: Visitor, owner: string, period: string, status: 'Y' | 'F'): void =>
  void plans.set(planKey(owner, period), status)
