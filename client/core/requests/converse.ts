import type { ServletReply, ServletRequest } from '../../../kit/requests/transport.ts'
import type { AnyExchange } from '../../../wire/exchange.ts'
import { readNotices } from '../../../wire/messages.ts'
import { ZynAlert } from '../frame/popups/ZynAlert.ts'
import { prepareUrl, type SentPosition } from './address.ts'
import { caller } from './caller.ts'
import { heldRequests } from './heldRequests.ts'
import type { Said } from './readReply.ts'
import { type NotSent, travel, type Way } from './road.ts'
import { sessionLost } from './sessionCheck.ts'
import { writeRequest } from './writeRequest.ts'

export interface Destination extends Way {
  /** Another server than the session's. */
  server?: string
  /** Where a record was finished that is sent from somewhere else. */
  position?: SentPosition
  /** The exchange names the address of another machine, such as scales: nobody there is told who asks, from which device and where. */
  foreign?: boolean
}

/** What was said, and in which words. `stored`: by this device, not by the server. */
interface Conversation<Reply> {
  kind: 'said'
  said: Said<Reply>
  text: string
  stored: boolean
}

/** Sends a request and hears what the server says to it. A lost session and news that come with a reply are told here, once. */
export async function converse<Args, Reply>(
  exchange: AnyExchange<Args, Reply>,
  args: Args,
  to: Destination,
  read: (arrived: ServletReply) => Said<Reply>,
): Promise<Conversation<Reply> | NotSent> {
  const askedAt = performance.now()
  const coming = travel(() => requestOf(exchange, args, to), to)
  const arrival = await (exchange.changes ? heldRequests.answered(coming) : coming)
  if (arrival.kind === 'not sent') return arrival
  const { text } = arrival.reply
  const said = read(arrival.reply)
  if (said.kind === 'signed out') {
    const told = sessionLost(askedAt)
    if (!to.unattended) await told
  }
  const notices = exchange.errors && said.kind === 'reply' && readNotices(text)
  if (notices) await ZynAlert.showAlert(notices)
  return { kind: 'said', said, text, stored: arrival.from === 'phone' }
}

function requestOf<Args, Reply>(
  exchange: AnyExchange<Args, Reply>,
  args: Args,
  { server, position, foreign }: Destination,
): ServletRequest {
  const prepare = (url: string): string => (foreign ? url : prepareUrl(url, server, position))
  return { ...writeRequest(exchange, args, caller(), prepare), foreign }
}
