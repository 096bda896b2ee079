import { listenToPhone, tellPhone } from './bridge.ts'

type EventName = 'loadstart' | 'loadstop' | 'exit'
interface BrowserEvent {
  type: EventName
  url?: string
}
type Listener = (event: BrowserEvent) => unknown

/** A browser window over the client, for pages that aren't its own. */
export class InAppBrowser {
  private readonly listeners = new Map<EventName, Listener>()

  constructor(url: string, options: string) {
    const heard = (event: unknown): unknown => this.listeners.get((event as BrowserEvent).type)?.(event as BrowserEvent)
    listenToPhone('InAppBrowser', 'open', [url, '_blank', options], heard, (reason) => {
      console.error(`The in-app browser did not open: ${reason}`)
      heard({ type: 'exit' })
    })
  }

  addEventListener(name: EventName, listener: Listener): void {
    this.listeners.set(name, listener)
  }

  close(): void {
    tellPhone('InAppBrowser', 'close')
  }
}
