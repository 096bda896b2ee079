import { checkNull } from '../../kit/texts/checkNull.ts'
import { ZynAlert } from '../core/frame/popups/ZynAlert.ts'

const clean = (text: string | null | undefined): string => checkNull(text).trim()
/** What follows the first so many colons, further ones included. */
const after = (colons: number, text: string): string => text.split(':').slice(colons).join(':').trim()

/** What pages know of an error: a title such as "Error : VTCHK1 : Not possible", or none, and "Description : …". */
export function alertText(title?: string | null, message?: string | null): string {
  const [heading, text] = [clean(title), clean(message)]
  if (heading.split(':').length > 2) return after(2, heading) ? `${after(2, heading)}\n${text}` : text.replaceAll('Description : ', '')
  return !heading && text.includes('Description') && text.includes(':') ? after(1, text) : text
}

export const nativeAlert = (title?: string | null, message?: string | null): void => void ZynAlert.showAlert(alertText(title, message))
