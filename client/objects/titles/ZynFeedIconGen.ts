import { checkNull } from '../../../kit/texts/checkNull.ts'
import { session } from '../../core/session.ts'
import { CustomMenuImage } from './CustomMenuImage.ts'

export const ZynFeedIconGen = {
  /** The picture of a record or a value; nothing where its words are missing. Without a picture's name its initials stand there. */
  addFeed(
    iconName: string,
    altColumn: string,
    folder: string,
    objectName = '',
    realPath = '',
    isOval = false,
    imageStyle = 'feedIcon',
  ): CustomMenuImage | undefined {
    const alternative = checkNull(altColumn).trim()
    if (!alternative) return undefined
    const name = checkNull(iconName).trim()
    const place = [...folder.split('/'), `${name}.png`].map(encodeURIComponent).join('/')
    const path = name && `${session.server.hostUrl}/vetra/resource/${place}`
    const icon = new CustomMenuImage(path, { name, alternative, objectName, realPath, isOval }, imageStyle)
    icon.element.classList.add('feedImgPnl')
    return icon
  },
}
