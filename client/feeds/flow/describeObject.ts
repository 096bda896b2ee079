import { menuDetails } from '../../../wire/menus/menuDetails.ts'
import { type Answer, ask } from '../../core/requests/ask.ts'
import type { MenuEntry } from '../../core/screens.ts'
import { session } from '../../core/session.ts'
import { entryOf } from '../../objects/details/entryOf.ts'
import type { ObjDetails } from '../../objects/details/ObjDetails.ts'
import { loadObjDetails } from '../../objects/details/objectDetails.ts'

export interface Described {
  entry: MenuEntry
  details: ObjDetails
}

/** An object whose records stand in a chain: no menu of the user may have it, and its type says how its records are opened. */
export async function describeObject(name: string, title: string, signal: AbortSignal): Promise<Answer<Described>> {
  const way = { busy: false, signal } as const
  const isKnown = session.objects.some((entry) => entry.name === name)
  const [details, menu] = await Promise.all([
    loadObjDetails(name, undefined, way),
    isKnown ? undefined : ask(menuDetails, { object: name }, { ...way, keep: `OBJ_WXP2MENU_DETAILS_${name}` }),
  ])
  if (details.kind !== 'reply') return details
  const entry = { ...entryOf(name, title), ...(menu?.kind === 'reply' && menu.reply) }
  return { ...details, reply: { entry, details: details.reply } }
}
