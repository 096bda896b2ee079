import { logged } from '../../../kit/log.ts'
import { session } from '../../core/session.ts'
import type { FieldEntry } from '../FieldEntry.ts'
import { type DateManner, fromPicker, toPicker } from '../values/dateText.ts'

interface Target extends Pick<FieldEntry, 'value' | 'choose'> {
  label: string
  /** The first day that is offered. */
  earliest?: string
  /** What gets the focus back: the first input of the panel, where it is not named. */
  input?: HTMLInputElement
  /** The steps in which minutes are offered. */
  minutes?: number
}

/** The device's own picker for a date or a time. It is there only while it is open, for it takes as long to draw as three text fields. */
export function openPicker(panel: Element, manner: DateManner, { label, value, choose, earliest = '', input, minutes }: Target): void {
  const text = input ?? panel.querySelector('input')
  const picker = document.createElement('input')
  Object.assign(picker, {
    type: manner.picker,
    className: 'picker',
    tabIndex: -1,
    ariaLabel: label,
    value: toPicker(value, manner),
    min: toPicker(earliest, manner),
  })
  if (minutes && manner.picker !== 'date') picker.step = String(minutes * 60)
  const giveBack = (): void => {
    if (document.activeElement === picker) text?.focus({ preventScroll: true })
  }
  picker.addEventListener('change', () => {
    choose(fromPicker(picker.value, manner))
    // Pickers with wheels tell of every turn, and so do those for times.
    if (manner.picker === 'date' && session.device.platform !== 'IOS') giveBack()
  })
  picker.addEventListener('keydown', ({ key }) => {
    if (key === 'Enter' || key === 'Escape') giveBack()
  })
  picker.addEventListener('blur', () => picker.remove())
  panel.append(picker)
  picker.focus({ preventScroll: true })
  // Phones open it with the focus; others have to be asked.
  logged('dateBox', 'openPicker', () => picker.showPicker?.())
}
