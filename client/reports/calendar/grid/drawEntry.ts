import { html } from 'lit'
import pencil from 'lucide-static/icons/pencil.svg?raw'
import trash from 'lucide-static/icons/trash-2.svg?raw'
import { isOnline } from '../../../../bridges/phone/network.ts'
import { icon } from '../../../../kit/icon.ts'
import type { Content } from '../../../core/frame/WallToWallPanel.ts'
import { onTablet, session } from '../../../core/session.ts'
import { text } from '../../texts.ts'
import type { DrawnCalendar } from '../DrawnCalendar.ts'
import type { CalendarEntry } from '../entries/CalendarEntry.ts'
import { canDelete } from '../entries/planRules.ts'

/** Entries of a week or a day have other style names than those of a month. */
type Place = '' | 'Week'

/** What is read of an entry; a press opens it. */
export function drawTitle(calendar: DrawnCalendar, entry: CalendarEntry, place: Place, words: unknown): Content {
  const selected = calendar.marked === entry.key ? 'Selected' : ''
  const onIPad = place === 'Week' && session.device.platform === 'IOS' && onTablet() ? ' apptHeader' : ''
  return html`<button type="button" class="appt-title-label${place}${selected}${onIPad}" ?disabled=${!entry.isEditable} @click=${() => calendar.open(entry)}>${words}</button>`
}

/** Its pencil and its bin, behind the title. */
export function drawTools(calendar: DrawnCalendar, entry: CalendarEntry, place: Place): Content {
  if (!canDelete(calendar, entry)) return null
  const styles = `${calendar.marked === entry.key ? 'Selected' : ''}${place}`
  return html`<button type="button" class="button apptEdit${styles}" aria-label="${text.edit} ${entry.title}" @click=${() => calendar.open(entry)}>${icon(pencil)}</button>
    <button type="button" class="button apptDelete${styles}" ?disabled=${!isOnline()} aria-label="${text.delete} ${entry.title}" @click=${() => calendar.remove(entry)}>${icon(trash)}</button>`
}
