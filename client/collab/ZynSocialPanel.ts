/*
 * Shows a list of three places where colleagues write to each other and opens the one that is
 * touched. Each entry carries a fixed name under which its page is noted, and by that name a page
 * already in sight is found again and its row marked. `open` is the way in from a redirect: it
 * leads to the list, to a group on top of the list, or to a group alone.
 */
import { html } from 'lit'
import chevron from 'lucide-static/icons/chevron-right.svg?raw'
import circle from 'lucide-static/icons/circle-user-round.svg?raw'
import user from 'lucide-static/icons/user.svg?raw'
import users from 'lucide-static/icons/users.svg?raw'
import { icon } from '../../kit/icon.ts'
import { readArray } from '../../kit/texts/readObject.ts'
import { noteOpened, pageBelow, shownPage } from '../core/frame/besideMenu.ts'
import { ZynTouchEntry } from '../core/frame/gestures/ZynTouchEntry.ts'
import { openSection, SectionPanel } from '../core/frame/SectionPanel.ts'
import type { Content, WallToWallPanel } from '../core/frame/WallToWallPanel.ts'
import type { Screens } from '../core/screens.ts'
import { text as frame } from '../core/texts.ts'
import { showUser } from '../device/showUser.ts'
import { ZynMyCirclePanel } from './circles/ZynMyCirclePanel.ts'
import { me } from './groups/rights.ts'
import { ZynColaboratePanel } from './groups/ZynColaboratePanel.ts'
import type { GivenDocument } from './posts/WriteBox.ts'
import { ZynMySpace } from './posts/ZynMySpace.ts'
import { text } from './texts.ts'

interface Entry {
  name: string
  title: string
  drawing: string
  make(below: WallToWallPanel): WallToWallPanel
}

/** Where colleagues talk: one's own space, one's groups and circles. */
export class ZynSocialPanel extends SectionPanel {
  constructor(from?: WallToWallPanel) {
    super(frame.social, 'Social', from)
    showUser(this)
  }

  /**
   * `name` is the key for `shownPage` and `noteOpened`, `title` is what the user reads. `open`
   * below uses 'My Groups' as well, so the two have to stay the same.
   */
  readonly #entries: readonly Entry[] = [
    {
      name: 'My Space',
      title: text.mySpace,
      drawing: user,
      make(below) {
        // Asked when the entry is opened, not when the list is made, so the space belongs to
        // whoever is the user then.
        const { id, name } = me()
        return new ZynMySpace(text.mySpace, below, id, name)
      },
    },
    { name: 'My Groups', title: text.myGroups, drawing: users, make: (below) => new ZynColaboratePanel(below) },
    { name: 'My Circle', title: text.myCircle, drawing: circle, make: (below) => new ZynMyCirclePanel(below) },
  ]

  /** What is in sight beside the menu already stays as it is. */
  #open({ name, make }: Entry): void {
    const page = shownPage(name) ?? make(pageBelow(this))
    noteOpened(page, name)
    page.enter()
  }

  protected draw(): Content {
    // The entries are made anew at each drawing, and the mark for the current page is only as
    // fresh as the last one.
    return html`<div class="list">${this.#entries.map((entry) => {
      const words = html`<span class="mark square solid">${icon(entry.drawing)}</span><span><strong>${entry.title}</strong></span>${icon(chevron)}`
      const { element } = new ZynTouchEntry(words, () => this.#open(entry))
      element.classList.add('row', 'short')
      element.ariaCurrent = shownPage(entry.name) ? 'page' : null
      return element
    })}</div>`
  }
}

/** What a redirect path brings to be shared: ids and names, a list each. */
function readShared(documents?: string, files?: string): GivenDocument[] {
  // The two lists belong together by position. With the ids 7 and 8 and the single name "a.pdf", 7
  // is called "a.pdf" and 8 goes by its id; names beyond the last id are dropped.
  const names = readArray(files).map(String)
  return readArray(documents)
    .map(String)
    .map((id, index) => ({ id, name: names[index] ?? id }))
}

export function open(from: WallToWallPanel | undefined, { group, documents, files, isAlone }: Screens['social']): WallToWallPanel {
  // A group alone gets no page below it and no section, and documents from the path aren't passed
  // on.
  if (group && isAlone) return new ZynColaboratePanel(undefined, { group, documents: [], isAlone })
  const page = openSection('M_Social', from, (below) => new ZynSocialPanel(below))
  if (!group) return page
  const groups = new ZynColaboratePanel(pageBelow(page), { group, documents: readShared(documents, files) })
  // Noted under the name of its entry, so that the list can mark the row and find this page again.
  // It isn't entered here but handed to the caller.
  noteOpened(groups, 'My Groups')
  return groups
}
