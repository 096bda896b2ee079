import { readList } from '../../kit/texts/lists.ts'
import type { MenuEntry } from '../core/screens.ts'
import { session } from '../core/session.ts'

/** Whether the start page names an object among those whose pages the server keeps while its user walks through them. */
export const isBmrObject = ({ name, type }: Pick<MenuEntry, 'name' | 'type'>): boolean =>
  type.toUpperCase() !== 'T' && readList(session.page.bmrObjectNames).includes(name)
