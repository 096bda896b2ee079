import { currentPage } from '../client/core/frame/pages.ts'
import { ZynAlert } from '../client/core/frame/ZynAlert.ts'
import { ask } from '../client/core/requests/ask.ts'
import { canOpen, openScreen, type Screens } from '../client/core/screens.ts'
import { session } from '../client/core/session.ts'
import { debug } from '../kit/log.ts'
import { fillIn } from '../kit/texts/fillIn.ts'
import { menuDetails } from '../wire/menus/menuDetails.ts'
import { text } from './texts.ts'

const same = (one: string, other: string): boolean => one.toLowerCase() === other.toLowerCase()

/** Over the page that is open; "Back" returns to it. */
async function open<Name extends 'object' | 'dashboard'>(name: Name, what: Screens[Name], title: string): Promise<void> {
  if (!canOpen(name)) return ZynAlert.showAlert(fillIn(text.notYet, title))
  session.currentContext = 'Dashboard'
  await openScreen(name, what, currentPage())
}

/** A page outside the client asks for an object; the explorer's own entry knows more of it than the page. */
export async function openTransaction(id = '', name = '', type = '', title = '', wizard = ''): Promise<void> {
  debug(`openTransaction [${id}] [${name}] [${type}] [${title}]`)
  const known = session.objects.find((entry) => same(entry.name, name) && same(entry.type, type))
  await open('object', { object: known ?? { name, type, title, id }, wizard }, title || name)
}

export async function openClientTransaction(name: string): Promise<void> {
  const known = session.objects.find((entry) => same(entry.name, name))
  await (known ? open('object', { object: known }, known.title) : openObjectHomePage(name))
}

/** For an object that no menu of the user has: the server knows its title and type. */
export async function openObjectHomePage(name: string): Promise<void> {
  const answer = await ask(menuDetails, { object: name })
  if (answer.kind === 'reply') await open('object', { object: { name, ...answer.reply, id: '' } }, answer.reply.title)
  else if (answer.kind === 'refused' || answer.kind === 'failed') await ZynAlert.showAlert(answer.message)
}

export async function redirectToDashboard(index: string | number): Promise<void> {
  debug(`Inside redirectToDashboard pageId[${index}]`)
  const page = Number(index)
  if (!Number.isInteger(page) || String(index).trim() === '') throw new Error(`"${index}" is no page of the dashboard.`)
  session.redirectPath = ''
  await open('dashboard', { page }, 'Dashboard')
}
