import folder from 'lucide-static/icons/folder.svg?raw'
import { icon } from '../../kit/icon.ts'
import type { ExplorerMenuEntry } from '../../wire/explorer.ts'
import { menuIcon } from '../device/images.ts'
import { CustomMenuImage } from '../objects/CustomMenuImage.ts'
import { isFolder } from './openObject.ts'

/** How an entry is known at a glance: by the server's drawing; until that has come, and where there is none, by its initials. */
export function entryMark(entry: ExplorerMenuEntry): HTMLElement {
  const { element } = new CustomMenuImage('', { name: entry.title })
  element.classList.add('favaAndOptionMenuImg')
  if (isFolder(entry)) element.replaceChildren(icon(folder))
  if (entry.icon.trim()) void showDrawing(element, entry.icon)
  return element
}

/** The server has a drawing for those that are missing. */
async function showDrawing(mark: HTMLElement, file: string): Promise<void> {
  for (const name of [file, 'errMenu.png']) {
    const drawing = Object.assign(new Image(), { src: await menuIcon(name), alt: '', className: 'icon menuImg favaAndOptionMenuImage' })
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
