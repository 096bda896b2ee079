import { onPage } from '../../kit/window.ts'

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

/** Calls a native plugin. Rejects with what the plugin says, or when there is no phone. */
export const callPhone = (service: string, action: string, args: unknown[] = []): Promise<unknown> =>
  new Promise((succeed, fail) => listenToPhone(service, action, args, succeed, fail))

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
