import { focusable } from '../../../kit/focus.ts'

const canBeFilled = (one: HTMLElement): one is HTMLInputElement => one.matches('input:not([readonly]), select, textarea:not([readonly])')

/** Inputs to which the client has led its user: whoever leaves one of them without having typed has forgotten nothing. */
export const ledTo = new WeakSet<EventTarget>()

/**
 * The next field that has to be filled in gets the focus. Where there is none, a browser goes to the first that can be changed;
 * on a phone the keyboard would only hide the half of a record that somebody wants to read.
 */
export function focusToNextWidget(form: HTMLElement): void {
  const { activeElement } = document
  if (activeElement?.matches('input, select, textarea')) return
  const fields = focusable(form).filter(canBeFilled)
  const next = fields.find(({ required, value }) => required && !value.trim())
  const target = next ?? (matchMedia('(pointer: fine)').matches ? fields[0] : undefined)
  if (!target) return
  ledTo.add(target)
  target.focus({ preventScroll: target === fields[0] })
}
