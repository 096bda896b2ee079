import { onPage } from '../../kit/window.ts'

type Native = (
  success: (answer: unknown) => void,
  failure: (error: unknown) => void,
  service: string,
  action: string,
  args: unknown[],
) => void

/** Where the native side hangs its one function on the page. */
const native = 'phoneBridge.exec'

/** False in a plain browser. */
export const hasPhone = (): boolean => onPage<Native>(native) !== undefined

/** Calls a native plugin. Rejects with what the plugin says, or when there is no phone. */
export function callPhone(service: string, action: string, args: unknown[] = []): Promise<unknown> {
  return new Promise((succeed, fail) => {
    const call = onPage<Native>(native)
    if (call) call(succeed, fail, service, action, args)
    else fail(new Error(`No phone bridge for ${service}.`))
  })
}

let ready = false
document.addEventListener('deviceready', () => {
  ready = true
})

/** Runs once the phone's plugins can be called; at once where there is no phone. */
export function whenDeviceReady(work: () => void): void {
  if (ready || !hasPhone()) work()
  else document.addEventListener('deviceready', work, { once: true })
}
