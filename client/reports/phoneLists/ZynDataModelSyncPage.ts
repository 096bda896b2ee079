/*
 * Lists the scopes of data models that are in use on this phone, each with a button that renews
 * it. The rows are read once, when the page is made, and from then on #rows is the only state: a
 * press changes the row it belongs to, and refresh() draws the page again from there. Fetching and
 * keeping are left to ZynDMHandler; the copies are read here only to tell how a failed renewal has
 * ended.
 */
import { html } from 'lit'
import circleAlert from 'lucide-static/icons/circle-alert.svg?raw'
import circleCheck from 'lucide-static/icons/circle-check.svg?raw'
import refresh from 'lucide-static/icons/refresh-cw.svg?raw'
import smartphone from 'lucide-static/icons/smartphone.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { logged } from '../../../kit/log.ts'
import { filtersIn } from '../../../wire/figures/componentData.ts'
import { type Content, WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import type { Screens } from '../../core/screens.ts'
import { scopesInUse } from '../../device/dataModels/refreshList.ts'
import { readCopy, scopeKeyOf } from '../../device/dataModels/scopeCopies.ts'
import { ZynDMHandler } from '../../device/dataModels/ZynDMHandler.ts'
import { drawWaitingEntries, followWaitingEntries } from '../../feeds/menus/waitingEntries.ts'
import { text } from '../texts.ts'

interface Row {
  name: string
  scope: string
  /** "lost": it could not be renewed, and there is none of before. */
  state: keyof typeof notes
}

const notes = { idle: '', running: text.renewing, done: text.renewed, failed: text.notRenewedNow, lost: text.notOnThisPhone }

/** "site=10&day=" as "site: 10". */
const inWords = (scope: string): string =>
  scope.includes('=')
    ? filtersIn(scope)
        .map((pair) => pair.join(': '))
        .join(', ')
    : scope

/**
 * An empty text from readCopy counts as no copy at all.
 */
const isKept = async ({ name, scope }: Row): Promise<boolean> => (await readCopy(name, await scopeKeyOf(name, scope))) !== ''

/** Lists that the phone keeps for a part of its user's work. The server doesn't say when they are out of date: he renews them by hand. */
class ZynDataModelSyncPage extends WallToWallPanel {
  /**
   * Undefined until scopesInUse() has answered. The drawing needs that apart from an empty array:
   * the first shows nothing yet, the second tells the user that there are no scopes.
   */
  #rows?: Row[]

  constructor(from: WallToWallPanel | undefined, title: string) {
    super(title, from)
    followWaitingEntries(this)
    void logged('ZynDataModelSyncPage', 'drawDataModelFeeds', async () => {
      this.#rows = (await scopesInUse()).map((one) => ({ ...one, state: 'idle' }))
      this.refresh()
    })
  }

  protected draw(): Content {
    return html`${drawWaitingEntries(() => this)}${this.#drawDataModelFeeds()}`
  }

  #drawDataModelFeeds(): Content {
    if (!this.#rows) return null
    if (!this.#rows.length)
      return html`<div class="empty">${icon(smartphone)}<strong>${text.noScopes}</strong><span>${text.noScopesHint}</span></div>`
    return html`<h2 class="list-head">${text.syncDataModel}</h2>
      <div class="list">${this.#rows.map((row) => this.#drawRow(row))}</div>`
  }

  #drawRow(row: Row): Content {
    const { name, scope, state } = row
    const isBad = state === 'failed' || state === 'lost'
    const drawing = state === 'done' ? circleCheck : isBad ? circleAlert : refresh
    return html`<div class="row">
      <span class="mainfeedStyle"><strong>${name}</strong>${scope ? html`<small>${inWords(scope)}</small>` : null}<small role="status">${notes[state]}</small></span>
      <button type="button" class="button ${isBad ? 'bad' : ''}" aria-label="${text.refresh} ${name}" ?disabled=${state === 'running'}
        @click=${() => void this.#renew(row)}>${icon(drawing)}</button>
    </div>`
  }

  /**
   * Works on the row object itself, which #rows and the click handler share, so a new state needs
   * no search for its row. "running" is drawn before the request starts and disables this one
   * button; other rows can be renewed meanwhile.
   */
  async #renew(row: Row): Promise<void> {
    row.state = 'running'
    this.refresh()
    const isRenewed = await logged('ZynDataModelSyncPage', 'sync', () => ZynDMHandler.refreshScope(row.name, row.scope))
    // The copy is looked for only after a renewal without success: if one is still there the row
    // ends as "failed", otherwise as "lost". Both leave the button usable for another try.
    row.state = isRenewed ? 'done' : (await isKept(row)) ? 'failed' : 'lost'
    // The user may have left during the wait, and then there is nothing to draw.
    if (!this.left.aborted) this.refresh()
  }
}

export const open = (from: WallToWallPanel | undefined, { object }: Screens['dataModels']): WallToWallPanel =>
  new ZynDataModelSyncPage(from, object.title)
