import { initialsOf, showPicture } from '../../../kit/popups/showPicture.ts'
import { checkNull } from '../../../kit/texts/checkNull.ts'
import { type MenuImage, menuImagePath } from '../../../wire/menus/menuImage.ts'
import { session } from '../../core/session.ts'

interface Pictured extends MenuImage {
  /** Below the server's address, where the picture lies at a place of its own. */
  realPath?: string
}

const clean = (text?: string): string => checkNull(checkNull(text).trim())

/** A picture from the server; the initials of what it stands for until it has come, and where there is none. */
export class CustomMenuImage {
  readonly element = document.createElement('span')

  /** `imageStyle` is for the picture, once there is one. */
  constructor(
    imagePath: string,
    private readonly about: Pictured,
    private readonly imageStyle = '',
  ) {
    this.element.className = 'mark square'
    this.CreateMenuImage(imagePath, about.name)
  }

  CreateMenuImage(imagePath: string, name: string): void {
    const path = clean(imagePath)
    const initials = this.createInitials(clean(this.about.alternative) || name)
    showPicture(this.element, initials, path && this.address(path, clean(name)), this.imageStyle)
  }

  /** What has no name goes by its object. */
  createInitials(name: string): HTMLElement {
    const label = document.createElement('span')
    label.ariaHidden = 'true' // the words beside it say it whole
    label.textContent = initialsOf(clean(name)) || initialsOf(clean(this.about.objectName)).slice(0, 1)
    return label
  }

  private address(path: string, name: string): string {
    const objectName = clean(this.about.objectName)
    if (!objectName) return path
    return session.server.hostUrl + (clean(this.about.realPath) || menuImagePath({ ...this.about, name, objectName }))
  }
}
