import type { WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import type { CalendarState } from './CalendarState.ts'
import type { EntryRights, Letters } from './entries/EntryRights.ts'

/** An open calendar, for what opens, changes and hands in its entries. */
export interface OpenCalendar {
  page: WallToWallPanel
  state: CalendarState
  /** What he may do with the calendar itself: "C" confirm and "F" submit its plan, "B" export, "D" delete. */
  letters: Letters
  rights: EntryRights
  /** Asks for what stands here now, also for the phone. */
  renew(): Promise<void>
}
