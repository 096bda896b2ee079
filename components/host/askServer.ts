import { queryText } from '../../kit/requests/queryText.ts'
import { send } from '../../kit/requests/transport.ts'
import type { Caller, Exchange } from '../../wire/exchange.ts'
import { mayBeDone, type Refusal, readRefusal } from '../../wire/refusal.ts'
import { findUser, tellSignedOut } from './clientSession.ts'
import { getHostURL } from './serverAddress.ts'

export interface Failure {
  message: string
  /** The server may have done it all the same. */
  isLost?: boolean
  /** The client has told its user, and leads him to the login. */
  isTold?: boolean
}

export type HostAnswer<Reply> = { kind: 'reply'; reply: Reply } | ({ kind: 'failed' } & Failure)

const messages: Record<Exclude<Refusal['kind'], 'errors'>, string> = {
  'signed out': 'Session timeout, can not continue.',
  refused: 'The server has refused this.',
  failed: 'The connection to the server failed.',
  // It comes from something that stands before the server, like the login of a guest network.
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

/** A component's request to the suite's server. It never throws: whatever can happen on the way is an answer. */
export async function askServer<Args, Reply>(exchange: Exchange<Args, Reply>, args: Args, until?: AbortSignal): Promise<HostAnswer<Reply>> {
  const askedAt = performance.now()
  const user = await findUser()
  if (user === undefined) return { kind: 'failed', message: messages['signed out'] }
  const { method, body, path, parameters } = exchange
  const address = getHostURL() + (typeof path === 'string' ? path : path(args))
  const query = queryText(parameters(args, callerOf(user)))
  const request =
    body === 'form'
      ? { url: address, headers: { 'Content-Type': 'application/x-www-form-urlencoded' }, body: query }
      : { url: query ? `${address}?${query}` : address, body: exchange.content?.(args) }
  const arrived = await send({ method, ...request }, until)
  const refusal = readRefusal(arrived.status, arrived.text)
  if (refusal?.kind === 'signed out') return { kind: 'failed', message: messages['signed out'], isTold: tellSignedOut(askedAt) }
  const isLost = (refusal?.kind === 'failed' || refusal?.kind === 'error page') && mayBeDone(arrived)
  const isAway = !arrived.status && !navigator.onLine
  if (refusal) return { kind: 'failed', message: isAway ? noNetwork : refusalText(refusal), ...(isLost && { isLost }) }
  try {
    return { kind: 'reply', reply: exchange.read(arrived.text) }
  } catch {
    return { kind: 'failed', message: messages.exception }
  }
}

const refusalText = (refusal: Refusal): string =>
  refusal.kind === 'errors'
    ? refusal.errors.map(({ message, description }) => description || message).join('\n') || messages.exception
    : messages[refusal.kind]
