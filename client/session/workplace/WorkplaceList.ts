/*
 * Draws the lists of applications and sites into one lasting element. The data come from
 * Workplaces, which gets draw as its callback, while the class itself keeps only what is unfolded
 * or being edited. Every change sets such a flag and draws everything again, and the marks are
 * reused. Opening is left to the Choices that the owner passes in; only the removal of a
 * connection is done here.
 */
import { html, nothing, render, type TemplateResult } from 'lit'
import check from 'lucide-static/icons/check.svg?raw'
import chevronDown from 'lucide-static/icons/chevron-down.svg?raw'
import trash from 'lucide-static/icons/trash-2.svg?raw'
import { isOnline } from '../../../bridges/phone/network.ts'
import { icon } from '../../../kit/icon.ts'
import { fillIn } from '../../../kit/texts/fillIn.ts'
import type { Application } from '../../../wire/signIn/applications.ts'
import type { Site } from '../../../wire/signIn/sites.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import { session } from '../../core/session.ts'
import { text as menus } from '../../feeds/texts.ts'
import { ownKey } from '../connections/connections.ts'
import { removeConnection } from '../connections/removeConnection.ts'
import type { StoredConnection } from '../connections/StoredConnection.ts'
import { signIn } from '../signIn.ts'
import { applicationMark } from './applicationMark.ts'
import { codeAmongTwins } from './codeAmongTwins.ts'
import { siteMark } from './siteMark.ts'
import { text } from './texts.ts'
import { Workplaces } from './Workplaces.ts'

interface Choices {
  /** `connection`: what the user has left of it on this device. */
  openApplication(application: Application, connection?: StoredConnection): void
  openSite(site: Site): void
}

/** The applications and sites of the signed-in user. The ones in which he works are marked, any other is a tap away. */
export class WorkplaceList {
  readonly element = Object.assign(document.createElement('div'), { className: 'workplaces' })
  private readonly places = new Workplaces(() => this.draw())
  private readonly marks = new Map<string, HTMLElement>()
  private showsSites = false
  /** Connections can be removed. */
  private isEdited = false

  constructor(private readonly choices: Choices) {}

  show(): Promise<void> {
    // Draws at once with what is known already, so the element isn't empty while the lists are
    // loading.
    this.draw()
    return this.places.load()
  }

  draw(): void {
    const { applications, connections } = this.places
    const { isEdited } = this
    // The current application can't be removed. With connections for SFA and WMS and work in SFA
    // there is one to remove; with SFA alone the button is left out.
    const canEdit = [...connections.keys()].some((code) => !isCurrent(code))
    const edit = (): void => {
      // Uses the value from this drawing, and the next drawing makes a new function with the new
      // value.
      this.isEdited = !isEdited
      this.draw()
    }
    const rows = [...applications].flatMap(([group, all]) => all.map((application) => this.drawApplication(application, group)))
    render(
      html`<div class="list-head">
          <h2>${text.application}</h2>
          ${canEdit ? html`<button class="button" @click=${edit}>${isEdited ? text.done : text.edit}</button>` : nothing}
        </div>
        <div class="list">${rows}</div>
        <div class="list-head"><h2>${text.site}</h2></div>
        <div class="list">${this.drawSites()}</div>`,
      this.element,
    )
  }

  private drawApplication(application: Application, group: string): Content {
    const { code, description } = application
    // Twins are sought across all groups, since the same description may occur in two of them.
    const all = [...this.places.applications.values()].flat()
    const stored = this.places.connections.get(code)
    // Without a network there is what the phone has, and that belongs to the site in which the user has worked there.
    const isHere = isOnline() || stored?.selectedSiteCode === session.application.siteCode
    const row = drawRow({
      mark: this.markOf(code),
      title: description || code,
      detail: [group || (description ? '' : text.noDescription), codeAmongTwins(application, all)].filter(Boolean).join(' · '),
      isOpen: isCurrent(code),
      choose: isHere ? () => this.choices.openApplication(application, stored) : undefined,
    })
    // The row is a button itself and can't contain another, so the one for removal stands beside
    // it in a common box.
    return this.isEdited && stored && !isCurrent(code) ? html`<div class="counted">${row}${this.drawRemoval(application)}</div>` : row
  }

  /** The user can't come back to it any more as he used to; here it can still be opened. */
  private drawRemoval({ code, description }: Application): Content {
    const remove = async (): Promise<void> => {
      // The connections are read again only after a removal that took place; otherwise the list
      // stays as it is.
      if (await removeConnection(await ownKey(code))) await this.places.findConnections()
    }
    return html`<button class="button" aria-label="${text.remove}: ${description || code}" @click=${remove}>${icon(trash)}</button>`
  }

  /** The site in which he works, and the others once he asks for them. */
  private drawSites(): Content {
    const { sites } = this.places
    const { siteCode } = session.application
    // Undefined until the sites have arrived, or if the list lacks the current one. All sites then
    // count as others.
    const open = sites.find(({ code }) => code === siteCode)
    const others = sites.filter((site) => site !== open)
    const toggle = (): void => {
      this.showsSites = !this.showsSites
      this.draw()
      // The last child is the list of sites. It has been drawn with its new height by now, so the
      // unfolded rows can be brought into view.
      this.element.lastElementChild?.scrollIntoView({ block: 'nearest', behavior: 'smooth' })
    }
    // While the site itself isn't known, its name comes from the record of the sign-in, and
    // failing that the code is shown.
    const current = { mark: siteMark(open?.siteType), title: open?.description || signIn.record.selectedSiteDescr || siteCode }
    if (!others.length) return drawRow({ ...current, detail: '', isOpen: true })
    // Not marked as open here, because drawRow disables an open row and this one must unfold the
    // others. The number includes the current site: with two others it is three.
    return html`${drawRow({
      ...current,
      detail: fillIn(text.oneOfSites, sites.length),
      isExpanded: this.showsSites,
      choose: toggle,
    })}
    ${this.showsSites ? others.map((site) => this.drawSite(site)) : nothing}`
  }

  private drawSite(site: Site): Content {
    const { code, description, siteType, city } = site
    // A move needs the server, so without a network the row has nothing to call and is drawn as
    // out of reach.
    const choose = isOnline() ? () => this.choices.openSite(site) : undefined
    return drawRow({ mark: siteMark(siteType), title: description || code, detail: city, choose })
  }

  /** Made once: its picture comes from the phone. */
  private markOf(application: string): HTMLElement {
    const known = this.marks.get(application)
    if (known) return known
    const mark = applicationMark(application)
    mark.classList.add('square')
    this.marks.set(application, mark)
    return mark
  }
}

/**
 * Upper and lower case don't count: sfa and SFA are the same application.
 */
const isCurrent = (application: string): boolean => application.toUpperCase() === session.application.conApplNm.toUpperCase()

interface Row {
  mark: Content
  title: string
  detail: string
  isOpen?: boolean
  isExpanded?: boolean
  /** Nothing: it needs a network. */
  choose?: () => void
}

function drawRow({ mark, title, detail, isOpen = false, isExpanded, choose }: Row): TemplateResult {
  // A row that is neither open nor tappable explains itself: the need for a network replaces its
  // detail.
  const second = isOpen || choose ? detail : menus.needsNetwork
  return html`<button
    class="row short ${isOpen || choose ? '' : 'away'}"
    aria-current=${isOpen || nothing}
    aria-expanded=${isExpanded ?? nothing}
    ?disabled=${isOpen || !choose}
    @click=${choose}
  >
    ${mark}<span><strong>${title}</strong>${second && html`<small>${second}</small>`}</span>
    ${isOpen ? icon(check) : isExpanded === undefined ? nothing : icon(chevronDown)}
  </button>`
}
