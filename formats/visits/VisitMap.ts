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
import { readVisits, type Visit, writeVisit } from './visitData.ts'

/** For the address of a pin that was tapped, in milliseconds: all else is there. */
const longestWait = 2000
/** In pixels. */
const longText = 140

/** Who has been where: numbered pins that tell of themselves at a tap, where people were last, and where this phone is. */
export class VisitMap {
  readonly #visits: readonly Visit[]
  readonly #lastPlaces: readonly Place[]
  readonly #sheet: Promise<Transform | undefined>
  #here?: Place
  #open?: { visit: Visit; content: DocumentFragment; hasClose: boolean }
  /** The pin that was tapped last: what another one tells comes too late. */
  #wanted?: Visit

  constructor(
    private readonly map: StreetMap,
    data: string,
    sheet: string,
  ) {
    const { visits, lastPlaces } = readVisits(data)
    this.#visits = visits
    this.#lastPlaces = lastPlaces
    this.#sheet = logged('VisitMap', 'readSheet', () => readSheet(sheet)) ?? Promise.resolve(undefined)
    this.#draw()
    map.lookAtAll([...visits.map(({ place }) => place), ...lastPlaces])
  }

  get isEmpty(): boolean {
    return this.#visits.length + this.#lastPlaces.length === 0
  }

  /** Where this phone is. A map that shows nothing else goes there. */
  showHere(place: Place): void {
    this.#here = place
    this.#draw()
    if (this.isEmpty) this.map.look(place)
  }

  close(): void {
    this.#wanted = undefined
    this.#open = undefined
    this.#draw()
  }

  async #tell(visit: Visit): Promise<void> {
    this.#wanted = visit
    const address = visit.hasLocality ? await within(longestWait, findAddress(visit.place)).catch(() => undefined) : undefined
    const draw = await this.#sheet
    const markup = draw && (await logged('VisitMap', 'tell', () => draw(writeVisit(visit, address))))
    if (!markup || this.#wanted !== visit) return
    const content = cleanMarkup(markup)
    const [closing, texts, fades] = ['iw-title-closeiw', 'iw-content', 'iw-bottom-gradient'].map((style) => [
      ...content.querySelectorAll<HTMLElement>(`.${style}`),
    ])
    for (const one of closing!) one.addEventListener('click', () => this.close())
    this.#open = { visit, content, hasClose: closing!.length > 0 }
    this.#draw()
    // Over the end of a text that can be seen whole there is nothing to fade.
    if (texts!.every(({ offsetHeight }) => offsetHeight < longText)) for (const one of fades!) one.hidden = true
  }

  #draw(): void {
    const pins = this.#visits.map((visit, index): Pin => {
      const { place, label } = visit
      const content = this.#open?.visit === visit ? this.#drawWindow(this.#open) : undefined
      return { ...place, name: fillIn(text.visit, label || index + 1), label, window: content, tap: () => void this.#tell(visit) }
    })
    const marks = this.#lastPlaces.map((place): Pin => ({ ...place, name: text.lastPlace, mark: drawMark(text.lastPlace, icon(user)) }))
    const here = this.#here && { ...this.#here, name: text.here, mark: drawMark(text.here) }
    this.map.showPins([...pins, ...marks, ...(here ? [here] : [])])
  }

  readonly #drawWindow = ({ content, hasClose }: { content: DocumentFragment; hasClose: boolean }): unknown => {
    const close = html`<button type="button" class="iw-title-closeiw button" aria-label=${text.close} @click=${() => this.close()}>${icon(x)}</button>`
    return html`${hasClose ? nothing : close}${content}`
  }
}

const drawMark = (name: string, drawing?: unknown): unknown =>
  html`<span class=${drawing ? 'mapMark' : 'mapMark here'} role="img" aria-label=${name}>${drawing}</span>`
