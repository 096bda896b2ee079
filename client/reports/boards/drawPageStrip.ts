/*
 * Draws the links to the two neighbours of the open page, each with its number and title. A press
 * hands the number of the wanted page to `turn`; nothing is remembered here, so the caller has to
 * draw the strip again with the new `open`.
 */
import { html } from 'lit'
import chevronLeft from 'lucide-static/icons/chevron-left.svg?raw'
import chevronRight from 'lucide-static/icons/chevron-right.svg?raw'
import { icon } from '../../../kit/icon.ts'
import type { DashBoardPage } from '../../../wire/figures/dashboardPages.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import { text } from '../texts.ts'

/** Leads to the pages before and behind the one that is open. Pages are counted from 1. */
export function drawPageStrip(pages: readonly DashBoardPage[], open: number, turn: (page: number) => void): Content {
  if (pages.length < 2) return null
  const link = (number: number, style: string, name: string): Content => {
    // Numbers start at 1 and the array at 0. With page 1 open the link back reads pages[-1], which
    // is undefined, and an empty span takes its place.
    const page = pages[number - 1]
    if (!page) return html`<span></span>`
    const lead = (event: Event): void => {
      // Without this the browser would follow "#" and change the address of the page.
      event.preventDefault()
      turn(number)
    }
    return html`<a class="button nextPrevBorder ${name}" href="#" @click=${lead}>
      ${number < open ? icon(chevronLeft) : null}<span class=${style}>${number}. ${page.title}</span>${number > open ? icon(chevronRight) : null}
    </a>`
  }
  return html`<nav class="turnPage" aria-label=${text.jumpToPage}>
    ${link(open - 1, 'swipePrevPgTitle', 'prevButtonIcon icon-back')}${link(open + 1, 'swipeNxtPgTitle', 'nextButtonIcon icon-next')}
  </nav>`
}
