import { html } from 'lit'
import pencil from 'lucide-static/icons/pencil.svg?raw'
import trash from 'lucide-static/icons/trash-2.svg?raw'
import { isOnline } from '../../../../bridges/phone/network.ts'
import { icon } from '../../../../kit/icon.ts'
import type { Content } from '../../../core/frame/WallToWallPanel.ts'
import { text } from '../../texts.ts'
import type { DrawnCalendar } from '../DrawnCalendar.ts'
import type { CalendarEntry } from '../entries/CalendarEntry.ts'
import { canDelete } from '../entries/changeEntry.ts'

/** Its pencil and its bin; `place` tells the icons of a week from those of a month. */
export const drawEntryTools = (calendar: DrawnCalendar, entry: CalendarEntry, place: '' | 'Week'): Content =>
  canDelete(calendar, entry)
    ? html`<button type="button" class="button apptEdit${place}" aria-label="${text.edit} ${entry.title}" @click=${() => calendar.open(entry)}>${icon(pencil)}</button>
      <button type="button" class="button apptDelete${place}" ?disabled=${!isOnline()} aria-label="${text.delete} ${entry.title}" @click=${() => calendar.remove(entry)}>${icon(trash)}</button>`
    : null
