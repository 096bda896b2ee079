/*
 * Draws a panel that holds a calendar or a map, depending on the object's type, and steers the
 * arguments that narrow it. Loading asks for rights, setup and the argument form together, and the
 * outcome moves one state field from loading to failed, calendar or map; drawing goes by that
 * field. Applied arguments travel from the form page to the calendar's state, or make the map ask
 * anew. A calendar opens its form in a sheet, while a map has it on the page, where it can be
 * folded away. Requests, form, map and sheets are handed the panel's signal for having been left.
 */
import { html } from 'lit'
import calendarCog from 'lucide-static/icons/calendar-cog.svg?raw'
import map from 'lucide-static/icons/map.svg?raw'
import x from 'lucide-static/icons/x.svg?raw'
import { isOnline, watchNetwork } from '../../../bridges/phone/network.ts'
import { icon } from '../../../kit/icon.ts'
import { type CalendarAction, calendarRights } from '../../../wire/calendar/calendarRights.ts'
import { type CalendarSetup, calendarSetup } from '../../../wire/calendar/calendarSetup.ts'
import type { FormMetadata } from '../../../wire/details/formMetadata.ts'
import type { ServerError } from '../../../wire/refusal.ts'
import { drawFailure } from '../../core/frame/lists/drawEmpty.ts'
import { FormSheet } from '../../core/frame/popups/FormSheet.ts'
import { type Content, WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { ask } from '../../core/requests/ask.ts'
import type { MenuEntry, Screens } from '../../core/screens.ts'
import { text as frame } from '../../core/texts.ts'
import { text } from '../texts.ts'
import { CriteriaMap } from './arguments/CriteriaMap.ts'
import { loadArguments, MZynCalendarPage } from './arguments/MZynCalendarPage.ts'
import { CalendarBoard } from './CalendarBoard.ts'
import { whyNot } from './whyNot.ts'

/**
 * The page stands beside the board or the map because the arguments outlive a single drawing of
 * the form. The arrow in the header also relies on this: it tests for a page to know whether there
 * is anything to open.
 */
type Shown =
  | { kind: 'loading' }
  | { kind: 'failed'; message: string }
  | { kind: 'calendar'; board: CalendarBoard; page: MZynCalendarPage }
  | { kind: 'map'; map: CriteriaMap; page: MZynCalendarPage }

/** A calendar of what the user plans, or a map of what the server knows. Both are about what he says in their arguments. */
class MZynCalendar extends WallToWallPanel {
  #shown: Shown = { kind: 'loading' }
  /**
   * The sheet opened last. It stays here after closing, so whether it is open has to be read from
   * its closed signal, not from the field being set.
   */
  #sheet?: FormSheet
  /** On the page of a map they stand above it. */
  #isOpen = true

  constructor(
    from: WallToWallPanel | undefined,
    private readonly object: MenuEntry,
    private readonly date?: Date,
  ) {
    super(object.title, from)
    void this.#load()
    // A panel that is out of the document when the network returns is passed over here; enter
    // catches up on a failed load later.
    watchNetwork(() => isOnline() && this.element.isConnected && this.#loadMissing(), this.left)
  }

  override get makesWay(): boolean {
    return true
  }

  /** Whoever comes back, also after signing in anew, needn't ask for what was missing. */
  override enter(): void {
    super.enter()
    if (this.#shown.kind === 'calendar') this.#shown.board.retry()
    this.#loadMissing()
  }

  #loadMissing(): void {
    if (this.#shown.kind === 'failed') this.#loadAnew()
  }

  /**
   * An arrow field, since drawFailure gets it as a bare callback. The load sets its state before
   * it first waits, so the refresh right after it already draws the placeholder instead of the old
   * failure.
   */
  #loadAnew = (): void => {
    void this.#load()
    this.refresh()
  }

  async #load(): Promise<void> {
    // Set before the first await, and this keeps loads from overlapping: enter and the network
    // watcher load again only from "failed", so they do nothing while one is running.
    this.#shown = { kind: 'loading' }
    const { name } = this.object
    const manner = { busy: false, signal: this.left, fresh: true } as const
    const [rights, setup, layout] = await Promise.all([
      ask(calendarRights, { calendar: name }, { ...manner, keep: `${name}_actionList` }),
      ask(calendarSetup, { calendar: name }, { ...manner, keep: `${name}_DATA_PROVIDER_DOC` }),
      loadArguments(this.object, this.left),
    ])
    // The user may have left while the answers were on their way; nothing may be built or drawn
    // for a panel that is gone.
    if (this.left.aborted) return
    if (rights.kind === 'reply' && setup.kind === 'reply' && layout.kind === 'reply')
      this.showComponent(rights.reply, setup.reply, layout.reply)
    else {
      // The first reason found wins, in the order rights, setup, arguments. If rights came but
      // setup and arguments both failed, the user reads about the setup.
      const message = whyNot(text.rightsNotSent, rights) ?? whyNot(text.setupNotSent, setup) ?? whyNot(text.argumentsNotSent, layout)
      this.#shown = { kind: 'failed', message: message ?? text.noCalendar }
    }
    this.refresh()
  }

  /** Who has no rights here sees nothing of it. */
  private showComponent(actions: readonly CalendarAction[], setup: CalendarSetup, layout: FormMetadata): void {
    if (!actions.length) {
      this.#shown = { kind: 'failed', message: text.noRights }
      return
    }
    const { object, left } = this
    const page = new MZynCalendarPage(object, layout, setup.providers, { apply: () => this.#apply(), until: left })
    if (object.type.toUpperCase() === 'C') {
      // The footer needs the exact letter C or F on a right whose record is "S". The letters below
      // are gathered whatever their record, so a calendar can hold "C" and still have no footer.
      const hasFooter = actions.some(({ id, record }) => /^[CF]$/.test(id) && record === 'S')
      const letters = new Set(actions.map(({ id }) => id))
      // Without a visible field there is nothing to change, so the board gets no way to open the
      // arguments.
      const changeShown = page.isEmpty ? undefined : this.#changeShown
      const board = new CalendarBoard({ page: this, object: object.name, setup, letters, hasFooter, changeShown, date: this.date })
      this.#shown = { kind: 'calendar', board, page }
    } else {
      const shownMap = new CriteriaMap({ object: object.name, model: page.form.model, changed: () => this.refresh(), until: left })
      this.#shown = { kind: 'map', map: shownMap, page }
    }
    // The state has to be set by now, because applying reads the board or map from it. If a
    // required argument lacks a value, a calendar is told to wait and opens its sheet; a map asks
    // for nothing yet, as its form already stands open above it.
    if (!page.isMissing) this.#apply()
    else if (this.#shown.kind === 'calendar') {
      this.#shown.board.state.waitForArguments(text.chooseFirst)
      this.#changeShown()
    }
  }

  #apply(): void {
    // Closed before the new arguments take effect. For a map there is no sheet, and this does
    // nothing.
    this.#sheet?.close()
    if (this.#shown.kind === 'calendar') this.#shown.board.state.narrow(this.#shown.page.values)
    else if (this.#shown.kind === 'map') void this.#shown.map.show()
  }

  /** Opens the arguments, with the reason where the server has refused them. */
  #changeShown = (refusal?: { errors: readonly ServerError[]; message: string }): void => {
    if (this.#shown.kind !== 'calendar') return
    const { page, board } = this.#shown
    // Values typed into an earlier sheet but never applied are put back to those the calendar
    // holds, so the form opens with what is really shown.
    page.take(board.state.args)
    if (refusal) page.refuse(refusal.errors, refusal.message)
    this.#sheet?.close()
    // The arrow puts off reading the sheet until it is dismissed. Naming its close method directly
    // here would throw, as the constant has no value yet while its constructor runs.
    const sheet = new FormSheet({ styles: 'arguments', until: this.left, dismiss: () => sheet.close() })
    this.#sheet = sheet
    // However the sheet is closed, the panel is drawn again, so that the header button stops
    // announcing it as expanded.
    sheet.closed.addEventListener('abort', () => this.refresh(), { once: true })
    sheet.show(
      text.whatIsShown,
      html`<header class="sheet-head">
          <h2>${text.whatIsShown}</h2>
          <button type="button" class="button" autofocus aria-label=${text.close} @click=${sheet.close}>${icon(x)}</button>
        </header>
        ${page.loadBrowseDataDef(text.show)}`,
    )
    this.refresh()
  }

  #toggle = (): void => {
    if (this.#shown.kind === 'calendar') this.#changeShown()
    else {
      this.#isOpen = !this.#isOpen
      this.refresh()
    }
  }

  protected draw(): Content {
    // The header is set anew with every drawing, so a refresh is enough to bring the button in
    // line with the state.
    this.#drawArrow()
    return html`<div id="calendarContainer_${this.object.id}">${this.#drawShown(this.#shown)}</div>`
  }

  #drawShown(shown: Shown): Content {
    switch (shown.kind) {
      case 'loading':
        return this.object.type.toUpperCase() === 'C' ? emptyMonth : emptyArguments
      case 'failed':
        return drawFailure(shown.message, this.#loadAnew)
      case 'calendar':
        return shown.board.draw()
      case 'map':
        // Folding hides the form but leaves it in the document, so what was typed stays in place.
        return html`<div class="mapOfCriteria"><div ?hidden=${!this.#isOpen}>${shown.page.loadBrowseDataDef(text.show)}</div>${shown.map.draw()}</div>`
    }
  }

  #drawArrow(): void {
    const shown = this.#shown
    if (!('page' in shown) || shown.page.isEmpty) {
      this.setHeader(null)
      return
    }
    const isMap = shown.kind === 'map'
    // Comparing with false matters: before any sheet exists the left side is undefined, which must
    // count as closed. Negating it would announce an open sheet.
    const isOpen = isMap ? this.#isOpen : this.#sheet?.closed.aborted === false
    this.setHeader(
      html`<div class="calendarAbsPnl"><button type="button" id="cal-downArrow" class="button cal-downArrow" aria-label=${text.whatIsShown}
        aria-expanded=${String(isOpen)} @click=${this.#toggle}>${icon(isMap ? map : calendarCog)}</button></div>`,
    )
  }
}

const emptyMonth = html`<div class="calendar" role="status" aria-label=${text.calendarOnItsWay}>
  <div class="month">${Array.from({ length: 35 }, () => html`<div><span class="skeleton"></span></div>`)}</div>
</div>`

/** Stands above a map until the fields of its arguments have come. */
const emptyArguments = html`<div class="fields" role="status" aria-label=${frame.loading}>
  ${[1, 2].map(() => html`<div class="field"><span class="skeleton"></span><span class="skeleton"></span></div>`)}
</div>`

export const open = (from: WallToWallPanel | undefined, { object, date }: Screens['calendar']): MZynCalendar =>
  new MZynCalendar(from, object, date)
