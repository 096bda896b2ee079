import { checkNull } from '../../../kit/checkNull.ts'
import { type MenuImage, menuImagePath } from '../../../wire/menus/menuImage.ts'
import { session } from '../../core/session.ts'

export interface Pictured extends MenuImage {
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
    this.element.replaceChildren(this.createInitials(clean(this.about.alternative) || name))
    this.element.classList.add('noImgFound')
    const path = clean(imagePath)
    if (!path) return
    const image = Object.assign(new Image(), { className: this.imageStyle, alt: '' })
    image.onload = () => {
      this.element.replaceChildren(image)
      this.element.classList.remove('noImgFound')
    }
    image.src = this.address(path, clean(name))
  }

  /** "sales order" is SO, "SALES" is S; what has no name goes by its object. */
  createInitials(name: string): HTMLElement {
    const label = document.createElement('span')
    label.ariaHidden = 'true' // the words beside it say it whole
    label.textContent = initials(clean(name)) || initials(clean(this.about.objectName)).slice(0, 1)
    return label
  }

  private address(path: string, name: string): string {
    const objectName = clean(this.about.objectName)
    if (!objectName) return path
    return session.server.hostUrl + (clean(this.about.realPath) || menuImagePath({ ...this.about, name, objectName }))
  }
}

function initials(name: string): string {
  const separator = [' ', '-', '_', ':'].find((sign) => name.includes(sign))
  const parts = separator ? name.split(separator).filter(Boolean) : [name]
  return parts
    .slice(0, 2)
    .map((part) => [...part.toUpperCase()][0] ?? '')
    .join('')
}
