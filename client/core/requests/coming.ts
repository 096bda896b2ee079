import { busy } from '../../../kit/popups/busy.ts'
import { within } from '../../../kit/within.ts'
import { text } from '../texts.ts'
import type { Way } from './road.ts'

/** Replies on their way to the device while nobody waits for them, by the keys under which they will be kept. */
const coming = new Map<string, Promise<unknown>>()

/** In milliseconds. After that whoever needs the reply asks for it himself: the first request may hang in a dead network. */
const longest = 5000

export function noteComing(key: string, reply: Promise<unknown>): void {
  coming.set(key, reply)
  void reply.finally(() => coming.get(key) === reply && coming.delete(key))
}

/** Who needs such a reply now waits for it: a second request would take longer. */
export async function awaitComing(key: string, way: Way): Promise<void> {
  const reply = coming.get(key)
  if (!reply) return
  const wait = (): Promise<unknown> => within(longest, reply).catch(() => {})
  await (way.busy === false ? wait() : busy(way.busy ?? text.loading, wait))
}
