import { html } from 'lit'
import bell from 'lucide-static/icons/bell.svg?raw'
import x from 'lucide-static/icons/x.svg?raw'
import { isOnline } from '../../../bridges/phone/network.ts'
import { icon } from '../../../kit/icon.ts'
import { clearNotifications, type NotificationLog } from '../../../wire/social/notifications.ts'
import { drawFailureBeside, drawWaiting } from '../../core/frame/lists/drawEmpty.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { type Content, WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { change } from '../../core/requests/change.ts'
import type { MenuEntry, Screens } from '../../core/screens.ts'
import { text } from '../texts.ts'
import { notificationStore } from './notificationStore.ts'

/** What the server has noted for the user, until he clears it; without a network, what this device knows of it. */
export class ZynNotification extends WallToWallPanel {
  #log: readonly NotificationLog[] = []
  #state: 'loading' | 'ready' | 'failed' = 'loading'
  #why = ''

  constructor(
    from: WallToWallPanel | undefined,
    private readonly object: MenuEntry,
  ) {
    super(object.title || text.notifications, from)
    void this.loadNotificationLog()
  }

  private async loadNotificationLog(): Promise<void> {
    const { name: object } = this.object
    this.#state = 'loading'
    this.#log = await notificationStore.read(object)
    this.refresh()
    const answer = isOnline() ? await notificationStore.renew(object) : undefined
    if (this.left.aborted) return
    if (answer?.kind === 'reply') this.#log = answer.reply
    this.#why = answer && 'message' in answer ? answer.message : ''
    this.#state = answer && answer.kind !== 'reply' ? 'failed' : 'ready'
    this.refresh()
  }

  async #clear(log: readonly NotificationLog[]): Promise<void> {
    const ids = log.map(({ msg_id }) => msg_id)
    const { name: object } = this.object
    const answer = await change(clearNotifications, { object, ids }, { signal: this.left, unsure: 'harmless' })
    if (answer.kind === 'reply') {
      this.#log = await notificationStore.remove(object, ids)
      this.refresh()
    } else if ('message' in answer) await ZynAlert.showAlert(answer.message)
  }

  protected draw(): Content {
    const log = this.#log
    this.setHeader(
      log.length
        ? html`<button type="button" class="button clearAllImg" @click=${() => void this.#clear(log)}>${text.clearAll}</button>`
        : null,
    )
    const failure =
      this.#state === 'failed' ? drawFailureBeside(this.#why || text.noNotifications, () => void this.loadNotificationLog()) : null
    if (log.length) return html`${failure}<div class="list">${log.map((entry) => this.#drawRow(entry))}</div>`
    if (this.#state === 'loading') return drawWaiting(3, { isShort: true })
    return failure ?? html`<div class="empty">${icon(bell)}<strong>${text.noNotification}</strong></div>`
  }

  #drawRow(entry: NotificationLog): Content {
    return html`<div class="row short"><span class="mainfeedStyle">${entry.message}</span><button type="button" class="button clearImg"
      id=${entry.msg_id} title=${text.clear} aria-label="${text.clear}: ${entry.message}" @click=${() => void this.#clear([entry])}>${icon(x)}</button></div>`
  }
}

export const open = (from: WallToWallPanel | undefined, { object }: Screens['notifications']): ZynNotification =>
  new ZynNotification(from, object)
