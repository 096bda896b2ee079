import { calendarRights } from '../../../../wire/calendar/calendarRights.ts'
import { ZynAlert } from '../../../core/frame/ZynAlert.ts'
import { ask } from '../../../core/requests/ask.ts'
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
    // Without a network those of the last time hold.
    const manner = { keep: `${this.calendar}_${object}_actionList`, fresh: true, signal: this.until }
    const answer = await ask(calendarRights, { calendar: this.calendar, entries: object }, manner)
    if (answer.kind !== 'reply') {
      if ('message' in answer) await ZynAlert.showAlert(text.rightsFailed + answer.message)
      return undefined
    }
    const letters = new Set(answer.reply.map(({ id }) => id))
    if (!answer.stored) this.#known.set(object, letters)
    return letters
  }
}
