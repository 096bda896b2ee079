import { queryText } from '../../kit/requests/queryText.ts'
import { send } from '../../kit/requests/transport.ts'
import { unlessEnded } from '../../kit/within.ts'
import type { AnyExchange, Caller, Change, Exchange } from '../../wire/exchange.ts'
import { readEnd, saidInstead, sayUnsure } from '../../wire/readEnd.ts'
import { errorWords, type Refusal } from '../../wire/refusal.ts'
import { findUser, tellSignedOut } from './clientSession.ts'
import { presentOwner } from './ownStore.ts'
import { getHostURL } from './serverAddress.ts'

export interface Failure {
  message: string
  /** The client has told its user, and leads him to the login; or he has gone, and a colleague works here. */
  isTold?: boolean
}

export type HostAnswer<Reply> = { kind: 'reply'; reply: Reply } | ({ kind: 'failed' } & Failure)

/** What has become of a change. `unknown`: who shows what it concerns asks the server for it anew. `says`: what has come in place of an answer. */
export type HostChange<Reply> =
  { kind: 'reply'; reply: Reply } | ({ kind: 'refused' | 'signed out' | 'not done' | 'unknown'; says?: string } & Failure)

const messages: Record<Exclude<Refusal['kind'], 'errors'>, string> = {
  'signed out': 'Session timeout, can not continue.',
  refused: 'The server has refused this.',
  failed: 'The connection to the server failed.',
  // Such a page comes from something that stands before the server, like the login of a guest network.
  'error page': 'The connection to the server failed.',
  exception: 'A data or application error occurred.',
}

const noNetwork = 'There is no network.'

/** The session's cookie says the rest. */
const callerOf = (userCode: string): Caller => ({
  userCode,
  application: '',
  profile: '',
  common: {},
  interface: getHostURL() ? 'MOBILE' : 'BROWSER',
})

/** A component asks the suite's server for something. It never throws: whatever can happen on the way is an answer. */
export async function askServer<Args, Reply>(exchange: Exchange<Args, Reply>, args: Args, until?: AbortSignal): Promise<HostAnswer<Reply>> {
  const end = await carry(exchange, args, until)
  return end.kind === 'reply' ? end : { kind: 'failed', message: end.message, isTold: end.isTold }
}

/**
 * A component has the suite's server change something. `unsure`: what its user reads where nobody knows whether it is done; 'harmless' where
 * he may simply repeat it.
 */
export async function changeAtServer<Args, Reply>(
  exchange: Change<Args, Reply>,
  args: Args,
  unsure: string,
  until?: AbortSignal,
): Promise<HostChange<Reply>> {
  const owner = presentOwner()
  const end = sayUnsure(await carry(exchange, args, until), { unsure })
  return end.kind === 'reply' || owner === presentOwner() ? end : { ...end, isTold: true }
}

type Ended<Reply> = { kind: 'reply'; reply: Reply } | Exclude<HostChange<Reply>, { kind: 'reply' }>

async function carry<Args, Reply>(exchange: AnyExchange<Args, Reply>, args: Args, until?: AbortSignal): Promise<Ended<Reply>> {
  const askedAt = performance.now()
  const asker = await unlessEnded(until, findUser())
  if (asker?.standing === 'turned away') return { kind: 'signed out', message: messages['signed out'], isTold: true }
  if (asker?.standing !== 'known') return { kind: 'not done', message: navigator.onLine ? messages.failed : noNetwork }
  const { method, body, path, parameters } = exchange
  const address = getHostURL() + (typeof path === 'string' ? path : path(args))
  const query = queryText(parameters(args, callerOf(asker.user)))
  const request =
    body === 'form'
      ? { url: address, headers: { 'Content-Type': 'application/x-www-form-urlencoded' }, body: query }
      : { url: query ? `${address}?${query}` : address, body: exchange.content?.(args) }
  const arrived = await send({ method, ...request }, until)
  const end = readEnd(exchange, arrived)
  if (end.kind === 'reply') return end
  if (end.kind === 'signed out') return { kind: 'signed out', message: messages['signed out'], isTold: tellSignedOut(askedAt) }
  const isAway = !arrived.status && !navigator.onLine
  return {
    kind: end.kind,
    says: saidInstead(end.refusal),
    message: isAway ? noNetwork : end.refusal ? refusalText(end.refusal) : messages.exception,
  }
}

const refusalText = (refusal: Refusal): string =>
  refusal.kind === 'errors' ? errorWords(refusal.errors) || messages.exception : messages[refusal.kind]
