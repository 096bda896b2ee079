import { isOnline } from '../../../bridges/phone/network.ts'
import type { ServletReply } from '../../../kit/requests/transport.ts'
import { checkNull } from '../../../kit/texts/checkNull.ts'
import type { Exchange } from '../../../wire/exchange.ts'
import { ZynStorage } from '../storage/ZynStorage.ts'
import { awaitComing, noteComing } from './coming.ts'
import { converse, type Destination } from './converse.ts'
import { findNetworkProblem } from './gates.ts'
import { type Heard, heard, readReply, type Said } from './readReply.ts'
import type { NotSent } from './road.ts'
import { isStillAt, workplace } from './workplace.ts'

/** How a request ended. `refused` and `failed` are the caller's to tell; everything else the user has been told. */
export type Answer<Reply> =
  /** `stored`: the reply comes from this device, not from the server. `at`: when the server gave it, in milliseconds, for a `dated` one. */
  { kind: 'reply'; reply: Reply; stored: boolean; at?: number } | Exclude<Heard<Reply>, { kind: 'reply' }> | NotSent

export interface Manner extends Destination {
  /** Keep the reply under this key, and answer from it when it is there. Not for what holds a password's digest. */
  keep?: string
  /** Where earlier clients kept the same reply: it answers only as long as the server can't be reached. */
  keptBefore?: string
  /** Ask the server although a kept reply is there, which then answers only if the server doesn't. */
  fresh?: boolean
  /** The time of the reply is kept beside it: its user wants to know how old it is. */
  dated?: boolean
  /** The reply is long, and its user shouldn't wait until it has been written: first it is shown. */
  keepLater?: boolean
}

/** By then a slow phone has painted a list. */
const shownBy = 500

/** Asks the suite's server for something. It never throws: whatever can happen on the way is an answer. What changes something there goes by `change`. */
export function ask<Args, Reply>(exchange: Exchange<Args, Reply>, args: Args, manner: Manner = {}): Promise<Answer<Reply>> {
  const answer = findAnswer(exchange, args, manner)
  if (manner.keep && manner.unattended) noteComing(`${workplace()} ${manner.keep}`, answer)
  return answer
}

async function findAnswer<Args, Reply>(exchange: Exchange<Args, Reply>, args: Args, manner: Manner): Promise<Answer<Reply>> {
  const place = workplace()
  const { keep } = manner
  if (keep && !manner.fresh) await awaitComing(`${place} ${keep}`, manner)
  const { isOld, readKept } = await findKept(exchange, manner)
  const isCurrent = !manner.fresh && !(isOld && (await isReachable()))
  const known = isCurrent ? readKept() : undefined
  if (known) return known

  const spoken = await converse(exchange, args, manner, (arrived) => read(exchange, arrived, manner))
  if (spoken.kind === 'not sent') return spoken
  const { text, stored } = spoken
  const said = heard(spoken.said)
  if (said.kind === 'failed')
    return readKept() ?? (exchange.mayLack && said.status === 404 ? { kind: 'reply', reply: exchange.read(''), stored: false } : said)
  if (said.kind !== 'reply') return said
  const answer = { ...said, stored }
  const kept = checkNull(text.trim()) ? text : exchange.nothing
  if (!keep || stored || !kept || exchange.keeps?.(text) === false) return answer
  const at = Date.now()
  const write = async (): Promise<unknown> =>
    isStillAt(place) && (await ZynStorage.setItem(keep, kept)) && manner.dated && ZynStorage.setItem(dateKey(keep), String(at))
  if (manner.keepLater) setTimeout(() => void write(), shownBy)
  else await write()
  return manner.dated ? { ...answer, at } : answer
}

/** What this device has kept of it. A long reply takes its time to be read, and most of the time the server has a newer one. */
async function findKept<Reply>(exchange: Exchange<never, Reply>, manner: Manner) {
  const { keep, keptBefore, dated } = manner
  const [kept, date] = await Promise.all([keep && ZynStorage.getItem(keep), keep && dated && ZynStorage.getItem(dateKey(keep))])
  const old = !kept && keptBefore && (await ZynStorage.getItem(keptBefore))
  const readKept = (): Answer<Reply> | undefined => {
    const text = kept || old
    const known = text ? read(exchange, { status: 200, text }, manner) : undefined
    return known?.kind === 'reply' ? { ...known, stored: true, ...(dated && { at: Number(date) || undefined }) } : undefined
  }
  return { isOld: Boolean(old || (keep && ZynStorage.isOutdated(keep))), readKept }
}

/** The kept reply, as long as it serves: whoever needs several looks for all of them at once, before he asks the server for the others. */
export async function askDevice<Reply>(exchange: Exchange<never, Reply>, manner: Manner): Promise<Answer<Reply> | undefined> {
  const { isOld, readKept } = await findKept(exchange, manner)
  return isOld && (await isReachable()) ? undefined : readKept()
}

const dateKey = (keep: string): string => `${keep}~DATE`

/** Deletes the reply that is kept under this key. */
export async function forgetReply(keep: string): Promise<void> {
  for (const key of [keep, dateKey(keep)]) await ZynStorage.removeItem(key)
}

const isReachable = async (): Promise<boolean> => isOnline() && !(await findNetworkProblem())

/** What was read last while nobody waited, for the one who needs it first: on a slow phone his tap would wait until it is read again. */
const readAhead = new WeakMap<object, { text: string; reply: unknown }>()

function read<Reply>(exchange: Exchange<never, Reply>, arrived: ServletReply, manner: Manner): Said<Reply> {
  const text = arrived.text.trim()
  const ahead = readAhead.get(exchange)
  const said: Said<Reply> = ahead?.text === text ? { kind: 'reply', reply: ahead.reply as Reply } : readReply(exchange, arrived)
  if (said.kind !== 'reply') return said
  if (manner.keep && manner.unattended) readAhead.set(exchange, { text, reply: said.reply })
  else readAhead.delete(exchange)
  return said
}
