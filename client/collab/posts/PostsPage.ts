import { html, nothing } from 'lit'
import { repeat } from 'lit/directives/repeat.js'
import previous from 'lucide-static/icons/chevron-left.svg?raw'
import next from 'lucide-static/icons/chevron-right.svg?raw'
import first from 'lucide-static/icons/chevrons-left.svg?raw'
import last from 'lucide-static/icons/chevrons-right.svg?raw'
import images from 'lucide-static/icons/images.svg?raw'
import messages from 'lucide-static/icons/messages-square.svg?raw'
import { isOnline, watchNetwork } from '../../../bridges/phone/network.ts'
import { icon } from '../../../kit/icon.ts'
import { whenNear } from '../../../kit/rows/whenNear.ts'
import { fillIn } from '../../../kit/texts/fillIn.ts'
import { offer } from '../../../kit/window.ts'
import type { Post, PostPlace } from '../../../wire/social/posts.ts'
import { type Announcement, readAnnouncement } from '../../../wire/social/writing.ts'
import { drawFailure } from '../../core/frame/lists/drawEmpty.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { type Content, WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { hear } from '../../core/news.ts'
import { ZynPushChannel } from '../../core/push/ZynPushChannel.ts'
import { onTablet } from '../../core/session.ts'
import { reasonOf } from '../SentOnce.ts'
import { text } from '../texts.ts'
import { drawPost, viewAttachmentPanel } from './drawPost.ts'
import { isLarge, Posts, pageSize, postOf } from './Posts.ts'
import { PullToRefresh } from './PullToRefresh.ts'
import type { WriteBox } from './WriteBox.ts'

/** A button at the foot of such a page, beside those for posts and their documents. */
interface FootButton {
  title: string
  drawing: string
  press(button: Element): void
}

const open = new Set<PostsPage>()

/** A message tells of a post; who has its group open sees it at once. */
function addNotifiationPostClient(message: unknown): void {
  for (const page of open) page.tell(message)
}

offer({ addNotifiationPostClient }, { scriptsOnly: true })

/** What has been written in one place: posts, or only their documents. */
export abstract class PostsPage extends WallToWallPanel {
  protected readonly posts: Posts
  protected writeBox?: WriteBox
  protected footButtons: readonly FootButton[] = []
  readonly #drawn = new Map<Post, HTMLElement>()
  readonly #strips = new Map<Post, HTMLElement>()
  readonly #end = Object.assign(document.createElement('div'), { className: 'more' })
  #showsDocuments = false
  /** Of a large screen; counts from 0. */
  #pageNo = 0

  constructor(title: string, from: WallToWallPanel | undefined, place: PostPlace) {
    super(title, from)
    this.posts = new Posts(place, isLarge(onTablet()), this.left, () => this.refresh())
    this.element.classList.add('collab-userFeedContainer', ...(isLarge(false) ? ['asTable'] : []))
    this.#loadWhenNear()
    new PullToRefresh(this.element, this.left, async () => {
      const why = reasonOf(await this.posts.renew())
      if (why) void ZynAlert.showAlert(why)
    })
    watchNetwork(() => isOnline() && void this.#catchUp(), this.left)
    open.add(this)
    const stop = ZynPushChannel.hear((message) => this.tell(message))
    hear('transaction finished', ({ object }) => object === 'colab_post_client' && void this.posts.renew(), this.left)
    this.left.addEventListener('abort', () => {
      open.delete(this)
      stop()
    })
  }

  /** Takes a message of the server. Only those that announce a new post in this group change the page. */
  tell(message: unknown): void {
    const post = readAnnouncement(String(message ?? ''))
    if (post?.group === this.posts.place.group) this.posts.announce(post)
  }

  /** The user has written `post` here; without one it is listed already. */
  protected posted = (post?: Announcement): void => {
    this.#turn(0)
    if (post) this.posts.announce(post)
  }

  override get hasEntry(): boolean {
    return this.writeBox?.hasEntry ?? false
  }

  protected override askToLeave(): Promise<boolean> {
    return this.writeBox?.isSending ? ZynAlert.confirmLoss(text.onItsWay, text.leave, text.stay) : super.askToLeave()
  }

  protected draw(): Content {
    this.#drawFoot()
    const { all, announced } = this.posts
    if (this.#showsDocuments) {
      const withDocuments = all.filter(({ documents, isDisabled }) => documents.length && !isDisabled)
      return html`<div class="postContentPnl">${repeat(
        withDocuments,
        (post) => post,
        (post) => this.#strip(post),
      )}${this.#drawState(withDocuments.length, text.nothingAttached)}${this.#drawEnd()}</div>`
    }
    const shown = this.posts.wholly ? all.slice(this.#pageNo * pageSize, (this.#pageNo + 1) * pageSize) : all
    const isFirst = this.#pageNo === 0
    return html`<div class="postContentPnl">${this.writeBox?.element}
      ${isFirst ? announced.map((one) => drawPost(postOf(one), { place: this.posts.place, isAnnounced: true, waits: one.isLate && one.needsApproval, until: this.left })) : nothing}
      ${repeat(
        shown,
        (post) => post,
        (post) => this.#drawPost(post),
      )}
      ${this.posts.wholly && all.length > pageSize ? this.#drawPager(Math.ceil(all.length / pageSize)) : nothing}
      ${this.#drawState(all.length + announced.length, text.nothingWritten)}${this.#drawEnd()}</div>`
  }

  /** The end of the list: when the user scrolls near it, older posts are fetched. */
  #drawEnd(): Content {
    const { state, isComplete } = this.posts
    return isComplete || state.kind === 'failed' ? null : this.#end
  }

  #drawPost(post: Post): HTMLElement {
    const known =
      this.#drawn.get(post) ?? drawPost(post, { place: this.posts.place, remove: () => void this.#delete(post), until: this.left })
    this.#drawn.set(post, known)
    return known
  }

  #strip(post: Post): HTMLElement {
    const known = this.#strips.get(post) ?? viewAttachmentPanel(post, this.posts.place, this.left)
    this.#strips.set(post, known)
    return known
  }

  #drawState(count: number, none: string): Content {
    const { state, isComplete } = this.posts
    if (state.kind === 'loading')
      return html`<article class="post" aria-busy="true"><span class="skeleton"></span><span class="skeleton"></span></article>`
    if (state.kind === 'failed') return drawFailure(state.message || text.notLoaded, () => void this.#tryAgain())
    return isComplete && !count ? html`<p class="empty">${none}</p>` : null
  }

  /** Not after a failure: the end is still near then, and without a network one request would follow the other. The user has a button. */
  #loadWhenNear(): void {
    whenNear(this.#end, () => this.posts.state.kind !== 'failed' && void this.posts.loadMore(), this.left)
  }

  /** While there was no network, the server's messages about new posts were missed: the posts are asked for. */
  async #catchUp(): Promise<void> {
    if (this.posts.state.kind === 'failed') await this.#tryAgain()
    else if (this.posts.all.length) await this.posts.renew()
    await this.writeBox?.catchUp()
  }

  async #tryAgain(): Promise<void> {
    await this.posts.loadMore()
    this.#loadWhenNear()
  }

  #turn(to: number): void {
    this.#pageNo = to
    this.refresh()
    this.scroller().scrollTop = 0
  }

  #drawPager(pages: number): Content {
    const button = (name: string, drawing: string, to: number) =>
      html`<button type="button" class="button" aria-label=${name} ?disabled=${to === this.#pageNo || to < 0 || to >= pages} @click=${() => this.#turn(to)}>${icon(drawing)}</button>`
    return html`<nav class="pager" aria-label=${text.pages}>${button(text.first, first, 0)}${button(text.previous, previous, this.#pageNo - 1)}
      <span>${fillIn(text.pageOf, this.#pageNo + 1, pages)}</span>${button(text.next, next, this.#pageNo + 1)}${button(text.last, last, pages - 1)}</nav>`
  }

  #drawFoot(): void {
    const tab = (title: string, drawing: string, isDocuments: boolean) =>
      html`<a href="#" aria-current=${this.#showsDocuments === isDocuments ? 'page' : nothing} @click=${(event: Event) => {
        event.preventDefault()
        if (this.#showsDocuments === isDocuments) return
        this.#showsDocuments = isDocuments
        this.refresh()
      }}>${icon(drawing)}${title}</a>`
    const press = ({ title, drawing, press }: FootButton) =>
      html`<a href="#" role="button" @click=${(event: Event) => {
        event.preventDefault()
        press(event.currentTarget as Element)
      }}>${icon(drawing)}${title}</a>`
    this.setFooter(
      html`<nav class="navigationFooter" aria-label=${this.title}>${tab(text.posts, messages, false)}${tab(text.contents, images, true)}${this.footButtons.map(press)}</nav>`,
    )
  }

  async #delete(post: Post): Promise<void> {
    if (!(await ZynAlert.confirmLoss(text.deleteQuestion, text.delete, text.keep))) return
    const refusal = await this.posts.delete(post)
    if (refusal) await ZynAlert.showAlert(refusal)
  }
}
