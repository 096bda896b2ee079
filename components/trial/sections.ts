import { buttons } from './buttons.ts'
import { overlays } from './overlays.ts'
import { screens } from './screens.ts'

/** What the trial page shows, from top to bottom: a heading, and what stands below it. */
export const sections: Record<string, () => unknown> = {
  'Buttons and links': buttons,
  'Over the page': overlays,
  Screens: screens,
}
