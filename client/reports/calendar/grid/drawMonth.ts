/*
 * Draws a month as a grid of day cells, each with its number, its first few entries and a count of
 * the rest. drawMonth cuts the loaded entries into parts by day and hands each cell its own. Taps
 * on a cell choose its day or add an entry, while a press on an entry may become a drag to another
 * cell. dayStyles is kept apart from the drawing, as it needs nothing but a few facts and the
 * session.
 */
import { html, nothing } from 'lit'
import { classMap } from 'lit/directives/class-map.js'
import { repeat } from 'lit/directives/repeat.js'
import { styleMap } from 'lit/directives/style-map.js'
import { writeDate } from '../../../../kit/texts/dates.ts'
import type { Content } from '../../../core/frame/WallToWallPanel.ts'
import { session } from '../../../core/session.ts'
import type { DrawnCalendar } from '../DrawnCalendar.ts'
import { canDelete, canMove } from '../entries/planRules.ts'
import { dayLabel, timesOf, weekdayOf } from './dateWords.ts'
import { type DayPart, partsOfDays } from './dayParts.ts'
import { isSameDay, isSameMonth } from './days.ts'
import { beginDrag } from './dragEntry.ts'
import { drawTitle, drawTools } from './drawEntry.ts'
import { colorOf } from './entryColors.ts'

/** How many entries of a day have room. */
const most = 3

/**
 * The facts may hold together: a day can be today, a holiday and outside the month at once.
 */
interface DayLook {
  isToday: boolean
  isHoliday: boolean
  isElsewhere: boolean
  /** An entry begins on it. */
  hasEntry: boolean
}

/** The style names by which pages and style sheets know a day and its number. */
export function dayStyles({ isToday, isHoliday, isElsewhere, hasEntry }: DayLook): { cell: string; label: string } {
  const isMobile = session.page.callerInterface === 'MOBILE'
  // On a phone a holiday hides the sign for entries, so such a day gets `-holiday-mob` and no
  // `-appointment-mob`. Elsewhere entries leave no trace in the name.
  const holiday = isHoliday ? (isMobile ? '-holiday-mob' : '-holiday') : isMobile && hasEntry ? '-appointment-mob' : ''
  // On Android `-android` stands in place of `-today`, but not on a holiday: that gives
  // `-holiday-today` there as well.
  const isPlainToday = isToday && !isHoliday && session.device.platform === 'ANDROID'
  const label = isPlainToday ? '-android' : `${isHoliday ? '-holiday' : ''}${isToday ? '-today' : ''}`
  return {
    cell: `dayCell${isMobile ? 'Mobile' : ''}${holiday}${isToday ? '-today' : ''}`,
    label: `dayCellLabel${label}${isElsewhere ? '-disabled' : ''}`,
  }
}

export function drawMonth(calendar: DrawnCalendar): Content {
  const { days, loaded } = calendar.state
  // Before loading, each day gets an empty list, so the cells stand in their places from the
  // start.
  const parts = partsOfDays(days, loaded?.entries ?? [])
  const isMobile = session.page.callerInterface === 'MOBILE'
  return html`<div class="calendar" aria-busy=${String(!loaded)}><div class="month">
    ${days.slice(0, 7).map((day) => html`<span class="weekDayLabel ${isMobile ? 'weekDayLabelColor' : ''}">${weekdayOf(day)}</span>`)}
    ${repeat(
      days,
      (day) => day.getTime(),
      (day, index) => drawDay(calendar, day, parts[index]!),
    )}
  </div></div>`
}

function drawDay(calendar: DrawnCalendar, day: Date, parts: readonly DayPart[]): Content {
  const { state } = calendar
  const { loaded, listed, day: shown } = state
  const isElsewhere = !isSameMonth(day, shown)
  const isHoliday = loaded?.holidays.has(day.toDateString()) ?? false
  const isToday = isSameDay(day, new Date())
  // Only the day on which an entry begins counts. One from the 4th to the 6th is drawn in three
  // cells, but sets `hasEntry` on the 4th alone.
  const names = dayStyles({ isToday, isHoliday, isElsewhere, hasEntry: parts.some(({ entry }) => isSameDay(entry.start, day)) })
  const isWeekend = day.getDay() % 6 === 0
  // At most one of holiday, elsewhere and weekend is set, and elsewhere wins; `today` may join any
  // of them. `names.cell` doesn't follow this: it names a holiday outside the month, too.
  const look = {
    holiday: isHoliday && !isElsewhere,
    elsewhere: isElsewhere,
    weekend: isWeekend && !isElsewhere && !isHoliday,
    today: isToday,
  }
  const tap = (event: MouseEvent): void => {
    // The first tap already chooses the day, so a double tap chooses it and then adds an entry
    // there.
    if (calendar.isTappedTwice(day, event)) calendar.add(day)
    else state.selectDay(day)
  }
  const pressed = isElsewhere ? nothing : String(isSameDay(day, listed))
  // By this id page scripts find the days of the month.
  const id = isElsewhere ? nothing : `${writeDate(day, 'dd-MMM')}-${state.calendar}`
  // beginDrag finds the cell by `data-day` and reads milliseconds from it. Days outside the month
  // have it as well: their button is disabled, but an entry can be dropped on them. Of five parts
  // three are drawn, and `+2` stands for the others.
  return html`<div class=${classMap({ [names.cell]: true, ...look })} data-day=${day.getTime()}>
    <button type="button" aria-label=${dayLabel(day, loaded && parts.length)} aria-pressed=${pressed} aria-current=${isToday ? 'date' : nothing}
      ?disabled=${isElsewhere} @click=${tap}></button>
    <span class=${classMap({ dayCellLabel: true, [names.label]: true })} id=${id}>${day.getDate()}</span>
    ${loaded ? repeat(parts.slice(0, most), keyOf, (part) => drawPart(calendar, part)) : html`<span class="skeleton"></span>`}
    ${parts.length > most ? html`<small>+${parts.length - most}</small>` : null}
  </div>`
}

/** An entry that has gone takes the focus with it, and doesn't leave it to the next one. */
const keyOf = ({ entry }: DayPart): string => entry.key

function drawPart(calendar: DrawnCalendar, part: DayPart): Content {
  const { entry, goesOn, isWhole } = part
  // `onlyWords` goes by the same rule as drawTools, which draws no icons where canDelete says no.
  const look = { calendarEntry: true, goesOn, onlyWords: !canDelete(calendar, entry), marked: calendar.marked === entry.key }
  const press = (event: PointerEvent): void => {
    // No `end` is passed, so a drag in a month changes the day and keeps the time.
    if (canMove(calendar, entry)) beginDrag(event, { entry, move: calendar.move })
  }
  return html`<div class=${classMap(look)} style=${styleMap({ color: colorOf(entry) })} @pointerdown=${press}>
    ${drawTitle(calendar, entry, '', html`${entry.title}${isWhole ? null : html`<time>${timesOf(part).join('–')}</time>`}`)}
    ${drawTools(calendar, entry, '')}
  </div>`
}
