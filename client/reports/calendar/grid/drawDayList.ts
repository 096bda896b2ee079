/*
 * Draws one day's entries as rows, either alone or under a heading that goes below a month. The
 * calendar passed in holds the loaded entries and takes the presses that open, remove or add one.
 * Both ways ask partsOfDays for that single day, so an entry that lasts longer shows just the
 * times it has on this one.
 */
import { html } from 'lit'
import { styleMap } from 'lit/directives/style-map.js'
import plus from 'lucide-static/icons/plus.svg?raw'
import trash from 'lucide-static/icons/trash-2.svg?raw'
import { isOnline } from '../../../../bridges/phone/network.ts'
import { icon } from '../../../../kit/icon.ts'
import type { Content } from '../../../core/frame/WallToWallPanel.ts'
import { text } from '../../texts.ts'
import type { DrawnCalendar } from '../DrawnCalendar.ts'
import { canAdd, canDelete } from '../entries/planRules.ts'
import { countWords, dayTitle, timesOf } from './dateWords.ts'
import { type DayPart, partsOfDays } from './dayParts.ts'
import { colorOf } from './entryColors.ts'

/** What stands in a day, with its whole titles. */
export function drawDayList(calendar: DrawnCalendar, day: Date): Content {
  const { loaded } = calendar.state
  // Until the entries are loaded the list is marked busy and has no `data-none`, so nothing claims
  // that the day is empty.
  if (!loaded) return html`<div class="list" aria-busy="true"><div class="row short"><span class="skeleton"></span></div></div>`
  const parts = partsOfDays([day], loaded.entries)[0]!
  return html`<div class="list" data-none=${text.nothingPlanned}>${parts.map((part) => drawRow(calendar, part))}</div>`
}

/** The same below a month, with its head. */
export function drawListedDay(calendar: DrawnCalendar, day: Date): Content {
  const { loaded } = calendar.state
  // Without loaded entries there is no head either, so the placeholder row of drawDayList isn't
  // seen here.
  if (!loaded) return null
  // Parts are counted, so an entry that stands in three days counts in each of them.
  const count = partsOfDays([day], loaded.entries)[0]!.length
  const isHoliday = loaded.holidays.has(day.toDateString())
  return html`<header class="list-head ofDay">
      <h2>${dayTitle(day)}${isHoliday ? html` <em class="warn">${text.holiday}</em>` : null}</h2>
      ${canAdd(calendar, day) ? drawNewEntry(calendar, day, '') : html`<span>${countWords(count)}</span>`}
    </header>
    ${drawDayList(calendar, day)}`
}

export const drawNewEntry = (calendar: DrawnCalendar, day: Date, styles: string): Content =>
  html`<button type="button" class="button ${styles}" @click=${() => calendar.add(day)}>${icon(plus)} ${text.newEntry}</button>`

function drawRow(calendar: DrawnCalendar, part: DayPart): Content {
  const { entry, isWhole } = part
  // The first word or time is bold, the second plain. An entry without length has a single time;
  // `second` is then undefined, and lit draws nothing for it.
  const [first, second] = isWhole ? text.allDay.split(' ') : timesOf(part)
  return html`<div class="row short planned">
    <time><b>${first}</b>${second}</time><i style=${styleMap({ color: colorOf(entry) })}></i>
    ${
      entry.isEditable
        ? html`<button type="button" class="opens" @click=${() => calendar.open(entry)}><strong>${entry.title}</strong></button>`
        : html`<span><strong>${entry.title}</strong></span>`
    }
    ${
      canDelete(calendar, entry)
        ? html`<button type="button" class="button" ?disabled=${!isOnline()} aria-label="${text.delete} ${entry.title}" @click=${() => calendar.remove(entry)}>${icon(trash)}</button>`
        : null
    }
  </div>`
}
