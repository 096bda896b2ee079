import { session } from '../core/session.ts'
import { downloadUserImage } from './images.ts'

/** First letters of the first and the last name. */
function initials(name: string): string {
  const words = name.match(/[\p{L}\p{N}][^\s]*/gu) ?? []
  return [words[0], words.length > 1 ? words.at(-1) : '']
    .map((word) => [...(word ?? '')][0] ?? '')
    .join('')
    .toUpperCase()
}

/** The signed-in user's picture; his initials until it has come, and where there is none. */
export function userImage(): HTMLElement {
  const { empName, userName, userID } = session.user
  const mark = Object.assign(document.createElement('span'), {
    className: 'mark userImage',
    textContent: initials(empName || userName || userID),
  })
  const picture = Object.assign(new Image(), { id: 'userImageHbId_initZynuserInfo', alt: '' })
  picture.addEventListener('load', () => mark.replaceChildren(picture))
  void downloadUserImage().then((address) => {
    if (address) picture.src = address
  })
  return mark
}
