import { queryText } from '../../kit/requests/queryText.ts'
import type { AnyExchange, Caller } from '../../wire/exchange.ts'

const caller: Caller = { userCode: 'DEMO', application: 'SFA', profile: '', common: {}, interface: 'MOBILE' }

/** One exchange, without what the client puts around it; for tests of the server itself. */
export async function send<Args, Reply>({ method, path, parameters, read }: AnyExchange<Args, Reply>, args: Args): Promise<Reply> {
  const address = typeof path === 'string' ? path : path(args)
  const query = queryText(parameters(args, caller))
  const headers = { 'Content-Type': 'application/x-www-form-urlencoded' }
  const answer = await fetch(`${address}?${method === 'GET' ? query : ''}`, method === 'GET' ? {} : { method, headers, body: query })
  return read(await answer.text())
}

/** The same, with the reply as it came. */
export const sendForText = <Args>(exchange: AnyExchange<Args, unknown>, args: Args): Promise<string> =>
  send({ ...exchange, read: (text) => text }, args)
