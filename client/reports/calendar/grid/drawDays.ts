/*
 * Draws a week or a single day as columns of hours, with bars in the head above them. The loaded
 * entries are cut into parts by day; spansOf joins parts into the bars of the head, and placeParts
 * finds room for those in a column. A press on an entry may become a drag, while taps on the free
 * room of a column list its day or add an entry. scrollToWork measures drawn elements, so it has
 * to run after the page is rendered.
 */
import { html, nothing } from 'lit'
import { classMap } from 'lit/directives/class-map.js'
import { repeat } from 'lit/directives/repeat.js'
import { styleMap } from 'lit/directives/style-map.js'
import { writeDate } from '../../../../kit/texts/dates.ts'
import type { Content } from '../../../core/frame/WallToWallPanel.ts'
import { text } from '../../texts.ts'
import type { DrawnCalendar } from '../DrawnCalendar.ts'
import type { CalendarEntry } from '../entries/CalendarEntry.ts'
import { canMove } from '../entries/planRules.ts'
import { dayLabel, timesOf, weekdayOf } from './dateWords.ts'
import { type DayPart, partsOfDays, spansOf } from './dayParts.ts'
import { isSameDay } from './days.ts'
import { beginDrag } from './dragEntry.ts'
import { drawTitle, drawTools } from './drawEntry.ts'
import { colorOf } from './entryColors.ts'
import { type Placed, placeParts } from './placeParts.ts'

/** The entries of a narrow week have no words: a tap lists their day. */
const narrow = 700
/**
 * The width of the calendar counts, not that of the window, and it is measured at the tap, so a
 * turned phone needs no redraw for it. The element has to lie within a `.calendar`.
 */
const isNarrow = (element: Element): boolean => element.closest('.calendar')!.clientWidth < narrow

/** A week, or a single day, hour by hour. */
export function drawDays(calendar: DrawnCalendar): Content {
  const { days, loaded, view } = calendar.state
  const isWeek = view === 'WEEKLY'
  // While nothing is loaded each day still gets an empty list, so `parts[index]` belongs to
  // `days[index]` and the frame can be drawn.
  const parts = partsOfDays(days, loaded?.entries ?? [])
  return html`<div class="calendar" aria-busy=${String(!loaded)}>
    <div class=${isWeek ? 'weekly' : 'daily'} style=${styleMap({ '--days': String(days.length) })}>
      <div class="daysHead">
        ${isWeek ? html`<span class="week-cell">${text.weekNumber} ${writeDate(days[0]!, 'I')}</span>` : null}
        ${days.map((day) => drawHead(calendar, day))}
        ${repeat(
          spansOf(parts),
          ({ entry, from }) => `${entry.key} ${from}`,
          (span) => drawSpan(calendar, span),
        )}
      </div>
      <div class="daysBody">
        <div class="hourNames" aria-hidden="true">${Array.from({ length: 24 }, (_, hour) => drawHour(hour))}</div>
        ${days.map((day, index) => drawColumn(calendar, day, parts[index]!))}
      </div>
    </div>
  </div>`
}

/** Work begins at eight, and its last hour begins at five. */
const drawHour = (hour: number): Content =>
  html`<span class=${hour >= 8 && hour <= 17 ? 'working-hours' : nothing}>${hour ? String(hour).padStart(2, '0') : null}</span>`

function drawHead({ state, list }: DrawnCalendar, day: Date): Content {
  const isHoliday = state.loaded?.holidays.has(day.toDateString())
  // Today goes before a holiday, and a holiday before a weekend. `getDay()` is 0 on Sundays and 6
  // on Saturdays, the two values that 6 divides.
  const kind = isSameDay(day, new Date()) ? '-today' : isHoliday ? '-holiday' : day.getDay() % 6 === 0 ? '-weekend' : ''
  const pressed = state.view === 'WEEKLY' && isSameDay(day, state.chosen) ? 'true' : nothing
  // Here `data-day` is the day of the month, in a column it is milliseconds. The selector in
  // beginDrag doesn't match this button, so the two aren't mixed up.
  return html`<button type="button" class="day-cell${kind}" data-day=${day.getDate()} aria-pressed=${pressed} @click=${() => list(day)}>${weekdayOf(day)}</button>`
}

function drawSpan(calendar: DrawnCalendar, { entry, from, to }: ReturnType<typeof spansOf>[0]): Content {
  // Grid lines count from 1, and the first column is left out: a bar from day 1 to day 2 gets `3 /
  // span 2`.
  const style = { color: colorOf(entry), 'grid-column': `${from + 2} / span ${to - from + 1}` }
  return html`<div class="calendarEntry" style=${styleMap(style)} @pointerdown=${(event: PointerEvent) => drag(calendar, entry, event)}>
    ${drawTitle(calendar, entry, 'Week', entry.title)}
  </div>`
}

function drawColumn(calendar: DrawnCalendar, day: Date, parts: readonly DayPart[]): Content {
  const { state } = calendar
  const isWeek = state.view === 'WEEKLY'
  const tap = (event: MouseEvent): void => {
    // Keys can't tap twice, and have the list.
    if (event.detail === 0 || (isWeek && isNarrow(event.currentTarget as Element))) calendar.list(day)
    else if (calendar.isTappedTwice(day, event)) calendar.add(day)
  }
  // beginDrag makes a date of `data-day` again, so it must stay in milliseconds.
  return html`<div class="ofHours" data-day=${day.getTime()}>
    <button type="button" aria-label=${dayLabel(day, state.loaded && parts.length)} @click=${tap}></button>
    ${state.loaded ? null : html`<span class="skeleton"></span>`}
    ${repeat(
      placeParts(parts, isWeek),
      ({ part }) => part.entry.key,
      (placed) => drawPlaced(calendar, placed),
    )}
  </div>`
}

function drawPlaced(calendar: DrawnCalendar, { part, from, to, left, width, seen }: Placed): Content {
  const { entry } = part
  // The style sheet gets plain minutes for `--from` and `--to`, but percentages for the sides.
  // `--seen` is left out altogether where placeParts gives none, so a default in the style sheet
  // can apply.
  const style = {
    color: colorOf(entry),
    '--from': String(from),
    '--to': String(to),
    '--left': `${left}%`,
    '--width': `${width}%`,
    ...(seen !== undefined && { '--seen': `${seen}px` }),
  }
  const look = { calendarEntry: true, movable: canMove(calendar, entry), marked: calendar.marked === entry.key }
  return html`<div class=${classMap(look)} style=${styleMap(style)}
    @pointerdown=${(event: PointerEvent) => drag(calendar, entry, event, to)}>
    ${drawTitle(calendar, entry, 'Week', html`<span><strong>${entry.title}</strong>${timesOf(part).join('–')}</span>`)}
    ${drawTools(calendar, entry, 'Week')}
  </div>`
}

/**
 * Bars in the head pass no `end`, so beginDrag moves them by whole days. An entry among the hours
 * passes its lower edge and can change its times, too. Whether it may move is asked at the press,
 * not at the last drawing.
 */
function drag(calendar: DrawnCalendar, entry: CalendarEntry, event: PointerEvent, end?: number): void {
  if (canMove(calendar, entry)) beginDrag(event, { entry, end, move: calendar.move })
}

/** The first hour that is seen of a day; a month begins at its top. */
const firstHour = 8

/**
 * A month has no `.daysHead`, so `below` is empty and the page goes to its top.
 */
export function scrollToWork(page: Element): void {
  const [head, hour] = [page.querySelector('.daysHead'), page.querySelectorAll('.hourNames > span')[firstHour]]
  const scroller = document.scrollingElement!
  // Under the head, where that is once the page has been scrolled.
  const below = head && hour && hour.getBoundingClientRect().top - parseFloat(getComputedStyle(head).top) - head.clientHeight - 16
  // `below` is measured from where the page stands now, so the present `scrollTop` is added. With
  // the hour at 700, a head 60 high that sticks at 50, and the gap of 16, the page goes down by
  // 574.
  const top = below ? scroller.scrollTop + below : 0
  // The band with the other views hides from whoever scrolls down, and comes back with a movement up.
  for (const place of [top + 20, top]) {
    // The last of the two steps goes up by 20 pixels, which is the movement that brings the band
    // back.
    scroller.scrollTop = place
    // A browser reports scrolling later, and once for both steps. Sent by hand, the event reaches
    // its listeners at each place.
    document.dispatchEvent(new Event('scroll'))
  }
}
