import folder from 'lucide-static/icons/folder.svg?raw'
import key from 'lucide-static/icons/key-round.svg?raw'
import { icon } from '../../../kit/icon.ts'
import type { ExplorerMenuEntry } from '../../../wire/menus/explorer.ts'
import { menuIcon } from '../../device/files/images.ts'
import { CustomMenuImage } from '../../objects/titles/CustomMenuImage.ts'
import { text } from '../texts.ts'
import { isFolder } from './openObject.ts'

/** How something is known at a glance: by the server's drawing; until that has come, and where there is none, by its initials. */
export function objectMark(title: string, file: string): HTMLElement {
  const { element } = new CustomMenuImage('', { name: title })
  if (file.trim()) void showDrawing(element, 'menuImg favaAndOptionMenuImage', [file, 'errMenu.png'])
  return element
}

export function entryMark(entry: ExplorerMenuEntry): HTMLElement {
  const element = objectMark(entry.title, entry.icon)
  element.classList.add('favaAndOptionMenuImg')
  if (isFolder(entry)) element.replaceChildren(icon(folder))
  return element
}

/** The user may do more here than his role allows, for a time. */
export function accessMark(): HTMLElement {
  const element = Object.assign(document.createElement('span'), { className: 'favOptionImg', role: 'img', ariaLabel: text.adHoc })
  element.append(icon(key))
  void showDrawing(element, 'grantAccess', ['grant_access.png'])
  return element
}

/** The first that comes; the server has one for those that are missing. */
async function showDrawing(mark: HTMLElement, style: string, files: string[]): Promise<void> {
  for (const name of files) {
    const drawing = Object.assign(new Image(), { src: await menuIcon(name), alt: '', className: `icon ${style}` })
    const isThere = await drawing.decode().then(
      () => true,
      () => false,
    )
    if (!isThere) continue
    mark.replaceChildren(drawing)
    mark.classList.replace('noImgFound', 'solid')
    return
  }
}
