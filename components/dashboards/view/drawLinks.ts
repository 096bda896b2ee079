/*
 * Turns the links of a dashboard into buttons and leaves the following of them to the `perform` of
 * the caller. One link becomes a button with its own words, several share a button that opens a
 * list, and none gives `nothing`, which callers can test for. Pictures and icons go through
 * `drawIcon`, words through `titleOf`.
 */
import { html, nothing, type TemplateResult } from 'lit'
import linkDrawing from 'lucide-static/icons/link.svg?raw'
import plus from 'lucide-static/icons/plus.svg?raw'
import { icon } from '../../../kit/icon.ts'
import type { DashboardLinkInfo } from '../../../wire/figures/hosted/dashboards.ts'
import { openOver } from '../../host/openOver.ts'
import { belowServer } from '../../host/serverAddress.ts'

type Perform = (link: DashboardLinkInfo) => void

/**
 * Empty texts are passed over, too: an empty title with the target 'Orders' gives 'Orders', and
 * with neither it is 'Open'.
 */
const titleOf = ({ LinkTitle, TargetObject }: DashboardLinkInfo): string => String(LinkTitle || TargetObject || 'Open')

/** A picture of the server, or a name of the application's icon font, which pages may have. */
function drawIcon({ Image: image }: DashboardLinkInfo, drawing = linkDrawing): TemplateResult {
  const name = String(image ?? '')
  const fallback = html`<span class="def-link-icon ${name}">${icon(drawing)}</span>`
  // A dot or a slash tells a picture from an icon name: 'img/add.png' becomes an image, 'add' a
  // class on the span. A missing image ends here as well, with the drawing alone.
  if (!/[./]/.test(name)) return fallback
  const hide = ({ currentTarget }: Event): void => {
    const picture = currentTarget as HTMLElement
    // Relies on the fallback being the very next element after the image, so nothing may come
    // between them in the template.
    picture.hidden = true
    ;(picture.nextElementSibling as HTMLElement).hidden = false
  }
  const address = /^https?:/.test(name) ? name : belowServer(name)
  return html`<img src=${address} alt="" @error=${hide} /><span class="def-link-icon" hidden>${icon(drawing)}</span>`
}

/** A single link as its words; several behind a button. */
export function drawLinks(links: readonly DashboardLinkInfo[], perform: Perform, until: AbortSignal): TemplateResult | typeof nothing {
  const [first, ...others] = links
  if (!first) return nothing
  if (!others.length)
    return html`<button type="button" class="button dashBoardObjLinkImg" @click=${() => perform(first)}>${drawIcon(first)}${titleOf(first)}</button>`
  const open = ({ currentTarget }: Event): void => {
    // `row` is hoisted, so it can be used here already; `close` is read only at a press, when it
    // has its value.
    const close = openOver(
      { beside: currentTarget as Element, width: 280 },
      { title: 'Links', content: html`<div class="list">${links.map(row)}</div>`, until },
    )
    function row(link: DashboardLinkInfo): TemplateResult {
      const follow = (): void => {
        // The list goes first, so that it is no longer open when the link opens something itself.
        close()
        perform(link)
      }
      return html`<button type="button" class="row short" @click=${follow}>
        ${String(link.FormNo) === '1' ? html`<span class="mark square">${drawIcon(link)}</span>` : nothing}<span>${titleOf(link)}</span>
      </button>`
    }
  }
  return html`<button type="button" class="button dashBoardObjLinkImg" aria-haspopup="dialog" @click=${open}>${icon(linkDrawing)}Links</button>`
}

/** The link by which something is added. */
export const drawAddButton = (link: DashboardLinkInfo | undefined, perform: Perform): TemplateResult | typeof nothing =>
  link
    ? html`<button type="button" class="button round small addLink" aria-label=${titleOf(link)} title=${titleOf(link)} @click=${() => perform(link)}>
        ${drawIcon(link, plus)}
      </button>`
    : nothing
