import type { AskManner, ChangeOutcome, Outcome } from '../client/collab/documents/Edition.ts'
import { ZynAlert } from '../client/core/frame/popups/ZynAlert.ts'
import { heard, readReply, type Said } from '../client/core/requests/readReply.ts'
import { writeRequest } from '../client/core/requests/writeRequest.ts'
import { text } from '../client/core/texts.ts'
import { endingWith } from '../kit/endingWith.ts'
import { busy } from '../kit/popups/busy.ts'
import { send } from '../kit/requests/transport.ts'
import { upload } from '../kit/requests/upload.ts'
import { shared } from '../kit/shared.ts'
import type { AnyExchange, Caller, Change, Exchange } from '../wire/exchange.ts'
import { sayUnsure, type Unsure } from '../wire/readEnd.ts'

/** The session's cookie says who asks. */
const caller: Caller = { userCode: '', application: '', profile: '', common: {}, interface: 'MOBILE' }

const showSessionLost = shared(() => ZynAlert.showAlert(text.sessionTimeout))
let toldAt = Number.NEGATIVE_INFINITY

/** Several requests may wait for an answer when the session ends: their user reads it once. `askedAt`: when the request left. */
export async function tellSessionLost(askedAt: number): Promise<void> {
  if (askedAt < toldAt) return
  await showSessionLost()
  toldAt = performance.now()
}

/** Whoever only asks hears what the server says, or that nobody has answered. */
export async function askServer<Args, Reply>(exchange: Exchange<Args, Reply>, args: Args, manner: AskManner): Promise<Outcome<Reply>> {
  const said = await converse(exchange, args, manner)
  return said.kind === 'not sent' ? said : heard(said)
}

export async function changeAtServer<Args, Reply>(
  exchange: Change<Args, Reply>,
  args: Args,
  manner: AskManner & Unsure,
): Promise<ChangeOutcome<Reply>> {
  const said = await converse(exchange, args, manner)
  return said.kind === 'not sent' ? said : sayUnsure(said, manner)
}

/**
 * An exchange as it is, from a page that has a session with its server, or none: nobody is signed in here. The page stays with all that was
 * entered, and the next press asks again.
 */
async function converse<Args, Reply>(
  exchange: AnyExchange<Args, Reply>,
  args: Args,
  manner: AskManner,
): Promise<Said<Reply> | { kind: 'not sent' }> {
  const { server, signal, moved } = manner
  const askedAt = performance.now()
  const says = manner.busy ?? text.loading
  const request = writeRequest(exchange, args, caller, (path) => (path.startsWith('/') ? server + path : path))
  const end = endingWith(signal)
  const carry = () => (typeof request.body === 'object' ? upload(request, { signal: end.signal, moved }) : send(request, end.signal))
  const reply = await (says === false ? carry() : busy(says, carry, end))
  end.abort()
  if (signal?.aborted) return { kind: 'not sent' }
  const said = readReply(exchange, reply)
  if (said.kind === 'signed out') await tellSessionLost(askedAt)
  return said
}
