import { ZynAlert } from '../../client/core/frame/popups/ZynAlert.ts'
import type { Found } from '../../kit/maps/maps.ts'
import { text } from '../texts.ts'

const away = 'no network'

/** What the map services couldn't say. Of all places of a route they say the same, so each is told once. */
export class Complaints {
  readonly #told = new Set<string>()

  /** Who has left the map doesn't want to hear of it. */
  constructor(private readonly until: AbortSignal) {}

  /** The user has done something: if that goes wrong, he wants to know. That there is no network he knows by now. */
  begin(): void {
    for (const reason of this.#told) if (reason !== away) this.#told.delete(reason)
  }

  tell(found: Found<unknown>, failed: string): void {
    if (found.kind === 'found' || this.until.aborted) return
    const message = found.kind === 'nothing' ? text.noResult : failed + found.status
    const reason = found.kind === 'failed' && found.status === away ? away : message
    if (!this.#told.has(reason)) void ZynAlert.showAlert(message)
    this.#told.add(reason)
  }
}
