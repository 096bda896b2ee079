import type { EntryHolder } from '../../../kit/openEntries.ts'
import { endOfPage } from '../../../kit/popups/overPages.ts'
import { openPopup } from '../../../kit/popups/popup.ts'

/** What is entered in a form, whoever opens it. */
export const formEntries = new WeakMap<Element, EntryHolder>()

/** What closes the popup around a form. */
const popups = new WeakMap<HTMLElement, () => void>()

/**
 * Shows a form of a plugin over the page in sight, or over the one whose end is given; what it gives back closes it. A form that would lose
 * something stops the event "cancel" of Escape, and asks its user.
 */
export function openForm(form: HTMLElement, until = endOfPage(), closed = (): void => {}): () => void {
  const entry = {
    // Page scripts have an element into which the form comes later.
    get hasEntry() {
      return [form, ...form.children].some((one) => formEntries.get(one)?.hasEntry)
    },
  }
  // A page may place one late that has shown itself already.
  popups.get(form)?.()
  const close = openPopup(form, {
    glass: 'bgGlass',
    dismiss: () => form.dispatchEvent(new Event('cancel', { cancelable: true })) && leaveForm(form),
    until,
    entry,
  })
  popups.set(form, close)
  const end = (): void => {
    closed() // first: what stood behind the form gets the focus back
    close()
  }
  form.addEventListener('close', end, { once: true })
  until?.addEventListener('abort', () => leaveForm(form), { once: true })
  return () => leaveForm(form)
}

/** For the buttons of a form that end it, whoever has opened it. */
export const leaveForm = (form: HTMLElement): void => void form.dispatchEvent(new Event('close'))
