import { recordsFor } from '../businessData.ts'
import { company } from '../readCompany.ts'
import type { Session, Visitor } from '../visitors.ts'

/** Whose calendar it is. */
export interface Planner {
  employee: string
  /** His code as a user, or as an employee where he is none. */
  owner: string
  /** Whether the user may change it: his own, and those of his people. */
  isOpen: boolean
}

/** By the code of a user or an employee. Nothing: the user may not see that calendar. */
export function findPlanner(visitor: Visitor, { user }: Session, wanted = ''): Planner | undefined {
  const named = company.users.find(({ code, employee }) =>
    [code, employee].some((one) => one.toLowerCase() === wanted.trim().toLowerCase()),
  )
  const employee = named?.employee ?? (wanted.trim() || user.employee)
  const owner = company.users.find((one) => one.employee === employee)?.code ?? employee
  if (employee === user.employee) return { employee, owner, isOpen: true }
  const reportsTo = (code: string): string => recordsFor(visitor, 'employee').find(code)?.reports_to ?? ''
  if (reportsTo(employee) === user.employee) return { employee, owner, isOpen: true }
  // Colleagues who have the same boss see each other's plans.
  return reportsTo(employee) && reportsTo(employee) === reportsTo(user.employee) ? { employee, owner, isOpen: false } : undefined
}
