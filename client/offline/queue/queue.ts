import { serverName } from '../../core/serverName.ts'
import { isWriter } from './isWriter.ts'
import type { NewTransaction, Owner, Refused, StoredTransaction } from './StoredTransaction.ts'

/** The stored transactions of everybody who works on this phone, in the order in which they were finished. */
export type Queue = readonly StoredTransaction[]

export const idOf = (object: string, editorId: string): string => object + editorId

/** False while nobody knows what the server has done with a transaction: it stays as it was sent. */
export const canChange = ({ state }: StoredTransaction): boolean => state.kind === 'waiting' || state.kind === 'refused'

const find = (queue: Queue, id: string): StoredTransaction | undefined => queue.find((one) => one.id === id)

function change(queue: Queue, id: string, to: (entry: StoredTransaction) => StoredTransaction | undefined): Queue {
  return queue.flatMap((one) => (one.id === id ? (to(one) ?? []) : one))
}

/** The answers that a user has waiting for one of his surveys, wherever he has given them. */
export const waitingAnswers = (queue: Queue, owner: Owner, object: string, key: string): Queue =>
  listed(queue, owner).filter((one) => one.objectType.toUpperCase() === 'S' && one.finish.object === object && one.key === key)

/**
 * Puts a finished transaction at the end, or in the place of what was stored of it before: then it waits anew. Answers to a survey take the
 * place of all older ones, which would else arrive after them. The server keeps only the last it gets.
 */
export function store(queue: Queue, given: NewTransaction): Queue {
  const id = idOf(given.finish.object, given.finish.editorId)
  const before = find(queue, id)
  if (before && !canChange(before)) throw new Error(`"${id}" has been sent and can't be changed.`)
  const place = before?.place ?? 1 + Math.max(0, ...queue.map((one) => one.place))
  const entry: StoredTransaction = { ...given, layout: 1, id, place, state: { kind: 'waiting' } }
  const isSurvey = given.objectType.toUpperCase() === 'S'
  const older = isSurvey ? waitingAnswers(queue, given.owner, given.finish.object, given.key) : []
  const others = queue.filter((one) => one === before || !older.includes(one))
  return before ? change(others, id, () => entry) : [...others, entry]
}

/** The transaction is being sent. This is noted before the request leaves: from then on the server may have the transaction. */
export const send = (queue: Queue, id: string): Queue =>
  change(queue, id, (one) =>
    one.state.kind === 'waiting' || one.state.kind === 'refused' ? { ...one, state: { kind: 'sent', before: one.state } } : one,
  )

/** Its page has ended while it was sent straight from its editor: nobody knows whether the server has it. */
export const takeIn = (queue: Queue, entry: StoredTransaction): Queue =>
  find(queue, entry.id) ? queue : send(store(queue, entry), entry.id)

/** The server has said something that is neither a booking nor a refusal, or nothing at all. */
export const hearInstead = (queue: Queue, id: string, says?: string): Queue =>
  change(queue, id, (one) => (one.state.kind === 'sent' && one.state.says !== says ? { ...one, state: { ...one.state, says } } : one))

/** The server hasn't touched the transaction: no request left, or the session was over. */
export const release = (queue: Queue, id: string): Queue =>
  change(queue, id, (one) => (one.state.kind === 'sent' ? { ...one, state: one.state.before } : one))

/** A booked transaction leaves the list, and stays in the queue until its attachments have been uploaded to the record of this key. */
export const accept = (queue: Queue, id: string, key: string): Queue =>
  change(queue, id, (one) => (one.attachments.length ? { ...one, state: { kind: 'booked', key } } : undefined))

export const refuse = (queue: Queue, id: string, why: Omit<Refused, 'kind'>): Queue =>
  change(queue, id, (one) => ({ ...one, state: { kind: 'refused', ...why } }))

/** The user has deleted the transaction, also one that the server may have booked. */
export const remove = (queue: Queue, id: string): Queue => change(queue, id, () => undefined)

/** These attachments have reached the server. A booked transaction goes with its last one. */
export function uploaded(queue: Queue, attachments: readonly string[]): Queue {
  return queue.flatMap((one) => {
    if (one.state.kind !== 'booked') return one
    const left = one.attachments.filter((attachment) => !attachments.includes(attachment))
    if (left.length === one.attachments.length) return one
    return left.length ? { ...one, attachments: left } : []
  })
}

/** Whether a transaction is this user's, at the server with which he works now. */
export function isOf({ owner, finish }: StoredTransaction, { user, server }: Owner): boolean {
  if (owner.user) return owner.user === user && serverName(owner.server) === serverName(server)
  return isWriter(user, finish.editorId)
}

/** What a user has for an application goes with it to another server. */
export const moveTo = (queue: Queue, before: Owner, server: string): Queue =>
  queue.map((one) =>
    one.owner.application === before.application && isOf(one, before) ? { ...one, owner: { ...one.owner, server } } : one,
  )

/** Whether the user is where the transaction was entered. Sent from another site, it would be booked for that one. */
export const isHere = ({ owner }: StoredTransaction, { application, site }: Owner): boolean =>
  !owner.site || (owner.application === application && owner.site === site)

/** All transactions that a user has waiting, for whatever application and site. */
export const listed = (queue: Queue, owner: Owner): Queue => queue.filter((one) => one.state.kind !== 'booked' && isOf(one, owner))

const wasRefused = ({ state }: StoredTransaction): boolean => (state.kind === 'sent' ? state.before : state).kind === 'refused'

/** The transaction waits for its user to correct it. */
export const isRefused = ({ state }: StoredTransaction): boolean => state.kind === 'refused'

/** The transactions that a user has waiting for the application and site where he is. */
export const listedHere = (queue: Queue, owner: Owner): Queue => listed(queue, owner).filter((one) => isHere(one, owner))

/** A user's waiting transactions in the order of their sending: those that were refused before come last, so that they hold up no other. */
export function toSend(queue: Queue, owner: Owner): Queue {
  const mine = listed(queue, owner)
  return [...mine.filter((one) => !wasRefused(one)), ...mine.filter(wasRefused)]
}

/** The transaction that a user has stored of an object under a key, for the place where he is. */
export const findByKey = (queue: Queue, owner: Owner, object: string, key: string): StoredTransaction | undefined =>
  listedHere(queue, owner).find((one) => one.finish.object === object && one.key === key)
