import { html } from 'lit'
import search from 'lucide-static/icons/search.svg?raw'
import x from 'lucide-static/icons/x.svg?raw'
import { icon } from '../../../../kit/icon.ts'
import { text } from '../../texts.ts'
import type { Content } from '../WallToWallPanel.ts'

interface Search {
  /** Of the box, and of what stands around it. */
  id: string
  panelId: string
  /** What can be searched for, or where. */
  label?: string
  drawing?: string
  hidden?: boolean
  /** How many have been found; empty while nothing is looked for. */
  found?: string
  /** On every key. */
  find(typed: string): void
  /** Ends the search, where there is something to end; the box is empty by then. */
  end?: (box: HTMLInputElement) => void
  /** Stands in the box as long as nothing is looked for. */
  beside?: Content
}

/** A box to search with, whose answer follows every key. */
export function SearchField({
  id,
  panelId,
  label = text.search,
  drawing = search,
  hidden = false,
  found = '',
  find,
  end,
  beside,
}: Search): Content {
  const clear = ({ currentTarget }: Event): void => {
    const box = (currentTarget as Element).closest('.search')!.querySelector('input')!
    box.value = ''
    end?.(box)
  }
  return html`<div id=${panelId} class="search" role="search" ?hidden=${hidden}>
    ${icon(drawing)}
    <input id=${id} type="text" inputmode="search" enterkeyhint="search" autocomplete="off" aria-label=${label} placeholder=${label}
      @input=${({ target }: Event) => find((target as HTMLInputElement).value)} />
    <span class="found" role="status">${found}</span>
    ${end ? html`<button type="button" class="button" aria-label=${text.endSearch} @click=${clear}>${icon(x)}</button>` : beside}
  </div>`
}
