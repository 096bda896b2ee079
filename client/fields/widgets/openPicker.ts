import { logged } from '../../../kit/log.ts'
import type { FieldEntry } from '../FieldEntry.ts'
import { type DateManner, fromPicker, toPicker } from '../values/dateText.ts'

type Target = Pick<FieldEntry, 'value' | 'choose'>

/**
 * The device's own picker for a date or a time, from `earliest` on. It is there only while it is open, for it takes as long to draw
 * as three text fields.
 */
export function openPicker(panel: Element, manner: DateManner, entry: Target, earliest = ''): void {
  const picker = document.createElement('input')
  Object.assign(picker, {
    type: manner.picker,
    className: 'picker',
    tabIndex: -1,
    value: toPicker(entry.value, manner),
    min: toPicker(earliest, manner),
  })
  picker.addEventListener('change', () => entry.choose(fromPicker(picker.value, manner)))
  picker.addEventListener('blur', () => picker.remove())
  panel.append(picker)
  picker.focus({ preventScroll: true })
  // Phones open it with the focus; others have to be asked.
  logged('dateBox', 'openPicker', () => picker.showPicker?.())
}
