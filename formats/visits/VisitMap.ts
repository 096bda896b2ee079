/*
 * Turns visits into pins on a street map and opens a window at the pin that is tapped. A tap
 * starts #tell, which waits for the address and the style sheet, puts the finished contents into
 * #open and calls #draw. #draw builds the whole list of pins from the fields each time, so a
 * change is made in the fields first and drawn afterwards. As #tell waits, #wanted decides at its
 * end whether the result still counts.
 */
import { html, nothing } from 'lit'
import user from 'lucide-static/icons/user.svg?raw'
import x from 'lucide-static/icons/x.svg?raw'
import { icon } from '../../kit/icon.ts'
import { logged } from '../../kit/log.ts'
import { findAddress, type Place } from '../../kit/maps/maps.ts'
import type { Pin, StreetMap } from '../../kit/maps/StreetMap.ts'
import { fillIn } from '../../kit/texts/fillIn.ts'
import { cleanMarkup } from '../../kit/texts/markup.ts'
import { readSheet, type Transform } from '../../kit/texts/xslt.ts'
import { within } from '../../kit/within.ts'
import { text } from '../texts.ts'
import { byPlace, readVisits, type Visit, writeVisit } from './visitData.ts'

/** For the address of a pin that was tapped, in milliseconds: all else is there. */
const longestWait = 2000
/** In pixels. */
const longText = 140

/** Who has been where: numbered pins that tell of themselves at a tap, where people were last, and where this phone is. */
export class VisitMap {
  /**
   * Grouped once and then kept: #open and #wanted are compared with these very arrays, so a new
   * grouping would lose the open window.
   */
  readonly #stops: readonly (readonly Visit[])[]
  /** How many visits have no pin. */
  readonly placeless: number
  readonly #lastPlaces: readonly Place[]
  /**
   * Read once and awaited at each tap. If it comes to undefined, no markup is made and a tap opens
   * nothing.
   */
  readonly #sheet: Promise<Transform | undefined>
  #here?: Place
  #open?: { stop: readonly Visit[]; contents: readonly DocumentFragment[]; hasClose: boolean }
  /** The pin that was tapped last: what another one tells comes too late. */
  #wanted?: readonly Visit[]

  constructor(
    private readonly map: StreetMap,
    data: string,
    sheet: string,
  ) {
    const { visits, placeless, lastPlaces } = readVisits(data)
    this.#stops = byPlace(visits, map.isOnePlace)
    this.placeless = placeless
    this.#lastPlaces = lastPlaces
    this.#sheet = logged('VisitMap', 'readSheet', () => readSheet(sheet)) ?? Promise.resolve(undefined)
    this.#draw()
    map.lookAtAll([...visits.map(({ place }) => place), ...lastPlaces])
  }

  /**
   * Visits without a position don't count, so a map with nothing but those still moves to where
   * the phone is.
   */
  get isEmpty(): boolean {
    return this.#stops.length + this.#lastPlaces.length === 0
  }

  /** Where this phone is. A map that shows nothing else goes there. */
  showHere(place: Place): void {
    this.#here = place
    this.#draw()
    if (this.isEmpty) this.map.look(place)
  }

  close(): void {
    // Also stops a #tell that is still waiting, which would otherwise open its window after the
    // closing.
    this.#wanted = undefined
    this.#open = undefined
    this.#draw()
  }

  async #tell(stop: readonly Visit[]): Promise<void> {
    this.#wanted = stop
    const needsAddress = stop.some(({ hasLocality }) => hasLocality)
    // One address serves the whole stop, taken at its first visit. If it fails, the window comes
    // without it.
    const address = needsAddress ? await within(longestWait, findAddress(stop[0]!.place)).catch(() => undefined) : undefined
    const draw = await this.#sheet
    const write = (visit: Visit) =>
      draw && logged('VisitMap', 'tell', () => draw(writeVisit(visit, visit.hasLocality ? address : undefined)))
    const markups = await Promise.all(stop.map(write))
    const contents = markups.flatMap((markup) => (markup ? [cleanMarkup(markup)] : []))
    // Checked after the last wait: if A is tapped and then B, the late answer for A ends here.
    // Without contents, a window that is already open stays.
    if (!contents.length || this.#wanted !== stop) return
    // Gathered before #draw, because a fragment is empty once its nodes have moved into the page.
    const [closing, texts, fades] = ['iw-title-closeiw', 'iw-content', 'iw-bottom-gradient'].map((style) =>
      contents.flatMap((content) => [...content.querySelectorAll<HTMLElement>(`.${style}`)]),
    )
    for (const [index, one] of closing!.entries()) {
      // Several visits in one window may each bring a closing sign; the first one does for all.
      one.hidden = index > 0
      one.addEventListener('click', () => this.close())
    }
    this.#open = { stop, contents, hasClose: closing!.length > 0 }
    // Has to come before the heights are read: outside the page each offsetHeight is 0, and long
    // texts would lose their fade too.
    this.#draw()
    // Over the end of a text that can be seen whole there is nothing to fade.
    if (texts!.every(({ offsetHeight }) => offsetHeight < longText)) for (const one of fades!) one.hidden = true
  }

  #draw(): void {
    const pins = this.#stops.map((stop, index): Pin => {
      const [{ place, label }, ...others] = stop as [Visit, ...Visit[]]
      const content = this.#open?.stop === stop ? this.#drawWindow(this.#open) : undefined
      // A visit without a label goes by the number of its stop, counted from 1. Two visits
      // labelled 7 give the name "Visits 7, 7" and the pin "7+".
      const numbers = stop.map((visit) => visit.label || index + 1).join(', ')
      const name = fillIn(others.length ? text.visits : text.visit, numbers)
      return { ...place, name, label: others.length ? `${label}+` : label, window: content, tap: () => void this.#tell(stop) }
    })
    const marks = this.#lastPlaces.map((place): Pin => ({ ...place, name: text.lastPlace, mark: drawMark(text.lastPlace, icon(user)) }))
    const here = this.#here && { ...this.#here, name: text.here, mark: drawMark(text.here) }
    this.map.showPins([...pins, ...marks, ...(here ? [here] : [])])
  }

  readonly #drawWindow = ({ contents, hasClose }: { contents: readonly DocumentFragment[]; hasClose: boolean }): unknown => {
    const close = html`<button type="button" class="iw-title-closeiw button" aria-label=${text.close} @click=${() => this.close()}>${icon(x)}</button>`
    return html`${hasClose ? nothing : close}<div class="visits">${contents.map((content) => html`<section>${content}</section>`)}</div>`
  }
}

const drawMark = (name: string, drawing?: unknown): unknown =>
  html`<span class=${drawing ? 'mapMark' : 'mapMark here'} role="img" aria-label=${name}>${drawing}</span>`
