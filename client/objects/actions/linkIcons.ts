import ban from 'lucide-static/icons/ban.svg?raw'
import chart from 'lucide-static/icons/chart-column.svg?raw'
import check from 'lucide-static/icons/check.svg?raw'
import copy from 'lucide-static/icons/copy.svg?raw'
import download from 'lucide-static/icons/download.svg?raw'
import eye from 'lucide-static/icons/eye.svg?raw'
import lock from 'lucide-static/icons/lock.svg?raw'
import pencil from 'lucide-static/icons/pencil.svg?raw'
import plus from 'lucide-static/icons/plus.svg?raw'
import printer from 'lucide-static/icons/printer.svg?raw'
import arrow from 'lucide-static/icons/square-arrow-out-up-right.svg?raw'
import trash from 'lucide-static/icons/trash-2.svg?raw'
import workflow from 'lucide-static/icons/workflow.svg?raw'
import zap from 'lucide-static/icons/zap.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { checkNull } from '../../../kit/texts/checkNull.ts'
import { sha256Digest } from '../../../kit/texts/digest.ts'
import type { ActionInfoBean } from '../../../wire/details/ActionInfoBean.ts'
import type { LinkActionInfoBean } from '../../../wire/details/LinkActionInfoBean.ts'
import { menuImagePath } from '../../../wire/menus/menuImage.ts'
import { serverPicture } from '../../device/files/images.ts'
import { isTemplate } from './performAction.ts'

/** By the kind of a link; the server draws those of its own kinds. */
const linkDrawings: Record<string, [drawing: string, style: string]> = {
  1: [eye, 'subheaderActionViewLblView'],
  2: [pencil, 'subheaderActionEditLblView'],
  3: [chart, 'subheaderActionReportLblView'],
  4: [plus, 'subheaderActionAddLblView'],
  6: [workflow, 'subheaderActionProcessLblView'],
}

/** By what an action is called. */
const actionDrawings: Record<string, string> = {
  confirm: check,
  cancel: ban,
  close: lock,
  delete: trash,
  view: eye,
  edit: pencil,
  add: plus,
  new: plus,
  copy,
  download,
  print: printer,
}

export function setIconLabel(link: LinkActionInfoBean, object: string): Node {
  const [drawing, style] = linkDrawings[link.linkType.trim()] ?? []
  const builtIn = icon(drawing ?? arrow) as Element
  builtIn.classList.add(style ?? 'actionIconsViewMode')
  return picture(pathsOf(link, object, !drawing), builtIn)
}

export function getActionImg(action: ActionInfoBean, object: string): Node {
  const drawing = isTemplate(action) ? download : actionDrawings[action.title.trim().toLowerCase()]
  return picture(pathsOf(action, object, !drawing), icon(drawing ?? zap))
}

/** Where the server may have a picture: its own, else one that it makes of the name. Links and actions of known kinds need only the first. */
function pathsOf({ title, image }: { title: string; image: string }, object: string, isUnknown: boolean): string[] {
  const own = checkNull(image).trim()
  const made = menuImagePath({ name: title, objectName: object })
  // All that the server has lies below "vetra", whether it says so or not.
  return own ? [`/vetra/${own.replace(/^\/?(?:vetra\/)?/, '')}`, made] : isUnknown ? [made] : []
}

/** The first of the server's pictures that comes or is kept, or the client's own drawing. */
function picture(paths: string[], builtIn: Node): Node {
  if (!paths.length) return builtIn
  const image = Object.assign(new Image(), { className: 'icon subheaderActionIcons', alt: '' })
  const show = async (): Promise<void> => {
    const path = paths.shift()
    const address = path && (await serverPicture(`${sha256Digest(path)}.png`, path))
    if (address) image.src = address
    else if (path) await show()
    else image.replaceWith(builtIn)
  }
  image.onerror = () => void show()
  void show()
  return image
}
