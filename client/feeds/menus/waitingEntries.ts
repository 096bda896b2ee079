import { html } from 'lit'
import chevron from 'lucide-static/icons/chevron-right.svg?raw'
import circleAlert from 'lucide-static/icons/circle-alert.svg?raw'
import cloudOff from 'lucide-static/icons/cloud-off.svg?raw'
import smartphone from 'lucide-static/icons/smartphone.svg?raw'
import { isOnline, watchNetwork } from '../../../bridges/phone/network.ts'
import { icon } from '../../../kit/icon.ts'
import { fillIn } from '../../../kit/texts/fillIn.ts'
import { isMenuBeside, openPages } from '../../core/frame/pages.ts'
import type { Content, WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { hear } from '../../core/news.ts'
import { makeScreen } from '../../core/screens.ts'
import { session } from '../../core/session.ts'
import { waitingAttachments } from '../../offline/queue/attachments.ts'
import { offlineStore } from '../../offline/queue/offlineStore.ts'
import { currentOwner } from '../../offline/queue/owner.ts'
import { isRefused, listedHere } from '../../offline/queue/queue.ts'
import { waitingElsewhere } from '../../offline/queue/waitingElsewhere.ts'
import { text } from '../texts.ts'

/** The lists that say it themselves, with their objects: beside the menu of a tablet nobody needs to read it twice. */
const lists = new WeakMap<WallToWallPanel, string>()

/**
 * Menus say what waits on this phone, and whether the user must correct something. So does the list of an object: who doesn't find his
 * order there enters it once more.
 */
export function followWaitingEntries(page: WallToWallPanel, object?: string): void {
  if (object) lists.set(page, object)
  const refresh = (): void => {
    if (page.element.isConnected) page.refresh()
  }
  hear('offline list changed', refresh, page.left)
  watchNetwork(refresh, page.left)
  void offlineStore.load()
}

let list: WallToWallPanel | undefined

async function openList(below: WallToWallPanel): Promise<void> {
  if (!list || !openPages().includes(list)) list = await makeScreen('offlineList', {}, below)
  list?.enter()
}

/**
 * The way to the list of these entries, above the page that `below` finds; nothing while there are none, or none of the given object.
 * `rows`: how many of its records are here, for without a network a list has no others.
 */
export function drawWaitingEntries(below: () => WallToWallPanel, object?: string, rows = 0): Content {
  const beside = object || !isMenuBeside() ? [] : openPages().flatMap((page) => lists.get(page) ?? [])
  const isHere = (one: string): boolean => (object ? one === object : !beside.includes(one))
  const entries = listedHere(offlineStore.queue, currentOwner()).filter(({ finish }) => isHere(finish.object))
  // While they are on their way they needn't be spoken of.
  const files = object || session.autoSyncStarted ? 0 : waitingAttachments().length
  const elsewhere = object ? [] : waitingElsewhere()
  const isAway = !isOnline()
  const noNetwork = isAway && !beside.length ? html`<strong>${text.noNetwork}</strong> ` : null
  const lookHere = isAway && rows ? fillIn(text.lookAmongThese, rows) : null
  if (!entries.length && !files && !elsewhere.length)
    return lookHere && html`<div class="banner unsent">${icon(cloudOff)}<span>${noNetwork}${lookHere}</span></div>`
  const refused = entries.filter(isRefused).length
  const open = (event: Event): void => {
    event.preventDefault()
    void openList(below())
  }
  const count = object && isAway && !refused ? countHere(entries.length) : drawCount(entries.length, refused, files)
  const places = elsewhere.map((place) => html`<div>${fillIn(text.waitingElsewhere, place.workplace)} ${place.entries + place.files}</div>`)
  // Banners show line breaks: there are none between these words.
  return html`<a class="banner ${refused ? 'bad' : 'unsent'}" href="#" @click=${open}>
    ${icon(refused ? circleAlert : isAway ? cloudOff : smartphone)}
    <span>${noNetwork}${count} ${lookHere}${places}</span>
    ${icon(chevron)}
  </a>`
}

const countHere = (entries: number): string => (entries === 1 ? text.waitsHere : fillIn(text.waitHere, entries))

function drawCount(entries: number, refused: number, files: number): Content {
  if (refused) return html`<strong>${text.toCorrect} ${refused}</strong> ${text.ofWaiting} ${entries}`
  return entries || files ? html`${entries ? text.waitingHere : text.filesHere} ${entries || files}` : null
}
