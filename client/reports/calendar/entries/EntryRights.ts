import { isOnline } from '../../../../bridges/phone/network.ts'
import { calendarRights } from '../../../../wire/calendar/calendarRights.ts'
import { ZynAlert } from '../../../core/frame/popups/ZynAlert.ts'
import { type Answer, ask, type Manner } from '../../../core/requests/ask.ts'
import { text } from '../../texts.ts'

export type Letters = ReadonlySet<string>

/** What the user may do with entries of each object: "E" edit, "V" view, "A" add, "D" delete. Each is asked about once. */
export class EntryRights {
  readonly #known = new Map<string, Letters>()

  constructor(
    private readonly calendar: string,
    private readonly until: AbortSignal,
  ) {}

  /** Nothing: nobody knows, and the user has been told so. */
  async getRightsChars(object: string): Promise<Letters | undefined> {
    const known = this.#known.get(object)
    if (known) return known
    const answer = await this.#ask(object)
    if ('message' in answer) await ZynAlert.showAlert(text.rightsFailed + answer.message)
    return answer.kind === 'reply' ? answer.reply : undefined
  }

  /** Has the phone know them before its user needs them: there may be no network then. */
  prepare(object: string): void {
    if (object && isOnline()) void this.#ask(object, { busy: false, unattended: true })
  }

  async #ask(object: string, manner: Manner = {}): Promise<Answer<Letters>> {
    const keep = `${this.calendar}_${object}_actionList`
    const asked = { calendar: this.calendar, entries: object }
    const answer = await ask(calendarRights, asked, { ...manner, keep, fresh: true, signal: this.until })
    if (answer.kind !== 'reply') return answer
    const letters = new Set(answer.reply.map(({ id }) => id))
    // Without a network those of the last time hold.
    if (!answer.stored) this.#known.set(object, letters)
    return { ...answer, reply: letters }
  }
}
