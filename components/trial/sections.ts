import { buttons } from './buttons.ts'

/** What the trial page shows, from top to bottom: a heading, and what stands below it. */
export const sections: Record<string, () => unknown> = {
  'Buttons and links': buttons,
}
