/*
 * Draws the start page, a greeting above a list of sections, and leads into a section by a tap or
 * by a path. The rows are made at the first drawing and used again, while the mark for the section
 * on show is set anew each time. `open` takes the start page as its base, works out which section
 * is wanted and falls back to a page it already has when there is none to show.
 */
import { html } from 'lit'
import chevron from 'lucide-static/icons/chevron-right.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { pageBelow, shownPage } from '../../core/frame/besideMenu.ts'
import { ZynTouchEntry } from '../../core/frame/gestures/ZynTouchEntry.ts'
import { menuContainer, sectionPage } from '../../core/frame/pages.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { enterSection, getOptionEntries, makeSection, type Section } from '../../core/frame/sections.ts'
import { showMenu } from '../../core/frame/showMenu.ts'
import { type Content, WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import type { Screens } from '../../core/screens.ts'
import { session } from '../../core/session.ts'
import { showUser } from '../../device/showUser.ts'
import { text } from '../texts.ts'
import { readRedirectPath } from './redirectPath.ts'
import { drawWaitingEntries, followWaitingEntries } from './waitingEntries.ts'

/** The first page after the sign-in: the sections of the client. */
export class ZynOptionsPanel extends WallToWallPanel {
  private rows?: HTMLElement[]

  constructor(title: string) {
    super(title)
    // From here on the page is redrawn, while connected, when the offline list or the network
    // changes, so `draw` must bear being run often.
    followWaitingEntries(this)
    showUser(this)
    showMenu(this)
  }

  protected override parentContainer(): HTMLElement {
    return menuContainer()
  }

  protected draw(): Content {
    // Empty names are passed over as well as missing ones: with both names empty the user's id is
    // shown.
    const { empName, userName, userID } = session.user
    this.addSubHeader(html`<div class="totals"><span>${text.welcome}<strong>${empName || userName || userID}</strong></span></div>`)
    this.rows ??= getOptionEntries().map((entry) => this.rowOf(entry))
    // Rows and sections are matched by place, so the sections must keep the number and order they
    // had at the first drawing.
    for (const [place, { name }] of getOptionEntries().entries()) this.rows[place]!.ariaCurrent = shownPage(name) ? 'page' : null
    // Passed as a function, so the page below is looked up at the tap and not at the drawing.
    return html`${drawWaitingEntries(() => pageBelow(this))}<div class="list">${this.rows}</div>`
  }

  private rowOf({ name, title, style, drawing }: Section): HTMLElement {
    const words = html`<span class="mark square solid ${style}">${icon(drawing)}</span><span><strong>${title}</strong></span>${icon(chevron)}`
    const { element } = new ZynTouchEntry(words, () => enterSection(name, this))
    element.classList.add('row', 'short')
    return element
  }
}

/** The first page, or the section that its name or a notification's path leads to. */
export async function open(from: WallToWallPanel | undefined, { section = '', redirect = '' }: Screens['home']): Promise<WallToWallPanel> {
  const first = sectionPage('M_ZynOptions', () => new ZynOptionsPanel(session.application.title))
  if (!section && !redirect) return first
  // A section named by the path wins over `section`, which counts when the path has no known
  // beginning. "PAG.3" gives "Dashboard" with page 3.
  const { section: name = section, within } = readRedirectPath(redirect)
  const page = await makeSection(name, from ?? first, within)
  if (!page) void ZynAlert.showAlert(text.notInClient)
  return page ?? from ?? first
}
