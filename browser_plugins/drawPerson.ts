import user from 'lucide-static/icons/circle-user-round.svg?raw'
import { initialsOf, showPicture } from '../kit/popups/showPicture.ts'
import { profileImagePath } from '../wire/documents/profileImage.ts'
import { hostUrl } from './window.ts'

/** His picture; his initials until it has come, and where there is none. */
export function drawPerson(id: string, name: string): HTMLElement {
  const mark = Object.assign(document.createElement('span'), { className: 'mark userImage' })
  showPicture(mark, initialsOf(name || id), hostUrl() + profileImagePath(id))
  return mark
}

/** For pages that draw people themselves: a picture that can't be had makes way for that of nobody. */
export function forError(image: HTMLImageElement): void {
  image.onerror = null
  image.src = `data:image/svg+xml,${encodeURIComponent(user.replace('currentColor', 'gray'))}`
}
