import { currentPage } from '../../client/core/frame/pages.ts'
import { ZynAlert } from '../../client/core/frame/popups/ZynAlert.ts'
import { canOpen, makeScreen, type Screens } from '../../client/core/screens.ts'
import { session } from '../../client/core/session.ts'
import { entryOf } from '../../client/objects/details/entryOf.ts'
import { debug } from '../../kit/log.ts'
import { fillIn } from '../../kit/texts/fillIn.ts'
import { isSameName } from '../../kit/texts/isSameName.ts'
import { text } from '../texts.ts'

/** Over the page that is open; "Back" returns to it. False: there is no such page, and the user knows why. */
async function open<Name extends 'object' | 'dashboard'>(name: Name, what: Screens[Name], title: string): Promise<boolean> {
  if (!canOpen(name)) {
    await ZynAlert.showAlert(fillIn(text.notYet, title))
    return false
  }
  session.currentContext = 'Dashboard'
  const page = await makeScreen(name, what, currentPage())
  page?.enter()
  return page !== undefined
}

/** A page outside the client asks for an object; the explorer's own entry knows more of it than the page. */
export async function openTransaction(id = '', name = '', type = '', title = '', wizard = ''): Promise<boolean> {
  debug(`openTransaction [${id}] [${name}] [${type}] [${title}]`)
  if (!type.trim()) return openClientTransaction(name, title, wizard)
  const known = session.objects.find((entry) => isSameName(entry.name, name) && isSameName(entry.type, type))
  return open('object', { object: known ?? { name, type, title, id }, wizard }, title || name)
}

/** For whoever knows only the name of an object: the menus say the rest, or the server. */
export async function openClientTransaction(name: string, title = '', wizard = ''): Promise<boolean> {
  const object = await entryOf(name, title || name)
  return object !== undefined && open('object', { object, wizard }, object.title)
}

export async function redirectToDashboard(index: string | number): Promise<void> {
  debug(`Inside redirectToDashboard pageId[${index}]`)
  if (!/^\s*\d+\s*$/.test(String(index))) throw new Error(`"${index}" is no page of the dashboard.`)
  session.redirectPath = ''
  await open('dashboard', { page: Number(index) }, 'Dashboard')
}
