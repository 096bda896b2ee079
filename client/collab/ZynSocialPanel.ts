import { html } from 'lit'
import chevron from 'lucide-static/icons/chevron-right.svg?raw'
import circle from 'lucide-static/icons/circle-user-round.svg?raw'
import user from 'lucide-static/icons/user.svg?raw'
import users from 'lucide-static/icons/users.svg?raw'
import { icon } from '../../kit/icon.ts'
import { openSection, SectionPanel } from '../core/frame/SectionPanel.ts'
import type { Content, WallToWallPanel } from '../core/frame/WallToWallPanel.ts'
import { ZynTouchEntry } from '../core/frame/ZynTouchEntry.ts'
import type { Screens } from '../core/screens.ts'
import { text as frame } from '../core/texts.ts'
import { ZynMyCirclePanel } from './circles/ZynMyCirclePanel.ts'
import { me } from './groups/rights.ts'
import { ZynColaboratePanel } from './groups/ZynColaboratePanel.ts'
import type { GivenDocument } from './posts/WriteBox.ts'
import { ZynMySpace } from './posts/ZynMySpace.ts'
import { text } from './texts.ts'

/** Where colleagues talk: one's own space, one's groups and circles. */
export class ZynSocialPanel extends SectionPanel {
  #space?: ZynMySpace
  #circle?: ZynMyCirclePanel

  constructor(from?: WallToWallPanel) {
    super(frame.social, 'Social', from)
  }

  #openSpace(): void {
    const { id, name } = me()
    // Kept for whoever comes back to it.
    if (!this.#space || this.#space.left.aborted) this.#space = new ZynMySpace(text.mySpace, this, id, name)
    this.#space.enter()
  }

  #openCircle(): void {
    if (!this.#circle || this.#circle.left.aborted) this.#circle = new ZynMyCirclePanel(this)
    else void this.#circle.load()
    this.#circle.enter()
  }

  protected draw(): Content {
    const sections = [
      { title: text.mySpace, drawing: user, open: () => this.#openSpace() },
      { title: text.myGroups, drawing: users, open: () => new ZynColaboratePanel(this).enter() },
      { title: text.myCircle, drawing: circle, open: () => this.#openCircle() },
    ]
    return html`<div class="list">${sections.map(({ title, drawing, open }) => {
      const words = html`<span class="mark square solid">${icon(drawing)}</span><span><strong>${title}</strong></span>${icon(chevron)}`
      const { element } = new ZynTouchEntry(words, open)
      element.classList.add('row', 'short')
      return element
    })}</div>`
  }
}

function readList(json = ''): string[] {
  try {
    const list: unknown = JSON.parse(json || '[]')
    return Array.isArray(list) ? list.map(String) : []
  } catch {
    return []
  }
}

/** What a redirect path brings to be shared: ids and names, a list each. */
function readShared(documents?: string, files?: string): GivenDocument[] {
  const names = readList(files)
  return readList(documents).map((id, index) => ({ id, name: names[index] ?? id }))
}

export function open(from: WallToWallPanel | undefined, { group, documents, files, isAlone }: Screens['social']): WallToWallPanel {
  if (group && isAlone) return new ZynColaboratePanel(undefined, { group, documents: [], isAlone })
  const page = openSection('M_Social', from, (below) => new ZynSocialPanel(below))
  return group ? new ZynColaboratePanel(page, { group, documents: readShared(documents, files) }) : page
}
