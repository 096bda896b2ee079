import { session } from '../../core/session.ts'
import { setCurrentFocusField } from '../window.ts'

/** In a browser, scripts of the page want to know which field the user is in. */
export function onFocusORonBlurLoadAutoInvokeLink({ target }: FocusEvent): void {
  const field = target instanceof Element && target.getAttribute('fieldid')
  if (field && session.page.callerInterface === 'BROWSER') setCurrentFocusField(field)
}
