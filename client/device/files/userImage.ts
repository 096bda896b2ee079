import { ofUser } from '../../../kit/ofUser.ts'
import { session, type User } from '../../core/session.ts'
import { downloadUserImage } from './images.ts'

/** First letters of the first and the last name. */
function initials(name: string): string {
  const words = name.match(/[\p{L}\p{N}][^\s]*/gu) ?? []
  return [words[0], words.length > 1 ? words.at(-1) : '']
    .map((word) => [...(word ?? '')][0] ?? '')
    .join('')
    .toUpperCase()
}

/** By it page functions find the picture of who has signed in; those of others have none. */
const ownId = 'userImageHbId_initZynuserInfo'

/** Of whoever works here, on covered pages, too: his own picture can change. */
const ownPictures = ofUser(() => new Set<WeakRef<HTMLImageElement>>())

/** The signed-in user has another picture, at this address. */
export function changeOwnPicture(address: string): void {
  for (const picture of ownPictures()) Object.assign(picture.deref() ?? {}, { src: address })
}

/** A user's picture; his initials until it has come, and where there is none. */
export function userImage(user: Pick<User, 'empName' | 'userName' | 'userID'> = session.user): HTMLElement {
  const { empName, userName, userID } = user
  const mark = Object.assign(document.createElement('span'), {
    className: 'mark userImage',
    textContent: initials(empName || userName || userID),
    ariaHidden: 'true', // the name stands beside it, or what a press does
  })
  const picture = Object.assign(new Image(), { id: user === session.user ? ownId : '', alt: '' })
  picture.addEventListener('load', () => mark.replaceChildren(picture))
  if (userID === session.user.userID) ownPictures().add(new WeakRef(picture))
  void downloadUserImage(userID).then((address) => {
    if (address) picture.src = address
  })
  return mark
}
