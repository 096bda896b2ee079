import { logged } from '../log.ts'

interface Picking {
  type: 'date' | 'time' | 'datetime-local' | 'month'
  label: string
  /** In the picker's own format, such as "2027-01-05"; so are `earliest` and what `choose` gets. */
  value: string
  earliest?: string
  /** In seconds. */
  step?: number
  choose(picked: string): void
  /** What gets the focus back: the first input of the panel, where it isn't named. */
  input?: HTMLInputElement
  /** The picker is a wheel: it tells of every turn, and stays open. */
  turns?: boolean
}

/** The device's own picker for a date or a time. It is there only while it is open, for it takes as long to draw as three text fields. */
export function openPicker(panel: Element, { type, label, value, earliest = '', step, choose, input, turns }: Picking): void {
  const text = input ?? panel.querySelector('input')
  const picker = document.createElement('input')
  Object.assign(picker, { type, className: 'picker', tabIndex: -1, ariaLabel: label, value, min: earliest })
  if (step) picker.step = String(step)
  const giveBack = (): void => {
    if (document.activeElement === picker) text?.focus({ preventScroll: true })
  }
  picker.addEventListener('change', () => {
    choose(picker.value)
    if (!turns) giveBack()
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
