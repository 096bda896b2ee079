import { html, render } from 'lit'
import imagePlus from 'lucide-static/icons/image-plus.svg?raw'
import { isOnline } from '../../../bridges/phone/network.ts'
import { icon } from '../../../kit/icon.ts'
import { writeDate } from '../../../kit/texts/dates.ts'
import type { Group } from '../../../wire/social/groups.ts'
import { type Announcement, writePost } from '../../../wire/social/writing.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { change } from '../../core/requests/change.ts'
import { session } from '../../core/session.ts'
import { text as frame } from '../../core/texts.ts'
import { mainEdition } from '../documents/mainEdition/mainEdition.ts'
import { onlineEdition } from '../documents/mainEdition/onlineEdition.ts'
import { AttachmentsPlugin } from '../documents/strip/AttachmentsPlugin.ts'
import { drawGiven } from '../documents/strip/drawGiven.ts'
import { isMe, me } from '../groups/rights.ts'
import { SentOnce, type WrittenList } from '../SentOnce.ts'
import { text } from '../texts.ts'

const longest = 500
const most = 10

/** Documents belong to a draft until the post has an id. No two drafts share one. */
const draftNumber = (): string => `TRD${Date.now()}${Math.floor(Math.random() * 1000)}`

export interface GivenDocument {
  id: string
  name: string
}

/** The group, or the space of its user. */
type Place = Pick<Group, 'id' | 'name' | 'needsApproval' | 'isActive' | 'autoDownload'>

/** Where a post is written, with its photos and papers. What was entered stays until the server has given the post its id. */
export class WriteBox {
  readonly element = Object.assign(document.createElement('div'), { id: 'soc-discussion-panel', className: 'write discussion-outer-panel' })
  readonly #input = Object.assign(document.createElement('textarea'), { className: 'post-descr-area', rows: 1 })
  readonly #strip = Object.assign(document.createElement('div'), { className: 'documents' })
  readonly #plugin = new AttachmentsPlugin(onlineEdition)
  readonly #added: HTMLElement
  #given: readonly GivenDocument[] = []
  readonly #sending = new SentOnce(isMe, () => this.#draw())

  /** `posted`: the post is there; without one it is listed already. */
  constructor(
    private group: Place,
    private readonly posts: WrittenList,
    private readonly until: AbortSignal,
    private readonly posted: (post?: Announcement) => void,
    given: readonly GivenDocument[] = [],
  ) {
    Object.assign(this.#input, { placeholder: text.writePost, ariaLabel: text.writePost })
    this.#input.addEventListener('input', () => this.#draw())
    this.follow(group)
    this.#added = this.#makeStrip()
    this.#show(given)
  }

  /** Takes its group as it is now. */
  follow(group: Place): void {
    this.group = group
    this.element.classList.toggle('inactive', !group.isActive)
  }

  /** The server hasn't said yet that it has the post. */
  get isSending(): boolean {
    return this.#sending.isSending
  }

  get hasEntry(): boolean {
    return this.#input.value.trim() !== '' || this.#documents().length > 0
  }

  #documents = (): GivenDocument[] => [...this.#given, ...this.#plugin.attached.map(({ id, name }) => ({ id, name }))]

  #makeStrip(): HTMLElement {
    this.#plugin.init({
      OBJ_NAME: 'colab_post_client',
      REF_SERIES: 'COLPST',
      REF_ID: draftNumber(),
      HOST_URL: session.server.hostUrl,
      IS_HOSTED_MODE: session.hostedMode,
      LAYOUT: 'THUMBNAIL',
      MIN_REQUIRED: 0,
      MAX_ALLOWED: most,
      PLUGIN_MODE: 'MANUAL',
      AUTO_DOWNLOAD: this.group.autoDownload,
      DOC_TYPE: 'Attachments',
      CONTENT_TYPE: ['IMAGE', 'PDF', 'VIDEO', 'ZIP', 'MS_EXCEL'],
      USER_ID: session.user.userID,
    })
    this.#plugin.setDoneHandler(() => this.#draw())
    this.until.addEventListener('abort', () => this.#plugin.dispose(), { once: true })
    return this.#plugin.getAddUI()
  }

  #show(given: readonly GivenDocument[]): void {
    this.#given = given
    const before = given.length ? [drawGiven(onlineEdition, given, session.server.hostUrl)] : []
    this.#strip.replaceChildren(...before, this.#added)
    this.#draw()
  }

  #draw(): void {
    const isOpen = this.hasEntry || this.element.contains(document.activeElement)
    this.element.classList.toggle('open', isOpen)
    const { id, name } = me()
    this.#mark ??= mainEdition.drawPerson(id, name)
    // The box stays where it is: a drawing would take the keyboard from who types.
    render(
      html`${this.#mark}${this.#input}${
        isOpen
          ? html`${this.#strip}<div class="soc-post-btn-Pnl"><button type="button" class="button primary socialPostButton" ?disabled=${this.isSending}
              @click=${() => void this.#post()}>${text.post}</button></div>`
          : html`<button type="button" class="button attachedNewFile" aria-label=${text.addFiles} @click=${() => this.#addFiles()}>${icon(imagePlus)}</button>`
      }`,
      this.element,
    )
  }
  #mark?: HTMLElement

  #addFiles(): void {
    this.#input.focus()
    this.#draw()
    this.#strip.querySelector<HTMLElement>('.attachedNewFile')?.click()
  }

  async #post(): Promise<void> {
    if (this.isSending) return
    const message = this.#input.value
    const length = message.trim().length
    if (!length) return ZynAlert.showAlert(text.noPost)
    if (length > longest) {
      await ZynAlert.showAlert(text.longPost)
      return this.#input.focus()
    }
    // Without a network nobody would know whether the post has left.
    if (!isOnline()) return ZynAlert.showAlert(frame.needsNetwork)
    const { user, server } = session
    const date = writeDate(new Date(), server.applDateTimeFormat || 'dd-MMM-yyyy HH:mm:ss')
    const documents = this.#documents()
    const about = { group: this.group, message, owner: user.empCode, ownerName: user.userName, date, documents }
    // Text and documents rest in their box until the server has them: nothing else waits.
    const answer = await this.#sending.send({
      text: message,
      list: this.posts,
      send: () => change(writePost, about, { busy: false, signal: this.until, unsure: text.maybeArrived }),
      arrived: () => this.#settle(message, documents),
    })
    if (this.until.aborted) return
    if (answer.kind === 'reply') {
      const { id: owner, name: ownerName } = me()
      const { id: group, needsApproval } = this.group
      this.posted({ id: answer.reply, group, message, owner, ownerName, date, needsApproval })
    } else if (answer.kind === 'arrived') this.posted()
    else if ('message' in answer) await ZynAlert.showAlert(answer.message)
  }

  /** The post is there. Who went on writing, or choosing photos, meanwhile begins the next one. */
  #settle(message: string, documents: readonly GivenDocument[]): void {
    if (this.until.aborted) return
    if (this.#input.value === message) this.#input.value = ''
    const isSent = ({ id }: GivenDocument): boolean => documents.some((sent) => sent.id === id)
    if (documents.length) {
      this.#plugin.letGo(isSent)
      this.#plugin.init({ REF_ID: draftNumber() })
      this.#show(this.#given.filter((one) => !isSent(one)))
    }
    this.#draw()
  }

  /** Looks for a post that had no answer. */
  catchUp = (): Promise<void> => this.#sending.catchUp()
}
