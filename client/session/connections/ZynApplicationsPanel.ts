import { html, type TemplateResult } from 'lit'
import chevronRight from 'lucide-static/icons/chevron-right.svg?raw'
import pencil from 'lucide-static/icons/pencil.svg?raw'
import trash from 'lucide-static/icons/trash-2.svg?raw'
import unplug from 'lucide-static/icons/unplug.svg?raw'
import { icon } from '../../../kit/icon.ts'
import type { Content, WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { isRedirect } from '../../core/redirect.ts'
import { isReplaced } from '../../core/requests/sessionMark.ts'
import { openScreen } from '../../core/screens.ts'
import { onTablet, session } from '../../core/session.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { companyLogo } from '../companyLogo.ts'
import { signIn } from '../signIn.ts'
import { WayInPage } from '../WayInPage.ts'
import { applicationMark } from '../workplace/applicationMark.ts'
import { codeAmongTwins } from '../workplace/codeAmongTwins.ts'
import { storedConnections } from './connections.ts'
import { openConnection } from './openConnection.ts'
import { removeConnection } from './removeConnection.ts'
import { applicationOf, descriptionOf, isMistakable, prefixOf, type StoredConnection, serverOf } from './StoredConnection.ts'
import { text } from './texts.ts'

interface Tile {
  key: string
  record: StoredConnection
  /** Made once: its picture comes from the phone. */
  mark: HTMLElement
}

/** Once a run the tile opens that its user is most likely to want. */
let isFirstList = true

/** What a user finds who comes back: the connections on this device, the one that was used last before the others. */
export class ZynApplicationsPanel extends WayInPage {
  private readonly logo = onTablet() ? companyLogo() : undefined
  /** The tile that the user has opened, until he stands on its first page or is back here. */
  private opening?: Tile
  /** The first tile opens by itself. */
  private isUnasked: boolean
  private isEdited = false

  constructor(
    private tiles: Tile[],
    from?: WallToWallPanel,
  ) {
    super(text.connections, from)
    if (this.logo) this.element.classList.add('sign-in')
    const isWanted = tiles.length === 1 || isFirstList || isRedirect(session.redirectPath)
    const records = tiles.map(({ record }) => record)
    // Somebody may have added a namesake at a server of his own: the user must see to which one he gives his password.
    const isClear = records[0] !== undefined && !isMistakable(records[0], records)
    // When a colleague has signed in in another page, his session isn't taken away by a tile that opens by itself.
    this.isUnasked = isWanted && isClear && !signIn.left && !isReplaced()
    isFirstList = false
  }

  override enter(): void {
    super.enter()
    const [first] = this.tiles
    if (this.isUnasked && first) void this.open(first)
  }

  protected draw(): Content {
    const add = (): void => void openScreen('login', { hosted: session.hostedMode, connection: 'new' }, this)
    const edit = (): void => {
      this.isEdited = !this.isEdited
      this.refresh()
    }
    // A sign-in that is under way would lead away from whatever else the user begins.
    const isBusy = this.opening !== undefined
    this.setHeader(html`<button class="button" ?disabled=${isBusy} @click=${add}>${text.addNew}</button>`)
    this.setHeaderAt(
      this.tiles.length
        ? html`<button class="button" ?disabled=${isBusy} @click=${edit}>${this.isEdited ? text.done : text.edit}</button>`
        : '',
      2,
    )
    // A single tile that opens by itself is shown only to a user who comes back from it.
    const isSeen = !this.isUnasked || this.tiles.length > 1
    return html`${this.logo && html`<div class="hero">${this.logo}</div>`}
      <div class="tiles">${isSeen ? this.tiles.map((tile) => this.drawTile(tile)) : null}</div>
      ${this.tiles.length ? null : html`<div class="empty errlabel">${icon(unplug)}${text.noConnections}</div>`}`
  }

  private drawTile(tile: Tile): TemplateResult {
    const { curDescrLable = '', curUser } = tile.record
    const records = this.tiles.map(({ record }) => record)
    const server = isMistakable(tile.record, records) ? serverOf(tile.record) : ''
    const twinCode = codeAmongTwins(applicationOf(tile.record), records.map(applicationOf))
    // Where the server has no label, the code stands before the description.
    const code = curDescrLable.includes(twinCode) ? '' : twinCode
    const name = `${curDescrLable} (${curUser})`
    const words = html`${tile.mark}<span>
        <span class="descriptionLbl" id=${`ZynApplication_${curDescrLable}`}>${curDescrLable}</span>
        <span class="applicationDescLabel">${detailOf(tile.record)}</span>
        ${code && html`<span class="applicationDescLabel">${code}</span>`}
        <span class="applicationDescLabel">${curUser}</span>
        ${server && html`<span class="applicationDescLabel">${server}</span>`}
      </span>`
    if (!this.isEdited)
      return html`<button class="row tile" aria-busy=${this.opening === tile} @click=${() => this.open(tile)}>${words}${icon(chevronRight)}</button>`
    return html`<div class="row tile">
      ${words}
      <button class="button" aria-label="${text.setting}: ${name}" @click=${() => this.change(tile)}>${icon(pencil)}</button>
      <button class="button" aria-label="${text.remove}: ${name}" @click=${() => this.remove(tile)}>${icon(trash)}</button>
    </div>`
  }

  /** A second tap changes nothing while the first is being followed. */
  private async open(tile: Tile): Promise<void> {
    if (this.opening) return
    this.opening = tile
    this.refresh()
    await openConnection(tile.key, this)
    this.opening = undefined
    this.isUnasked = false
    this.refresh()
  }

  private change({ key }: Tile): void {
    session.connectionKeyPrefix = prefixOf(key)
    void openScreen('login', { hosted: session.hostedMode, connection: 'edit' }, this)
  }

  private async remove({ key }: Tile): Promise<void> {
    if (!(await removeConnection(key))) return
    const stored = await storedConnections()
    this.tiles = this.tiles.filter((tile) => stored.has(tile.key))
    this.isEdited &&= this.tiles.length > 0
    this.refresh()
  }
}

/** What the label leaves out: many labels hold the whole description. */
function detailOf(record: StoredConnection): string {
  const description = descriptionOf(record)
  if (!description) return (record.selectedAppName ?? '') + text.noDescription
  return record.curDescrLable?.includes(description) ? '' : `(${description})`
}

export async function open(from: WallToWallPanel | undefined): Promise<ZynApplicationsPanel> {
  if (await ZynStorage.getItem('signedOut')) signIn.left ??= 'heard'
  const last = ZynStorage.getLocalItem('curConnection')
  const tiles = [...(await storedConnections())].map(([key, record]) => ({
    key,
    record,
    mark: applicationMark(record.selectedAppName ?? ''),
  }))
  const isLast = ({ key }: Tile): number => (prefixOf(key) === last ? 0 : 1)
  return new ZynApplicationsPanel(
    tiles.sort((one, other) => isLast(one) - isLast(other)),
    from,
  )
}
