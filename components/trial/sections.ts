import { buttons } from './buttons.ts'
import { figures } from './charts.ts'
import { choices } from './choices.ts'
import { entries } from './entries.ts'
import { lookupSection } from './lookups.ts'
import { map } from './map.ts'
import { overlays } from './overlays.ts'
import { pictures } from './pictures.ts'
import { reports } from './reports.ts'
import { screens } from './screens.ts'
import { taps } from './taps.ts'

/** What the trial page shows, from top to bottom: a heading, and what stands below it. */
export const sections: Record<string, () => unknown> = {
  Entry: entries,
  'Buttons and links': buttons,
  Choices: choices,
  'Labels and pictures': pictures,
  Taps: taps,
  Lookups: lookupSection,
  Map: map,
  Charts: figures,
  Reports: reports,
  'Over the page': overlays,
  Screens: screens,
}
