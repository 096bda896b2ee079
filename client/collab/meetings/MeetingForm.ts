import { html } from 'lit'
import { writeDate } from '../../../kit/texts/dates.ts'
import type { Group } from '../../../wire/social/groups.ts'
import { FormSheet } from '../../core/frame/FormSheet.ts'
import { ZynAlert } from '../../core/frame/ZynAlert.ts'
import { text } from '../texts.ts'
import { callMembers } from './callMembers.ts'

interface Entered {
  subject: string
  /** As the browser's own boxes have them: "2027-01-31" and "09:30". */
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

/** A meeting for later. */
export class MeetingForm {
  readonly #sheet: FormSheet
  #isSending = false

  constructor(
    private readonly group: Pick<Group, 'id' | 'name'>,
    private readonly until: AbortSignal,
  ) {
    this.#sheet = new FormSheet({ styles: 'meeting', until, dismiss: () => this.#sheet.close() })
  }

  show(): void {
    const box = (name: keyof Entered, label: string, type: string, value = '') =>
      html`<div class="field"><input id="meeting-${name}" name=${name} type=${type} .value=${value} autocomplete="off"><label for="meeting-${name}">${label}</label></div>`
    this.#sheet.show(
      text.scheduleLater,
      html`<div class="sheet-head"><h2>${text.scheduleLater}</h2></div>
        <form class="fields" id="meeting" novalidate @submit=${(event: SubmitEvent) => {
          event.preventDefault()
          void this.#save(event.currentTarget as HTMLFormElement)
        }}>${box('subject', text.meetingSubject, 'text')}${box('day', text.date, 'date', writeDate(new Date(), 'yyyy-MM-dd'))}${box('start', text.startTime, 'time')}${box('end', text.endTime, 'time')}</form>
        <div class="sheet-foot two"><button type="button" class="button" @click=${this.#sheet.close}>${text.cancel}</button>
          <button type="submit" form="meeting" class="button primary">${text.schedule}</button></div>`,
    )
  }

  async #save(form: HTMLFormElement): Promise<void> {
    const entered = Object.fromEntries(new FormData(form)) as unknown as Entered
    const objection = objectionTo(entered)
    if (objection) return ZynAlert.showAlert(objection)
    if (this.#isSending) return
    this.#isSending = true
    const { subject, day, start, end } = entered
    const at = (time: string): number => new Date(`${day}T${time}`).getTime()
    await callMembers(this.group, { subject: subject.trim(), start: at(start), end: at(end) }, this.until, this.#sheet.close)
    this.#isSending = false
  }
}
