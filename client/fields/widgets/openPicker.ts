import { openPicker as open } from '../../../kit/inputs/openPicker.ts'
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

/** The device's picker for a date or a time in the server's format. */
export const openPicker = (panel: Element, manner: DateManner, { value, choose, earliest = '', minutes, ...more }: Target): void =>
  open(panel, {
    ...more,
    type: manner.picker,
    value: toPicker(value, manner),
    earliest: toPicker(earliest, manner),
    ...(minutes && manner.picker !== 'date' && { step: minutes * 60 }),
    choose: (picked) => choose(fromPicker(picked, manner)),
    // Pickers with wheels tell of every turn, and so do those for times.
    turns: manner.picker !== 'date' || session.device.platform === 'IOS',
  })
