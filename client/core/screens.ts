import type { WallToWallPanel } from './WallToWallPanel.ts'

/** A business object as the menus name it; its type says what kind of page it has. */
export interface MenuEntry {
  name: string
  type: string
  title: string
  id: string
}

/** The screens that other rooms open, and what each needs to know. */
export interface Screens {
  /** `landing` names the page to go to after the sign-in; `connection` adds or changes a stored connection. */
  login: { hosted: boolean; landing?: string; connection?: 'new' | 'edit' }
  oneTimeCode: object
  connections: object
  home: { section?: string; redirect?: string }
  workflow: object
  favourites: object
  explorer: object
  dashboard: { page?: number }
  /** `wizard`: values for the first form of a wizard, as the page that asks for it writes them. */
  object: { object: MenuEntry; wizard?: string }
}

type Open<What> = (from: WallToWallPanel | undefined, what: What) => WallToWallPanel | Promise<WallToWallPanel>
export type ScreenList = { [Name in keyof Screens]?: () => Promise<{ open: Open<Screens[Name]> }> }

const listed: ScreenList = {}

export const addScreens = (list: ScreenList): void => void Object.assign(listed, list)

/** What leads to a screen that isn't listed is not drawn. */
export const canOpen = (name: keyof Screens): boolean => name in listed

/** Loads a screen on first use, makes its page and enters it. */
export async function openScreen<Name extends keyof Screens>(name: Name, what: Screens[Name], from?: WallToWallPanel): Promise<void> {
  const load = listed[name]
  if (!load) throw new Error(`There is no screen "${name}".`)
  const { open } = await load()
  const page = await open(from, what)
  page.enter()
}
