import { isSameName } from '../../../kit/texts/isSameName.ts'
import { menuDetails } from '../../../wire/menus/menuDetails.ts'
import { type Answer, ask, type Manner } from '../../core/requests/ask.ts'
import type { MenuEntry } from '../../core/screens.ts'
import { session } from '../../core/session.ts'
import { sendForDetails } from './objectDetails.ts'
import { tellNotOpened } from './tellNotOpened.ts'

export const findKnown = (name: string): MenuEntry | undefined => session.objects.find((entry) => isSameName(entry.name, name))

/**
 * An object as the menus know it. Of one that no menu has the server knows the type, which says what opens it: a wizard that was taken for
 * a transaction could be filled in, but not finished.
 */
export async function findEntry(name: string, title = name, manner: Manner = {}): Promise<Answer<MenuEntry>> {
  const known = findKnown(name)
  if (known) return { kind: 'reply', reply: known, stored: true }
  const answer = await ask(menuDetails, { object: name }, { ...manner, keep: `OBJ_WXP2MENU_DETAILS_${name}` })
  if (answer.kind !== 'reply') return answer
  const { type, title: own } = answer.reply
  return { ...answer, reply: { name, type, title: own || title, id: '' } }
}

/** As `findEntry`. Nothing: the object can't be opened, and the user knows why. */
export async function entryOf(name: string, title?: string): Promise<MenuEntry | undefined> {
  // Most objects open with a list, which can't begin without the object's details.
  if (!findKnown(name)) sendForDetails(name)
  const answer = await findEntry(name, title)
  return answer.kind === 'reply' ? answer.reply : tellNotOpened(answer)
}
