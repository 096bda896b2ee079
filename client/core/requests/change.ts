import type { Change } from '../../../wire/exchange.ts'
import { sayUnsure, type Unsure } from '../../../wire/readEnd.ts'
import { converse, type Destination } from './converse.ts'
import { readReply, type Said } from './readReply.ts'
import type { NotSent } from './road.ts'

/**
 * What has become of a change. Those with a message are the caller's to tell; everything else the user has been told. `unknown`: who shows
 * what it concerns asks the server for it anew.
 */
export type Changed<Reply> = Said<Reply> | NotSent

/** Has the suite's server change something. It never throws, and never sends anything a second time. */
export async function change<Args, Reply>(
  exchange: Change<Args, Reply>,
  args: Args,
  manner: Destination & Unsure,
): Promise<Changed<Reply>> {
  const spoken = await converse(exchange, args, manner, (arrived) => readReply(exchange, arrived))
  return spoken.kind === 'not sent' ? spoken : sayUnsure(spoken.said, manner)
}
