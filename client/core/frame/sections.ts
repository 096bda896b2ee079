/*
 * Keeps one table of sections, from which both the choices offered to the user and the page to be
 * opened are taken. To enter a section, its name is looked up, its screen is checked with
 * `canOpen`, and the page is made and then entered, all within `busy` and `logged`.
 */
import chart from 'lucide-static/icons/chart-column.svg?raw'
import inbox from 'lucide-static/icons/inbox.svg?raw'
import grid from 'lucide-static/icons/layout-grid.svg?raw'
import messages from 'lucide-static/icons/messages-square.svg?raw'
import star from 'lucide-static/icons/star.svg?raw'
import { logged } from '../../../kit/log.ts'
import { busy } from '../../../kit/popups/busy.ts'
import { canOpen, makeScreen, type Screens } from '../screens.ts'
import { onTablet } from '../session.ts'
import { text } from '../texts.ts'
import { ZynAlert } from './popups/ZynAlert.ts'
import type { WallToWallPanel } from './WallToWallPanel.ts'

/**
 * `as const` keeps every `screen` a literal, so `canOpen` and `makeScreen` are checked against
 * exact names. The order here is the order offered, as `filter` keeps it.
 */
const sections = [
  { name: 'Favourite', screen: 'favourites', title: text.favourite, style: 'favouriteImg', drawing: star },
  { name: 'Workflow', screen: 'workflow', title: text.workflow, style: 'workflowImg', drawing: inbox },
  { name: 'Dashboard', screen: 'dashboard', title: text.dashboard, style: 'dashboardImg', drawing: chart },
  { name: 'Explorer', screen: 'explorer', title: text.explorer, style: 'zynexplorerImg', drawing: grid },
  { name: 'Social', screen: 'social', title: text.social, style: 'colaborateImg', drawing: messages },
] as const

export type Section = (typeof sections)[number]

/** The sections that the user is offered. On a tablet the dashboard stands beside them anyway. */
export const getOptionEntries = (): Section[] =>
  sections.filter(({ name, screen }) => canOpen(screen) && !(name === 'Dashboard' && onTablet()))

/** What a section may be told to show. */
export type Within = Screens['workflow'] & Screens['explorer'] & Screens['dashboard'] & Screens['social']

/** The page of a section, by its name in whatever case. Nothing where this client doesn't have it. */
export async function makeSection(name: string, from?: WallToWallPanel, within: Within = {}): Promise<WallToWallPanel | undefined> {
  // The `name` is compared, not the `screen`: "FAVOURITE" finds the first entry, "favourites"
  // finds nothing.
  const section = sections.find((one) => one.name.toLowerCase() === name.toLowerCase())
  // On a tablet the dashboard can still be made here, although `getOptionEntries` leaves it out.
  return section && canOpen(section.screen) ? makeScreen(section.screen, within, from) : undefined
}

export async function enterSection(name: string, from?: WallToWallPanel, within?: Within): Promise<void> {
  // An unknown or closed section gives no page: `?.` then ends quietly, without an error for
  // `tell`.
  const open = async (): Promise<void> => (await makeSection(name, from, within))?.enter()
  const tell = (error: string): void => void ZynAlert.showAlert(text.sectionFailed + error)
  await logged('ZynOptionsPanel', 'enter', () => busy(text.loading, open), tell)
}
