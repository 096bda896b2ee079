import { openEntries } from '../../kit/openEntries.ts'

/**
 * A browser can load the page anew or go back from it, with all that stands half entered: it asks first. What a tap within the client does
 * needs no question. Links there begin a call or a mail, for which browsers would ask, too, and the client asks by itself before it loads a
 * new build.
 */
export function askBeforeUnload(): void {
  let isTapped = false
  const noteTap = (): void => {
    isTapped = true
    setTimeout(() => (isTapped = false))
  }
  document.addEventListener('click', noteTap, { capture: true })
  addEventListener('beforeunload', (event) => {
    // Older browsers heed nothing else.
    if (!isTapped && openEntries().length) event.returnValue = true
  })
}
