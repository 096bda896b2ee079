import type { Answer } from '../../core/requests/ask.ts'
import type { MenuEntry } from '../../core/screens.ts'
import { findEntry } from '../../objects/details/entryOf.ts'
import type { ObjDetails } from '../../objects/details/ObjDetails.ts'
import { loadObjDetails } from '../../objects/details/objectDetails.ts'
import { RowLayout } from '../list/RowLayout.ts'

export interface Described {
  entry: MenuEntry
  details: ObjDetails
  layout: RowLayout
}

/** An object whose records stand in a chain: no menu of the user may have it, and its type says how its records are opened. */
export async function describeObject(name: string, title: string, signal: AbortSignal): Promise<Answer<Described>> {
  const way = { busy: false, signal } as const
  const [details, entry] = await Promise.all([loadObjDetails(name, undefined, way), findEntry(name, title, way)])
  if (details.kind !== 'reply') return details
  if (entry.kind !== 'reply') return entry
  const layout = new RowLayout(details.reply, signal)
  void layout.load()
  return { ...details, reply: { entry: entry.reply, details: details.reply, layout } }
}
