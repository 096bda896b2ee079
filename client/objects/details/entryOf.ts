import type { MenuEntry } from '../../core/screens.ts'
import { session } from '../../core/session.ts'

/** An object as the menus know it; one that no menu has is opened under the name that leads to it. */
export const entryOf = (name: string, title = name): MenuEntry =>
  session.objects.find((entry) => entry.name === name) ?? { name, type: 'T', title, id: '' }
