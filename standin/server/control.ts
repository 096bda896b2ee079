/*
 * Carries out instructions by name on the visitor they come from, by changing his state or calling
 * what keeps his sockets and colleagues. A text as the answer means that the instruction wasn't
 * carried out, undefined that nothing is wrong.
 */
import { type Fault, type Push, troubles, type WrittenBy } from './instructions.ts'
import { closeSockets, push } from './push.ts'
import { findUser } from './signIn/users.ts'
import { colleaguesOf } from './social/Colleagues.ts'
import { forget, type Visitor } from './visitors.ts'

/** What tests and developers tell the server, each for the browser that sends it; the answer says what is wrong with it. */
export const instructions: Record<string, (visitor: Visitor, what: never) => string | undefined> = {
  faults(visitor, faults: Fault[]) {
    // The whole list is looked through first: one unknown fault and none of them is added.
    const unknown = faults.find(({ what }) => !troubles.includes(what))
    if (unknown) return `"${unknown.what}" is none of: ${troubles.join(', ')}.`
    visitor.faults.push(...faults)
    return undefined
  },
  // Signs the user in without a password, at his first application and site, or "" where he has
  // none.
  enter(visitor, { user: code }: { user: string }) {
    const user = findUser(code)
    if (!user) return `There is no user "${code}".`
    visitor.session = { user, application: user.applications[0] ?? '', site: user.sites[0] ?? '' }
    return undefined
  },
  forget(visitor) {
    // Inside these methods the bare name is the imported function, not the method that is called
    // the same.
    closeSockets(visitor)
    forget(visitor)
    return undefined
  },
  push(visitor, { room, message }: Push) {
    return push(visitor, room, message) ? undefined : `Nobody listens in room "${room}".`
  },
  writeAs(visitor, { user: code, group, message }: WrittenBy) {
    const user = findUser(code)
    if (!user) return `There is no user "${code}".`
    colleaguesOf(visitor).announce({ user, group, message })
    return undefined
  },
  holdSummaries(visitor) {
    visitor.holdsSummaries = true
    return undefined
  },
  closeSockets(visitor) {
    closeSockets(visitor)
    return undefined
  },
}
