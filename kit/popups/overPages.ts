import type { EntryHolder } from '../openEntries.ts'
import { moveLayer, nextLevel, removeLayer } from './layers.ts'

/** Any page, for whoever draws pages. */
interface Page {
  readonly element: Element
  /** Ends with it. */
  readonly left: AbortSignal
}

interface Standing {
  /** The pages that could be seen when it was opened: it stands over all of them. */
  over: ReadonlySet<Page>
  entry?: EntryHolder
  /** The page that it has given way to, beside its own. */
  by?: Page
  /** What had the focus in it, and how far it was scrolled: out of the document both are lost. */
  focused?: HTMLElement
  scrolled: readonly (readonly [Element, number])[]
}

/** Popups that belong to pages. */
const standing = new Map<HTMLElement, Standing>()
let seen: ReadonlySet<Page> = new Set()
let current: Page | undefined
const pages = new WeakMap<AbortSignal, Page>()

/** The end of the page to which the user has come; pages of others have none. */
export const endOfPage = (): AbortSignal | undefined => current?.left

/** `until`: the end of its page. Where another has covered that meanwhile, it waits for its user to come back. */
export function standOver(layer: HTMLElement, until: AbortSignal, entry?: EntryHolder): void {
  const page = pages.get(until)
  const isLate = page && !page.element.isConnected
  const one: Standing = { over: isLate ? new Set([page]) : seen, scrolled: [], entry }
  standing.set(layer, one)
  if (isLate) giveWay(layer, one, current)
}
/** Whether something stands half entered in a popup over this page, also while that has given way. */
export const hasEntryOver = (page: Page): boolean => [...standing.values()].some(({ over, entry }) => over.has(page) && entry?.hasEntry)
export const forgetStanding = (layer: HTMLElement): unknown => standing.delete(layer)

/**
 * The user has come to `page`; `inSight` are all pages that he sees now. What is open over other pages would cover it: it gives way, and
 * comes back with its own page, as it was.
 */
export function turnPopups(page: Page, inSight: readonly Page[]): void {
  seen = new Set(inSight)
  current = page
  pages.set(page.left, page)
  for (const [layer, one] of standing) {
    // What was opened before any page stands over none.
    if (!one.over.size) continue
    if (!one.over.has(page)) giveWay(layer, one, page)
    // On a tablet its page may never have been covered: it waits until the other one is gone.
    else if (!layer.isConnected && !(one.by && seen.has(one.by))) comeBack(layer, one)
  }
}

/** The user has gone back to a page that he could see all the time: what has given way over it comes back. */
export function bringPopupsBack(page: Page): void {
  for (const [layer, one] of standing) if (one.over.has(page) && !layer.isConnected) comeBack(layer, one)
}

function giveWay(layer: HTMLElement, one: Standing, by?: Page): void {
  one.by = [...one.over].some((page) => seen.has(page)) ? by : undefined
  if (!layer.isConnected) return
  const { activeElement } = document
  one.focused = activeElement instanceof HTMLElement && layer.contains(activeElement) ? activeElement : undefined
  one.scrolled = [...layer.querySelectorAll('*')].filter(({ scrollTop }) => scrollTop > 0).map((element) => [element, element.scrollTop])
  removeLayer(layer)
}

function comeBack(layer: HTMLElement, one: Standing): void {
  one.by = undefined
  // On a tablet pages come back one after another, as behind a login: the next one is its own, too.
  one.over = new Set([...one.over, ...seen])
  moveLayer(layer, nextLevel())
  document.body.append(layer)
  for (const [element, scrollTop] of one.scrolled) element.scrollTop = scrollTop
  const box = layer.lastElementChild as HTMLElement
  const isField = one.focused?.matches('input, textarea, select') // it would open the keyboard
  ;((!isField && one.focused) || box).focus({ preventScroll: true })
}
