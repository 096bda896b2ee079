import { logged } from '../../kit/log.ts'
import type { Scope } from '../../rules/Scope.ts'
import type { SavedFilter } from '../../wire/search/objectSearch.ts'
import { currentPage } from './frame/pages.ts'
import { ZynAlert } from './frame/popups/ZynAlert.ts'
import { showNotLoaded } from './frame/showNotLoaded.ts'
import type { WallToWallPanel } from './frame/WallToWallPanel.ts'
import { offerNewBuild } from './newBuild.ts'
import { text } from './texts.ts'

/** A business object as the menus name it; its type says what kind of page it has. */
export interface MenuEntry {
  name: string
  type: string
  title: string
  id: string
}

/** What a list is asked for from the start, with the filters that its user has written for that. */
export interface GivenSearch {
  scope: Scope
  filters: readonly SavedFilter[]
}

/** The screens that other rooms open, and what each needs to know. */
export interface Screens {
  /** `landing` names the page to go to after the sign-in; `connection` adds or changes a stored connection. */
  login: { hosted: boolean; landing?: string; connection?: 'new' | 'edit' }
  /** `mobile`: the number to send the code to, perhaps empty; whoever names one is not asked for the user's PIN. */
  oneTimeCode: { mobile?: string; isFixed?: boolean }
  connections: object
  /** Over the page, at the `button` in a wide window: who is signed in, and what concerns only him. */
  userInfo: { button?: Element }
  /** Over the page: what the user may open, and the other applications and sites that he has. */
  menu: object
  /** Over the page: answers questions. `request`: what a notification has asked already, with the answer as JSON. `listens`: its user speaks. */
  assistant: { request?: string; response?: string; listens?: boolean }
  home: { section?: string; redirect?: string }
  /** `path`: what the workflow page is to show first. */
  workflow: { path?: string }
  favourites: object
  /** `menu`: the id of the folder to show; several are opened one after another, "~" between them. */
  explorer: { menu?: string }
  dashboard: { page?: number }
  /** A group to open, and what to share with it: ids of documents and their names. `isAlone`: nothing else of the client is to be had there. */
  social: { group?: string; documents?: string; files?: string; isAlone?: boolean }
  /** `wizard`: values for the first form of a wizard, as the page that asks for it writes them. */
  object: { object: MenuEntry; wizard?: string; search?: GivenSearch }
  /** The records of an object. */
  feed: { object: MenuEntry; search?: GivenSearch }
  /** What belongs together with a record, such as its shipment and its invoice. `key` has ":" behind each value, `title` says which one it is. */
  linkedRecords: { object: MenuEntry; key: string; title: string }
  /** What was finished on this phone and waits for the network. */
  offlineList: object
  /**
   * To add, edit or view a record; `keys` are the values of its key fields, each followed by ":". `preset` fills fields of a new one
   * that the server leaves empty, `chosen` also others, for its user has said so. `stored`: it is a transaction that waits on this phone, by its id in `client/offline`. `wizard`: what is entered into its first page,
   * as "name=value" pairs. `beside`: on a tablet the page from which it is opened stays in sight.
   */
  editor: {
    object: MenuEntry
    mode: 'A' | 'E' | 'V'
    keys?: string
    preset?: Record<string, string>
    chosen?: Record<string, string>
    stored?: string
    wizard?: string
    beside?: boolean
  }
  /** What the server has noted for the user. */
  notifications: { object: MenuEntry }
  /** A calendar, which begins at `date`; or a map of what the server knows for a few criteria. */
  calendar: { object: MenuEntry; date?: Date }
  /** Lists that the phone keeps for a part of the user's work, to be renewed by hand. */
  dataModels: { object: MenuEntry }
  /** Surveys to answer; or the answers that wait on this phone by this id, to be corrected. */
  surveys: { object: MenuEntry; stored?: string }
  /** By which surveys the user assesses his people. */
  assessment: { object: MenuEntry }
  /** What was agreed with them, to be ticked off. */
  agreed: { object: MenuEntry }
  /** What can be shown to a customer. */
  brands: object
  /** A screen of the component host, which the object is named after. */
  component: { object: MenuEntry }
  /** A page of the server, inside the client. */
  linkFrame: { title: string; address: string }
}

/** Nothing: there is no such page, and the user knows why. */
type Opened = WallToWallPanel | undefined
type Open<What> = (from: WallToWallPanel | undefined, what: What) => Opened | Promise<Opened>
export type ScreenList = { [Name in keyof Screens]?: () => Promise<{ open: Open<Screens[Name]> }> }

const listed: ScreenList = {}

export const addScreens = (list: ScreenList): void => void Object.assign(listed, list)

/** What leads to a screen that isn't listed is not drawn. */
export const canOpen = (name: keyof Screens): boolean => name in listed

/** Loads a screen on first use and makes its page, for whoever decides which screen it is to be. */
export async function makeScreen<Name extends keyof Screens>(name: Name, what: Screens[Name], from?: WallToWallPanel): Promise<Opened> {
  const load = listed[name]
  if (!load) throw new Error(`There is no screen "${name}".`)
  const screen = await logged('screens', name, load)
  if (screen) return screen.open(from, what)
  const isTold = await offerNewBuild()
  if (!currentPage()) showNotLoaded(() => void openScreen(name, what, from))
  else if (!isTold) await ZynAlert.showAlert(text.notLoaded)
  return undefined
}

/** Makes the page as `makeScreen` does, and enters it. */
export async function openScreen<Name extends keyof Screens>(name: Name, what: Screens[Name], from?: WallToWallPanel): Promise<void> {
  const page = await makeScreen(name, what, from)
  page?.enter()
}
