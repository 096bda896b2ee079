import { queryText } from '../../../kit/requests/queryText.ts'
import type { ServletRequest } from '../../../kit/requests/transport.ts'
import type { AnyExchange, Caller } from '../../../wire/exchange.ts'
import { withQuery } from './address.ts'

/** Servers cut longer ones off, or refuse them. */
const longestAddress = 4000

/** An exchange as it is sent. `prepare` makes the whole address of its path. */
export function writeRequest<Args>(
  exchange: AnyExchange<Args, unknown>,
  args: Args,
  caller: Caller,
  prepare: (path: string) => string,
): ServletRequest {
  const { method, body } = exchange
  const path = typeof exchange.path === 'string' ? exchange.path : exchange.path(args)
  const query = queryText(exchange.parameters(args, caller))
  const whole = body === 'form' ? '' : prepare(withQuery(path, query))
  const isShort = whole.length <= longestAddress
  if (!body || body === 'none' || (body === 'where long' && isShort)) return { method, url: whole, body: exchange.content?.(args) }
  const headers = { 'Content-Type': 'application/x-www-form-urlencoded' }
  return { method: 'POST', url: body === 'both' && isShort ? whole : prepare(path), headers, body: query }
}
