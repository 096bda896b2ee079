import type { Member } from '../../../wire/social/members.ts'
import { type Entity, isSame } from '../../../wire/social/people.ts'
import { company } from '../readCompany.ts'
import { findUser } from '../signIn/users.ts'
import type { Colleagues } from './Colleagues.ts'

/** Users and circles by their codes, as the company's files list them. */
export const toMembers = (codes: readonly string[], pending: readonly string[] = []): Member[] =>
  [...codes, ...pending].map((code) => {
    const user = findUser(code)
    const name = user?.name ?? company.circles.find((circle) => circle.code === code)?.name ?? code
    return { kind: user ? 'U' : 'C', id: code, name, isPending: pending.includes(code) }
  })

/** Whether somebody is among the members, or in a circle that is. */
export const isAmong = (members: readonly Member[], user: string, colleagues: Colleagues): boolean =>
  members.some(({ kind, id, isPending }) => {
    if (isPending) return false
    return kind === 'U' ? id === user : (colleagues.circles.get(id)?.members.some((one) => one.id === user) ?? false)
  })

/** After some have left and others have come. Where they are asked first, those wait. */
export function changeMembers(
  members: readonly Member[],
  { removed, added, areAsked }: Record<'removed' | 'added', readonly Pick<Entity, 'id' | 'kind'>[]> & { areAsked: boolean },
  colleagues: Colleagues,
): Member[] {
  const stay = members.filter((one) => !removed.some((other) => isSame(one, other)))
  const nameOf = (id: string): string => findUser(id)?.name ?? colleagues.circles.get(id)?.entry.name ?? id
  return [
    ...stay,
    ...added
      .filter((one) => !stay.some((other) => isSame(one, other)))
      .map(({ id, kind }) => ({ id, kind, name: nameOf(id), isPending: areAsked && kind === 'U' })),
  ]
}
