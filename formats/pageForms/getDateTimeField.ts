import type { DateManner } from '../../client/fields/values/dateText.ts'
import { openPicker } from '../../client/fields/widgets/openPicker.ts'

/** What the letters of a picker's format are in the patterns that we read. */
const letters: Readonly<Record<string, string>> = { d: 'dd', M: 'MMM', m: 'MM', Y: 'yyyy', y: 'yy', H: 'HH', i: 'mm', s: 'ss' }

/** The server's formats that pages of forms may name; any other one counts as the first. */
const formats: Readonly<Record<string, string>> = {
  'dd-MMM-yyyy': 'd-M-Y',
  'dd-mm-yy': 'd-m-y',
  'dd-mm-yyyy': 'd-m-Y',
  'dd/MM/yy': 'd/m/y',
  'MM/dd/yy': 'm/d/y',
  'dd/MM/yy HH:mm:ss': 'd/m/y H:i:s',
  'yyyy-MM-dd HH:mm:ss': 'Y-m-d H:i:s',
  'dd-mm-yyyy HH:mm:ss': 'd-m-Y H:i:s',
  'dd-mm-yy HH:mm:ss': 'd-m-y H:i:s',
  'dd-MMM-yyyy HH:mm:ss': 'd-M-Y H:i:s',
}

const bound = new WeakMap<Element, () => void>()

/** Gives an input of a page a picker for its date, and opens it; not while the page asks for the dates of a filter. */
export function showCalendar(id: string, calendarformat: string, calendarType: string): void {
  const input = document.getElementById(id)
  if (!(input instanceof HTMLInputElement)) return
  const manner: DateManner = {
    pattern: calendarformat.replace(/[a-z]/gi, (letter) => letters[letter] ?? letter),
    picker: calendarType === 'datetime' ? 'datetime-local' : 'date',
  }
  const open = (): void =>
    openPicker(input.parentElement!, manner, {
      input,
      label: input.title || input.name || id,
      value: input.value,
      minutes: 5,
      choose(value) {
        input.value = value
        for (const kind of ['input', 'change']) input.dispatchEvent(new Event(kind, { bubbles: true }))
      },
    })
  const before = bound.get(input)
  if (before) input.removeEventListener('click', before)
  bound.set(input, open)
  input.addEventListener('click', open)
  if (!document.getElementById('filter_date')?.getClientRects().length) open()
}

export function getDateTimeField(id: string, calendarformat?: string | null): void {
  const format = formats[calendarformat ?? ''] ?? 'd-M-Y'
  showCalendar(id, format, format.includes('H') ? 'datetime' : 'date')
}
