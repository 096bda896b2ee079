import { onPage } from '../../kit/window.ts'
import { within } from '../../kit/within.ts'

type Heard = (answer: unknown) => void
type Native = (success: Heard, failure: Heard, service: string, action: string, args: unknown[]) => void

/** Where the native side hangs its one function on the page. */
const native = 'phoneBridge.exec'

/** False in a plain browser. */
export const hasPhone = (): boolean => onPage<Native>(native) !== undefined

/** For plugins that answer more than once, and for page scripts with callbacks of their own. */
export function listenToPhone(service: string, action: string, args: unknown[], success: Heard, failure: Heard): void {
  const call = onPage<Native>(native)
  if (call) call(success, failure, service, action, args)
  else failure(new Error(`No phone bridge for ${service}.`))
}

/** Calls a native plugin that may have to wait for its user. Rejects with what the plugin says, or when there is no phone. */
export const callPhone = (service: string, action: string, args: unknown[] = []): Promise<unknown> =>
  new Promise((succeed, fail) => listenToPhone(service, action, args, succeed, fail))

export const patience = 5000
/** As long a plugin that has said nothing isn't asked the same: each menu would wait for it again. */
const rest = 300_000
const silentUntil = new Map<string, number>()

/** For plugins that know their answer. Some never give it, where a phone doesn't let them, and nobody could sign in there. */
export async function askPhone(service: string, action: string, args: unknown[] = []): Promise<unknown> {
  const name = [service, action, ...args].join('.')
  if (performance.now() < (silentUntil.get(name) ?? 0)) throw new Error(`${name} has been silent.`)
  silentUntil.set(name, 0)
  // However late: the phone was busy.
  const answer = callPhone(service, action, args).finally(() => silentUntil.delete(name))
  return within(patience, answer).finally(() => {
    if (silentUntil.has(name)) silentUntil.set(name, performance.now() + rest)
  })
}

/** For calls that nobody waits for. */
export const tellPhone = (service: string, action: string, args: unknown[] = []): void =>
  listenToPhone(
    service,
    action,
    args,
    () => {},
    (reason) => console.error(`${service}.${action}: ${reason}`),
  )

let ready = false
document.addEventListener('deviceready', () => {
  ready = true
})

/** Runs once the phone's plugins can be called; at once where there is no phone. */
export function whenDeviceReady(work: () => void): void {
  let begun = false
  const begin = (): void => {
    if (begun) return
    begun = true
    work()
  }
  if (ready || !hasPhone()) begin()
  else {
    document.addEventListener('deviceready', begin)
    // A quick phone is ready before this script has loaded. A plugin that answers says the same as the event that was missed.
    listenToPhone('Device', 'getDeviceInfo', [], begin, () => {})
  }
}
