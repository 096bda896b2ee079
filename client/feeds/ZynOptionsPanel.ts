/*
 * Shows the sections a user can enter and leads on whoever arrives with a target. A tapped row and
 * a named section both go through `enterSection`; a redirect path is first read into a section and
 * what to open within it. `open` then compares the current page before and after to decide which
 * page to return.
 */
import { html } from 'lit'
import chevron from 'lucide-static/icons/chevron-right.svg?raw'
import { icon } from '../../kit/icon.ts'
import { currentPage, menuContainer, sectionPage } from '../core/pages.ts'
import type { Screens } from '../core/screens.ts'
import { enterSection, getOptionEntries, type Section } from '../core/sections.ts'
import { session } from '../core/session.ts'
import { type Content, WallToWallPanel } from '../core/WallToWallPanel.ts'
import { ZynAlert } from '../core/ZynAlert.ts'
import { ZynTouchEntry } from '../core/ZynTouchEntry.ts'
import { readRedirectPath } from './redirectPath.ts'
import { text } from './texts.ts'

/** The first page after the sign-in: the sections of the client. */
export class ZynOptionsPanel extends WallToWallPanel {
  protected override parentContainer(): HTMLElement {
    return menuContainer()
  }

  protected draw(): Content {
    // The first of these names that isn't empty is used for the welcome.
    const { empName, userName, userID } = session.user
    this.addSubHeader(html`<div class="totals"><span>${text.welcome}<strong>${empName || userName || userID}</strong></span></div>`)
    const entries = getOptionEntries()
    if (!entries.length) return html`<div class="empty"><span>${text.nothingToOpen}</span></div>`
    return html`<div class="list">${entries.map((entry) => this.rowOf(entry))}</div>`
  }

  private rowOf({ name, title, style, drawing }: Section): Node {
    const words = html`<span class="mark square solid ${style}">${icon(drawing)}</span><span><strong>${title}</strong></span>${icon(chevron)}`
    const { element } = new ZynTouchEntry(words, () => enterSection(name, this))
    element.classList.add('row', 'short')
    return element
  }
}

/** Opens what a notification, a start menu or a link names. */
async function toRedirectPath(path: string, from: WallToWallPanel): Promise<void> {
  const target = readRedirectPath(path)
  // A path that can't be read and a section that can't be entered end in the same message.
  if (!target || !(await enterSection(target.section, from, target.within))) await ZynAlert.showAlert(text.notInClient)
}

export async function open(from: WallToWallPanel | undefined, { section = '', redirect = '' }: Screens['home']): Promise<WallToWallPanel> {
  const first = sectionPage('M_ZynOptions', () => new ZynOptionsPanel(session.application.title))
  if (!section && !redirect) return first
  // Must be read before anything is entered, since the last line tells by it whether the user got
  // anywhere.
  const before = currentPage()
  // If both are given, the redirect wins and the section is ignored.
  if (redirect) await toRedirectPath(redirect, from ?? first)
  else await enterSection(section, from ?? first)
  const now = currentPage()
  // Where that led nowhere, who is at work stays there, and who has just signed in comes to the first page.
  return now && (from || now !== before) ? now : first
}
