import { focusable } from '../../../kit/focus.ts'

const canBeFilled = (one: HTMLElement): one is HTMLInputElement => one.matches('input:not([readonly]), select, textarea:not([readonly])')

const isMissing = ({ required, value }: HTMLInputElement): boolean => required && !value.trim()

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
  const next = fields.find(isMissing)
  const target = next ?? (matchMedia('(pointer: fine)').matches ? fields[0] : undefined)
  if (!target) return
  ledTo.add(target)
  target.focus({ preventScroll: target === fields[0] })
}

/** Whoever has chosen a value from a list goes on to the next field of the same row that has to be filled in. Where there is none he stays. */
export function focusAfterChoice(chosenIn: Element): void {
  const row = chosenIn.closest('.freeformColumnContainer, [data-row]')
  const isBehind = (one: Element): boolean => Boolean(chosenIn.compareDocumentPosition(one) & Node.DOCUMENT_POSITION_FOLLOWING)
  const next = row && focusable(row).find((one) => canBeFilled(one) && isMissing(one) && isBehind(one))
  if (!next) return
  ledTo.add(next)
  next.focus()
}
