import { debug, logged } from '../../../kit/log.ts'
import { offer, onPage } from '../../../kit/window.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { session } from '../../core/session.ts'
import { imageContent } from '../window.ts'

/** A column of the record that says how it ended, the value that it has then, and the one that it has now. */
type End = [column: string, value: string, columnValue: string]
type Ends = [...confirm: End, ...cancel: End, ...close: End]
export type ObjActions = [refId: string, objName: string, refSeries: string, x: number, y: number, ...Ends]

/** A page with such markup. */
interface Flow {
  /** Whether the user sees it: others may be open behind it. */
  isShown(): boolean
  createObjActions(...given: ObjActions): void
}

const flows = new Set<Flow>()

export function hearObjActions(flow: Flow, until: AbortSignal): void {
  flows.add(flow)
  until.addEventListener('abort', () => flows.delete(flow))
}

const small = 'showObjAction'

/** Closes the small menu that stands open, if one does. */
export const closeObjActionDiv = (): void => document.querySelector(`.${small}`)?.classList.remove(small)

/** Given an element: the small menu that the server has drawn behind it. Given a record and how it ended: what can be done with it. */
function showObjActions(...given: [Element] | ObjActions): void {
  const [button] = given
  if (!(button instanceof HTMLElement)) {
    for (const flow of flows) if (flow.isShown()) flow.createObjActions(...(given as ObjActions))
    return
  }
  const menu = button.nextElementSibling
  const isOpen = menu?.classList.contains(small)
  closeObjActionDiv()
  if (!(menu instanceof HTMLElement) || isOpen) return
  Object.assign(menu.style, { top: `${button.offsetTop + 5}px`, left: `${button.offsetLeft - 127}px` })
  menu.classList.add(small)
}

function showObjActionsInClient(...given: [refId: string, objName: string, refSeries: string, ...Ends, event: MouseEvent]): void {
  const [refId, objName, refSeries, ...rest] = given
  const [ends, { clientX, clientY, detail, target }] = [rest.slice(0, -1) as Ends, rest.at(-1) as MouseEvent]
  debug(`showObjActionsInClient [${refId}] [${refSeries}] [${clientX}, ${clientY}]`)
  // A press by key has no place.
  const { left: x, top: y } = detail || !(target instanceof Element) ? { left: clientX, top: clientY } : target.getBoundingClientRect()
  showObjActions(refId, objName, refSeries, x, y, ...ends)
}

/** Opens what stands behind a header, or closes it. */
export function openAccordion(header: HTMLElement): void {
  const opens = header.getAttribute('expanded') !== 'true'
  for (const other of document.querySelectorAll('.accordion.active')) other.classList.remove('active')
  header.classList.toggle('active', opens)
  header.nextElementSibling?.classList.toggle('show', opens)
  header.setAttribute('expanded', String(opens))
  header.ariaExpanded = String(opens)
  if (opens)
    logged(
      'ZynTransFlow',
      'openAccordion',
      () => showAttachments(header),
      (error) => void ZynAlert.showAlert(error),
    )
}

/** Where the page can show them. */
export function showAttachments(header: Element): void {
  const [object, id, refSeries] = ['objName', 'refId', 'refSer'].map((name) => header.getAttribute(name)?.trim() ?? '')
  // Records of two objects may have the same id.
  const place = header.nextElementSibling?.querySelector(`[id="${CSS.escape(`attachImageDiv${id}`)}"]`)
  const draw = onPage<(request: Record<string, unknown>) => Element | undefined>('getAttachmentsPluginUI')
  const image = imageContent()
  if (!place || !draw || !image) return
  const view = draw({
    OBJ_NAME: object,
    REF_SER: refSeries,
    REF_ID: id,
    HOST_URL: session.server.hostUrl,
    DOC_TYPE: 'Attachments',
    UI: 'V',
    THUMBNAIL_WIDTH: '50px',
    THUMBNAIL_HEIGHT: '50px',
    MAX_WIDTH: '260px',
    LAYOUT: 'T',
    MIN_REQUIRED: 0,
    MAX_ALLOWED: 5,
    CONTENT_TYPE: [image],
    IS_HOSTED_MODE: true,
  })
  place.replaceChildren(...(view ? [view] : []))
}

/** In place of a picture that doesn't come: the first letter of its user. */
function createDynamicImage(userName: string, image: Element): void {
  const place = image.parentElement
  const [initial] = userName.trim()
  if (!place) return
  if (!initial) place.hidden = true
  else {
    place.textContent = initial
    place.classList.add('dynamicImgDiv')
  }
}

/** For the server's markup, which is drawn after this. */
offer({
  openAccordion,
  createDynamicImage,
  showObjActions,
  showObjActionsInClient,
  hideObjActionDiv: (element: Element) => element.parentElement?.classList.remove(small),
})
