import { html } from 'lit'
import waypoints from 'lucide-static/icons/waypoints.svg?raw'
import { focusable } from '../../../kit/focus.ts'
import { logged } from '../../../kit/log.ts'
import { isSameName } from '../../../kit/texts/isSameName.ts'
import { cleanMarkup } from '../../../kit/texts/markup.ts'
import { type LinkedRecord, linkedRecords } from '../../../wire/records/linkedRecords.ts'
import { drawEmpty, drawFailure, drawFailureBeside } from '../../core/frame/lists/drawEmpty.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { type Content, WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { hear, type News } from '../../core/news.ts'
import { type Answer, ask } from '../../core/requests/ask.ts'
import type { Screens } from '../../core/screens.ts'
import { text as objects } from '../../objects/texts.ts'
import { drawSkeletons } from '../list/drawFeedState.ts'
import { type Missing, whyMissing } from '../list/feedLoading.ts'
import { text } from '../texts.ts'
import { type Described, describeObject } from './describeObject.ts'
import { closeObjActionDiv, hearObjActions, type ObjActions, openAccordion, showAttachments } from './pageFunctions.ts'
import { setMenuOptionPanel } from './setMenuOptionPanel.ts'

/** `old`: why the chain could not be had anew, after something had become of one of its records. */
type State = { kind: 'loading' } | { kind: 'chain'; old?: Missing } | { kind: 'alone' } | { kind: 'failed'; why: Missing }

/** The records that belong together with one, as the server draws them, and what can be done with each where it stands. */
export class ZynTransFlow extends WallToWallPanel {
  readonly #panel = Object.assign(document.createElement('div'), { id: 'transFlowPanel', className: 'fromServer' })
  #state: State = { kind: 'loading' }
  #records: readonly LinkedRecord[] = []
  readonly #objects = new Map<string, Promise<Answer<Described>>>()
  /** Of two requests for the chain, and of two taps, the last one counts. */
  #chainAsked = 0
  #menuAsked = 0

  constructor(
    from: WallToWallPanel | undefined,
    private readonly record: Screens['linkedRecords'],
  ) {
    super(text.linkedTransactions, from)
    const { left } = this
    hearObjActions({ isShown: () => this.element.isConnected, createObjActions: (...given) => void this.createObjActions(...given) }, left)
    const changed = ({ object }: { object: string }): void => {
      // A record that stood alone may have a chain by now.
      const names = [record.object.name, ...this.#records.map((one) => one.object)]
      if (names.some((name) => isSameName(name, object))) void this.getTransFlowPanel()
    }
    hear('records changed', changed, left)
    hear('transaction finished', changed, left)
    hear('documents changed', (record) => this.#showDocuments(record), left)
    const tapped = ({ target }: Event): void => {
      if (target instanceof Element && !target.closest('.moreImg')) closeObjActionDiv()
    }
    document.addEventListener('click', tapped, { signal: left })
    this.#name()
    void this.getTransFlowPanel()
  }

  protected draw(): Content {
    const state = this.#state
    if (state.kind === 'loading') return drawSkeletons()
    const again = (): void => void this.getTransFlowPanel()
    if (state.kind === 'chain') return html`${state.old && drawFailureBeside(outdated(state.old), again, state.old)}${this.#panel}`
    if (state.kind === 'alone') return drawEmpty(waypoints, text.noLinked)
    return drawFailure(inWords(state.why), again, state.why)
  }

  /** Asks for the chain, also when something has become of one of its records. */
  async getTransFlowPanel(): Promise<void> {
    const asked = ++this.#chainAsked
    if (this.#state.kind === 'failed') this.#show({ kind: 'loading' })
    const { object, key } = this.record
    const answer = await ask(linkedRecords, { object: object.name, id: key.replace(/:$/, '') }, { busy: false, signal: this.left })
    if (asked !== this.#chainAsked || this.left.aborted) return
    if (answer.kind !== 'reply') {
      const why = whyMissing(answer)
      return this.#show(this.#state.kind === 'chain' ? { kind: 'chain', old: why } : { kind: 'failed', why })
    }
    const { reply } = answer
    this.#records = reply?.records ?? []
    if (reply)
      logged(
        'ZynTransFlow',
        'getTransFlowPanel',
        () => this.#fill(reply.html),
        (error) => void ZynAlert.showAlert(text.exception + error),
      )
    this.#show({ kind: reply ? 'chain' : 'alone' })
    // Whoever taps a record shouldn't have to wait for them.
    for (const one of this.#records) void this.#describe(one)
  }

  /** What stood open stays open, and a user of keys stays where he is. At first the record that he came from is open. */
  #fill(markup: string): void {
    const names = (header: Element): string => JSON.stringify([header.getAttribute('objName'), header.getAttribute('refId')])
    const open = [...this.#panel.querySelectorAll('.accordion[expanded="true"]')].map(names)
    const isFirst = !this.#panel.firstChild
    const focused = focusable(this.#panel).indexOf(document.activeElement as HTMLElement)
    this.#panel.replaceChildren(cleanMarkup(markup))
    for (const header of this.#panel.querySelectorAll<HTMLElement>('.accordion')) {
      const wasOpen = isFirst ? header.ariaCurrent === 'true' : open.includes(names(header))
      if (wasOpen !== (header.getAttribute('expanded') === 'true')) openAccordion(header)
    }
    focusable(this.#panel)[focused]?.focus({ preventScroll: true })
  }

  /** Draws the documents of a record anew, where it stands open in the chain. */
  #showDocuments({ object, key }: News['documents changed']): void {
    for (const header of this.#panel.querySelectorAll('.accordion[expanded="true"]'))
      if (header.getAttribute('objName') === object && header.getAttribute('refId') === key) showAttachments(header)
  }

  /** Opens the menu of one of the records. */
  async createObjActions(...given: ObjActions): Promise<void> {
    const [id, object] = given
    const record = this.#records.find((one) => one.object === object.trim() && one.id === id.trim())
    if (!record) return
    const asked = ++this.#menuAsked
    this.#name(objects.objectDetails)
    const answer = await this.#describe(record)
    if (asked !== this.#menuAsked || this.left.aborted) return
    this.#name()
    if (!this.element.isConnected) return
    if (answer.kind === 'reply') setMenuOptionPanel(this, record, answer.reply, given)
    else if ('message' in answer) await ZynAlert.showAlert(answer.message)
  }

  /** Asked for once, whoever wants to know; anew where no answer came. */
  #describe({ object, title }: LinkedRecord): Promise<Answer<Described>> {
    const known = this.#objects.get(object)
    if (known) return known
    const answer = describeObject(object, title, this.left)
    this.#objects.set(object, answer)
    void answer.then(({ kind }) => kind !== 'reply' && this.#objects.delete(object))
    return answer
  }

  #show(state: State): void {
    this.#state = state
    this.refresh()
  }

  /** The record from which the user came, and what he waits for. */
  #name(wait = ''): void {
    const { object, title } = this.record
    this.addSubHeader(
      html`<div class="totals"><span>${object.title}<strong>${title}</strong></span><span role="status">${wait}</span></div>`,
    )
  }
}

const inWords = ({ isOffline, message }: Missing): string => (isOffline ? text.linkedNeedNetwork : message)
/** Says that the chain is old: without these words an action that was done would seem to have failed. */
const outdated = (why: Missing): string => `${text.linkedOutdated} ${inWords(why)}`

export const open = (from: WallToWallPanel | undefined, record: Screens['linkedRecords']): ZynTransFlow => new ZynTransFlow(from, record)
