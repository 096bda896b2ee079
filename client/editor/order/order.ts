import type { ActionInfoBean } from '../../../wire/details/ActionInfoBean.ts'
import { taxForm } from '../../../wire/records/taxes.ts'

/** What a user asks of an editor beside changing values. `open` leads to another row or form of the record. */
export interface Press {
  event:
    | 'next'
    | 'previous'
    | 'finish'
    | 'add'
    | 'save'
    | 'done'
    | 'cancel'
    | 'deselect'
    | 'delete'
    | 'open'
    | 'recalculate'
    | 'action'
    | 'paste'
  form?: number
  row?: string
  /** Of an action that asks its user something: which one. */
  action?: ActionInfoBean
  /** Rows that were pasted. */
  xml?: string
}

/** What an editor is doing: the changes of its fields one after another, and the one press that waits for them. */
export interface Order {
  readonly running?: { change: string } | { press: Press }
  /** The keys of fields whose change is still to be sent. */
  readonly changes: readonly string[]
  /** When each was made: it may leave much later, and what its user has entered since doesn't follow from it. */
  readonly moments: Readonly<Record<string, number>>
  /** Changes that didn't reach the server. They go out again as soon as it can be reached, and before anything is built on them. */
  readonly unheard: readonly string[]
  readonly press?: Press
  /** How many typed values are still being looked up. Nothing begins before it is known what they bring along. */
  readonly lookups: number
}

/**
 * How something ended: it was done, or there was nothing to do; it was refused; or the server has heard nothing of it. `skipped`: neither has it, but
 * its user goes on without.
 */
export type Outcome = 'done' | 'refused' | 'unheard' | 'skipped'

export const idle: Order = { changes: [], moments: {}, unheard: [], lookups: 0 }

const without = (fields: readonly string[], field?: string): string[] => fields.filter((one) => one !== field)
const join = (...fields: readonly (readonly string[])[]): string[] => [...new Set(fields.flat())]
const sendAgain = (order: Order): Order => ({ ...order, changes: join(order.unheard, order.changes), unheard: [] })

export const change = (order: Order, field: string, moment: number): Order =>
  begin({ ...order, changes: [...without(order.changes, field), field], moments: { ...order.moments, [field]: moment } })

export const lookUp = (order: Order): Order => ({ ...order, lookups: order.lookups + 1 })
export const lookedUp = (order: Order): Order => begin({ ...order, lookups: order.lookups - 1 })
export const isUnderWay = ({ running, lookups }: Order): boolean => running !== undefined || lookups > 0

/** The server has been told of the very value that a field's next change would send. */
export const told = (order: Order, field: string): Order => ({ ...order, changes: without(order.changes, field) })

/**
 * Nothing follows from values that are given up: `start` is what the keys of their fields begin with. They are those from before
 * again, and of what was unheard then the server still has to hear.
 */
export function forget({ changes, unheard, moments, ...order }: Order, start: string, before = idle): Order {
  const isGivenUp = (field: string): boolean => field.startsWith(start)
  const others = (fields: readonly string[]): string[] => fields.filter((field) => !isGivenUp(field))
  const left = before.unheard.filter(isGivenUp)
  const made = Object.fromEntries(left.map((field) => [field, before.moments[field]!]))
  return { ...order, changes: others(changes), unheard: [...others(unheard), ...left], moments: { ...moments, ...made } }
}

/** The press that a further one would have to wait for. */
export const pendingPress = ({ running, press }: Order): Press | undefined =>
  press ?? (running && 'press' in running ? running.press : undefined)

/** Once the taxes of a row are left, nobody could tell the server any more to which row one of them belongs. */
const isTax = (field: string): boolean => field.startsWith(`Detail${taxForm}.`)
/** Rows are left and opened on the phone alone, so that nobody is held in one when there is no network. */
const staysHere = ({ event, row }: Press, { unheard }: Order): boolean =>
  (['previous', 'done', 'deselect'].includes(event) || row !== undefined) && !unheard.some(isTax)
/** A user who cancels or deletes doesn't wait for what follows from his values. */
const givesUp = ({ event }: Press): boolean => event === 'cancel' || event === 'delete'

/**
 * Takes a press. While another one is pending, the same order object comes back: the press isn't taken, and the user is shown what he
 * waits for.
 */
export function press(order: Order, what: Press): Order {
  const { running, changes } = order
  if (pendingPress(order)) return order
  if (!givesUp(what)) return begin({ ...(staysHere(what, order) ? order : sendAgain(order)), press: what })
  return { ...order, running: { press: what }, changes: join(running && 'change' in running ? [running.change] : [], changes) }
}

/** Ends the change or press that runs. A waiting press goes on only when the change was applied; else it is dropped. */
export function end({ running, press, ...order }: Order, outcome: Outcome): Order {
  const { changes, unheard } = order
  const waiting = (outcome === 'done' || outcome === 'skipped') && press ? { press } : {}
  if (!running || 'press' in running) return begin({ ...order, ...waiting })
  const { change } = running
  if (outcome === 'unheard') return { ...order, changes: [], unheard: join(unheard, [change], changes) }
  if (outcome === 'skipped') return begin({ ...order, unheard: join(unheard, [change]), ...waiting })
  return begin({ ...sendAgain({ ...order, unheard: without(unheard, change) }), ...waiting })
}

function begin(order: Order): Order {
  if (isUnderWay(order)) return order
  const [field, ...changes] = order.changes
  if (field !== undefined) return { ...order, running: { change: field }, changes }
  const { press, ...rest } = order
  return press ? { ...rest, running: { press } } : order
}
