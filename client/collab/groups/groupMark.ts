import { initialsOf, showPicture } from '../../../kit/popups/showPicture.ts'
import { documentPath } from '../../../wire/documents/documentPath.ts'
import type { Group } from '../../../wire/social/groups.ts'
import { session } from '../../core/session.ts'

/** The picture of a group or a circle; its initials until it has come, and where there is none. */
export function groupMark({ name, image }: Pick<Group, 'name' | 'image'>, styles = 'mark'): HTMLElement {
  const mark = Object.assign(document.createElement('span'), { className: styles })
  showPicture(mark, initialsOf(name), image && `${session.server.hostUrl}${documentPath(image, 'png')}`)
  return mark
}
