/*
 * Fills the sections of a workflow record's page with markup from the server. The page registers
 * itself first as the current place; the two functions offered to the server's markup then look
 * for their elements inside it, and do without when there is none. `load` shows waiting rows, asks
 * for the section, and puts in either the cleaned answer or a failure with a way to try again.
 */
import { html, render } from 'lit'
import { debug } from '../../../kit/log.ts'
import { waitingRows } from '../../../kit/rows/waitingRows.ts'
import { cleanMarkup } from '../../../kit/texts/markup.ts'
import { offer, onPage } from '../../../kit/window.ts'
import { type Section, section } from '../../../wire/workflow/section.ts'
import { drawFailure } from '../../core/frame/lists/drawEmpty.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import { ask } from '../../core/requests/ask.ts'
import { session } from '../../core/session.ts'
import { text } from '../texts.ts'
import { getWorkflowValues } from '../window.ts'
import { makeAccordion } from './accordion.ts'

/** The first section; its headings open the others. */
export const firstSection = 'TransInfoDiv'

/** Where sections are shown: the page of a record that the user came to last. */
interface Place {
  element: HTMLElement
  left: AbortSignal
}
let place: Place | undefined

export function showSectionsIn(page: Place): void {
  place = page
  page.left.addEventListener('abort', () => {
    // A newer page may have taken the place before this one is left. If B is shown after A, the
    // end of A must not clear B.
    if (place === page) place = undefined
  })
}

/**
 * Searches inside the current page only, so the same id elsewhere in the document isn't hit.
 * Escaping keeps ids with special characters from breaking the selector.
 */
const find = (id: string): HTMLElement | null => place?.element.querySelector<HTMLElement>(`#${CSS.escape(id)}`) ?? null

/** "<section>__<object>__<event>__<series>__<id>"; what it leaves out is that of the record on the page. */
export function setWorkflowInnerDiv(
  workflowId: string,
  refId: string,
  refSer: string,
  objName: string,
  lineNo: string,
  createDate: string,
  expanderId: string,
): void {
  // Parts that are missing become empty strings. From "A__B" come `div` A and `object` B; series
  // and id fall back to the arguments, while `event` stays empty.
  const [div = '', object = '', event = '', series = '', id = ''] = workflowId.split('__')
  const asked: Section = {
    div,
    event,
    obj_name: object.trim() || objName,
    ref_ser: series.trim() || refSer,
    ref_id: id.trim() || refId,
    line_no: lineNo,
    create_date: createDate,
  }
  const expander = find(expanderId)
  if (place && expander) void load(place, expander, asked)
  else debug(`ZynSignDetail :: setWorkflowInnerDiv :: there is no [${expanderId}]`)
}

/** The server fills the element afterwards, so nothing stays bound in it. */
function fill(element: HTMLElement, content: Content): void {
  // lit keeps its state on the container it renders into. A new one each time keeps that state off
  // `element`, whose children are replaced from outside lit.
  const drawn = document.createElement('div')
  render(content, drawn)
  element.replaceChildren(drawn)
}

/**
 * Works with the page it was given, not with `place`: an answer that comes after another page has
 * registered still belongs to the page that asked.
 */
async function load(page: Place, expander: HTMLElement, asked: Section): Promise<void> {
  expander.ariaBusy = 'true'
  fill(expander, html`${waitingRows(1)}`)
  const answer = await ask(section, asked, { busy: false, signal: page.left })
  expander.ariaBusy = null
  if (answer.kind === 'reply') {
    if (answer.reply) expander.replaceChildren(cleanMarkup(answer.reply))
    else fill(expander, html`<p>${text.sectionEmpty}</p>`)
    // Done after the markup is in, as the answer may bring headings of its own.
    makeAccordion(page.element, 'container1', 'h2', 400)
    if (expander.id === firstSection) addTaggingOption(expander, asked.obj_name, asked.ref_id, asked.ref_ser, session.user.userID)
    return
  }
  const reason = 'message' in answer ? answer.message : ''
  fill(
    expander,
    drawFailure(text.sectionMissing, () => void load(page, expander, asked), { more: reason }),
  )
}

/** For the server's markup: asks for a section when its heading, or the picture beside it, is tapped for the first time. */
function innerDivFunction(
  workflowId: string,
  expanderDivID = '',
  hiddenDivID = '',
  toggleImgId = '',
  expanderContainerName = '',
  toggleElementName = '',
  toggleSpeed: number | string = '',
): void {
  const expander = expanderDivID || 'expanderDiv'
  const { wf_refId, wf_refSrs, wf_objName, wf_lineNo, wf_createDate } = getWorkflowValues()
  setWorkflowInnerDiv(workflowId, wf_refId, wf_refSrs, wf_objName, wf_lineNo, wf_createDate, expander)
  for (const id of [expander, hiddenDivID || 'hideDiv']) find(id)?.style.removeProperty('display')
  const toggle = find(toggleImgId || 'calanderIcn')
  // Without its handler the picture doesn't ask for the section again.
  toggle?.removeAttribute('onclick')
  // Both an empty string and 0 lead to a speed of 400.
  if (place) makeAccordion(place.element, expanderContainerName || 'container1', toggleElementName || 'h2', Number(toggleSpeed || 400))
}

offer({ setWorkflowInnerDiv, innerDivFunction })

type Tagger = new (element: HTMLElement, options: Record<string, string>) => { init(): void }

/** Where the page has the suite's tagger, users can mark what they read. */
function addTaggingOption(element: HTMLElement, object = '', refId = '', refSeries = '', user = ''): void {
  const HTMLTagger = onPage('vetra.tagging.HTMLTagger') as unknown as Tagger | undefined
  if (!HTMLTagger) return
  const options = {
    OBJ_NAME: object,
    REF_SER: refSeries,
    REF_ID: refId,
    USER_ID: user,
    HTTP_STORAGE_END_POINT: 'vetra/HTMLTaggingStorageEndPoint',
    HOST_URL: onPage<() => string>('_getHostURL')?.() ?? '',
    ELEMENT_ID: firstSection,
  }
  debug(`addTaggingOption options ${JSON.stringify(options)}`)
  new HTMLTagger(element, options).init()
}
