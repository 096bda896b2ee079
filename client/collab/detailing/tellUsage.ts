import { isOnline } from '../../../bridges/phone/network.ts'
import { shared } from '../../../kit/shared.ts'
import { readArray } from '../../../kit/texts/readObject.ts'
import { saveUsage, type Usage } from '../../../wire/documents/viewing.ts'
import { hasDecided } from '../../../wire/refusal.ts'
import { type Answer, ask } from '../../core/requests/ask.ts'
import { presentOwner } from '../../core/storage/userServers.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { isServerThere } from '../../offline/sending/isServerThere.ts'
import { usageKey } from './storageKeys.ts'

const waiting = (owner = presentOwner()): Usage[] => readArray(ZynStorage.getUserItem(usageKey, owner) ?? '') as Usage[]
const keep = (all: readonly Usage[], owner = presentOwner()): boolean =>
  ZynStorage.setUserItem(usageKey, all.length ? JSON.stringify(all) : '', owner)

const send = (usage: Usage): Promise<Answer<void>> => ask(saveUsage, usage, { busy: false, unattended: true })

/** Noted for the case that their page ends, while their user still says what he thinks of them. */
const unfinished = new Set<string>()

/**
 * Tells the server how a content was shown, and what its user thinks of it; where there is no network, as soon as there is one. `more` may
 * take its time: who puts his phone away meanwhile has shown it all the same.
 */
export async function tellUsage(shown: Usage, owner: string, more: Promise<Partial<Usage>>): Promise<void> {
  const noted = JSON.stringify(shown)
  const isNoted = Object.keys(shown.log).length > 0
  unfinished.add(noted)
  if (isNoted) keep([...waiting(owner), shown], owner)
  const usage = { ...shown, ...(await more) }
  unfinished.delete(noted)
  if (!isNoted && !usage.feedback) return
  const others = waiting(owner).filter((one) => JSON.stringify(one) !== noted)
  if (keep([...others, usage], owner)) await sendUsage()
  else await send(usage)
}

/** Two pages of a device must not both send what waits on it. */
const alone = <Done>(work: () => Promise<Done>): Promise<Done> =>
  // Only secure pages have locks.
  (navigator as { locks?: LockManager }).locks?.request('contentsShown', work) ?? work()

/** Nobody tells when a poor network gets better. */
const nextTry = 60_000
let timer: ReturnType<typeof setTimeout> | undefined

export const sendUsage = shared(() =>
  alone(async () => {
    clearTimeout(timer)
    const unheard = new Set<string>()
    const isLeft = (one: string): boolean => !unheard.has(one) && !unfinished.has(one)
    const findNext = (): Usage | undefined => waiting().find((one) => isLeft(JSON.stringify(one)))
    for (let next = findNext(); next && isOnline(); next = findNext()) {
      const owner = presentOwner()
      const answer = await send(next)
      const isHeard = answer.kind === 'reply' || answer.kind === 'refused' || (answer.kind === 'failed' && hasDecided(answer.status))
      const sent = JSON.stringify(next)
      if (!isHeard) {
        unheard.add(sent)
        // One that the server never answers, though it is there, holds up no others.
        if (await isServerThere()) continue
        break
      }
      // A colleague may work here by now, and what he has noted is still to be sent.
      keep(
        waiting(owner).filter((one) => JSON.stringify(one) !== sent),
        owner,
      )
    }
    if (unheard.size) timer = setTimeout(() => void sendUsage(), nextTry)
  }),
)
