import { logged } from '../../kit/log.ts'
import type { AttachedDocument } from '../../wire/documents/documentXml.ts'

/** What rooms tell those above and beside them. */
export interface News {
  /** The user stands on his first page. */
  'signed in': object
  /** The server has let in a user who had come in without a network: it can be asked now for what each sign-in brings. */
  'signed in late': object
  'signed out': object
  /** His last connection was taken off this device. `owner`: under which name the phone has kept what is his. */
  'user removed': { owner: string }
  /** As the phone's page reports it. */
  'network changed': object
  /** On a slow network it comes after those who waited for it have gone on without. */
  'component host loaded': object
  /**
   * An action has changed a record on the server; `column` is the field that it has set, where that is known. Calendars and the like ask
   * for their records anew. Without `keys` there may be a new record, and nobody knows which.
   */
  'records changed': { object: string; keys: string; column?: string; value?: string }
  /**
   * `summary`: the finished record as XML, for the feed that shows its row; empty where the server has sent none. `stored`: its id in
   * `client/offline`, where it has waited on this phone.
   */
  'transaction finished': { object: string; key: string; summary: string; stored?: string }
  /** A document has come to a record, or gone. `key`: of the record. */
  'documents changed': { object: string; key: string; added?: AttachedDocument; removed?: AttachedDocument }
  /** What waits for the user's signature, or what is known of it. */
  'inbox changed': object
  /** Stored transactions have come, gone, been refused, or are opened or closed. */
  'offline list changed': object
  /** Sending stored transactions has begun or ended, or has come a step further. */
  'sending changed': object
  /**
   * A daily report was stored on this phone ("A") or deleted ("D"): today's dashboard shows its calls. `id` names it as long as it waits here,
   * whatever day its user gives it.
   */
  'daily report stored': { letter: 'A' | 'D'; details: string; id?: string }
  /** The phone has worked out anew what a day's reports come to. */
  'figures of the day changed': object
  /** A silent notification names data models that are newer on the server. */
  'data models changed': { notification: string }
  /** `status`: the line to show while data models are fetched; empty at the end. */
  'data models loading': { status: string }
}

const listeners = new Map<keyof News, Set<(what: never) => void>>()

export function tell<Name extends keyof News>(name: Name, what: News[Name]): void {
  // A listener that fails stops neither the teller nor the other listeners.
  for (const listener of [...(listeners.get(name) ?? [])]) logged('news', name, () => (listener as (what: News[Name]) => void)(what))
}

export function hear<Name extends keyof News>(name: Name, listener: (what: News[Name]) => void, until: AbortSignal): void {
  if (until.aborted) return
  const all = listeners.get(name) ?? new Set()
  listeners.set(name, all.add(listener))
  until.addEventListener('abort', () => all.delete(listener), { once: true })
}
