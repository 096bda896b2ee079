import { html } from 'lit'
import { leaveEntry } from '../../../kit/openEntries.ts'
import { writeDate } from '../../../kit/texts/dates.ts'
import type { Group } from '../../../wire/social/groups.ts'
import { FormSheet } from '../../core/frame/popups/FormSheet.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { Descriptor } from '../../fields/Descriptor.ts'
import { LooseForm, plainField } from '../../fields/layout/LooseForm.ts'
import { dateManner, shortDate, toPicker } from '../../fields/values/dateText.ts'
import { text } from '../texts.ts'
import { callMembers } from './callMembers.ts'

interface Entered {
  subject: string
  /** "2027-01-31" and "09:30". */
  day: string
  start: string
  end: string
}

/** Why there can't be such a meeting. */
export function objectionTo({ subject, day, start, end }: Entered, now = new Date()): string {
  const today = writeDate(now, 'yyyy-MM-dd')
  if (!subject.trim()) return text.noSubject
  if (!start || start >= end) return text.endsTooEarly
  if (day < today) return text.dayIsOver
  return day === today && writeDate(now, 'HH:mm') >= start ? text.timeIsOver : ''
}

const field = (name: keyof Entered, label: string, format = '') => plainField(`Detail1.1.${name}`, label, { format })
const fields = {
  subject: field('subject', text.meetingSubject),
  day: field('day', text.date, '[shortdate]'),
  start: field('start', text.startTime, '[time]'),
  end: field('end', text.endTime, '[time]'),
}
const all = Object.values(fields)

/** A meeting for later. */
export class MeetingForm {
  readonly #sheet: FormSheet
  readonly #form: LooseForm
  readonly #first: Readonly<Entered>
  #isSending = false

  constructor(
    private readonly group: Pick<Group, 'id' | 'name'>,
    private readonly until: AbortSignal,
  ) {
    this.#sheet = new FormSheet({ styles: 'meeting', until, dismiss: this.#leave, entry: this })
    this.#form = new LooseForm(this.#sheet.closed, () => {})
    for (const one of all) this.#form.draw(one, one === fields.day ? writeDate(new Date(), shortDate().pattern) : '')
    // Begin and end stand side by side.
    this.#form.draw(fields.day).classList.remove('half')
    this.#first = this.#entered
  }

  /** As the pickers of the device have it. */
  get #entered(): Entered {
    const read = (one: Descriptor): string => toPicker(this.#form.value(one.id), dateManner(one)!)
    return { subject: this.#form.value(fields.subject.id), day: read(fields.day), start: read(fields.start), end: read(fields.end) }
  }

  show(): void {
    const save = (event: SubmitEvent): void => {
      event.preventDefault()
      void this.#save()
    }
    this.#sheet.show(
      text.scheduleLater,
      html`<div class="sheet-head"><h2>${text.scheduleLater}</h2></div>
        <form class="fields" id="meeting" novalidate @submit=${save}>${all.map((one) => this.#form.draw(one))}</form>
        <div class="sheet-foot two"><button type="button" class="button" @click=${this.#leave}>${text.cancel}</button>
          <button type="submit" form="meeting" class="button primary">${text.schedule}</button></div>`,
    )
  }

  get hasEntry(): boolean {
    return JSON.stringify(this.#entered) !== JSON.stringify(this.#first)
  }

  readonly #leave = (): void => void leaveEntry(this, ZynAlert.mayDrop, this.#sheet.close)

  async #save(): Promise<void> {
    const fault = this.#form.findFault(all)
    if (fault) return this.#form.focus(fault.id)
    const entered = this.#entered
    const objection = objectionTo(entered)
    if (objection) return ZynAlert.showAlert(objection)
    if (this.#isSending) return
    this.#isSending = true
    const { subject, day, start, end } = entered
    const at = (time: string): number => new Date(`${day}T${time}`).getTime()
    await callMembers(this.group, { subject, start: at(start), end: at(end) }, this.until, this.#sheet.close)
    this.#isSending = false
  }
}
