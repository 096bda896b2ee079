import { html, nothing } from 'lit'
import { icon } from '../../../kit/icon.ts'
import { onTablet, session } from '../session.ts'
import { text } from '../texts.ts'
import { shownPage } from './besideMenu.ts'
import { menuContainer, sectionPage, wayBack } from './pages.ts'
import { enterSection, getOptionEntries, type Section } from './sections.ts'
import { showMenu } from './showMenu.ts'
import { type Content, WallToWallPanel } from './WallToWallPanel.ts'

/** The page of a section. The others are a tap away, at its foot. */
export abstract class SectionPanel extends WallToWallPanel {
  constructor(
    title: string,
    readonly section: Section['name'],
    from?: WallToWallPanel,
  ) {
    super(title, from)
    if (!from?.from) showMenu(this)
  }

  protected override parentContainer(): HTMLElement {
    return menuContainer()
  }

  override enter(): void {
    session.currentContext = this.section
    super.enter()
  }

  override refresh(): void {
    this.setFooter(this.navigation())
    super.refresh()
  }

  protected override leadBack(): void {
    if (this.from) super.leadBack()
    else this.home()
  }

  private navigation(): Content {
    const entries = getOptionEntries()
    if (entries.length < 2) return null
    const open = (event: Event, name: string): void => {
      event.preventDefault()
      void enterSection(name, this)
    }
    return html`<nav class="navigationFooter" aria-label=${text.sections}>
      ${entries.map(
        ({ name, title, drawing }) =>
          html`<a href="#" aria-current=${name === this.section || shownPage(name) ? 'page' : nothing} @click=${(event: Event) => open(event, name)}>
            ${icon(drawing)}${title}
          </a>`,
      )}
    </nav>`
  }
}

/**
 * The one page of a section, found as it was. A user who comes from his work on a phone, by a notification, gets another page of the
 * section: "Back" leads from there to that work.
 */
export function openSection<Page extends SectionPanel>(
  key: string,
  from: WallToWallPanel | undefined,
  make: (from?: WallToWallPanel) => Page,
): Page {
  const below = from instanceof SectionPanel ? from.from : from
  const first = below && wayBack(below).at(-1)
  return below === first || onTablet() ? sectionPage(key, () => make(first)) : make(below)
}
