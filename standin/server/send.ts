import { queryText } from '../../kit/requests/queryText.ts'
import type { AnyExchange, Caller } from '../../wire/exchange.ts'

const caller: Caller = { userCode: 'DEMO', application: 'SFA', profile: '', common: {}, interface: 'MOBILE' }

/** The reply to one exchange as it comes, without what the client puts around it; for tests of the server itself. */
export async function sendForText<Args>({ method, path, parameters }: AnyExchange<Args, unknown>, args: Args): Promise<string> {
  const address = typeof path === 'string' ? path : path(args)
  const query = queryText(parameters(args, caller))
  const headers = { 'Content-Type': 'application/x-www-form-urlencoded' }
  const answer = await fetch(`${address}?${method === 'GET' ? query : ''}`, method === 'GET' ? {} : { method, headers, body: query })
  return answer.text()
}

export async function send<Args, Reply>(exchange: AnyExchange<Args, Reply>, args: Args): Promise<Reply> {
  const text = await sendForText(exchange, args)
  return (exchange.changes === true ? exchange.readOwn?.(text) : undefined) ?? exchange.read(text)
}
