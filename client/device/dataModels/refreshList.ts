import { oneByOne } from '../../../kit/oneByOne.ts'
import { session } from '../../core/session.ts'
import { presentPlace } from '../../core/storage/userServers.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'

const separator = '~~~'

/** "[datamodel=<name>$$scopeparameter=<scope>$$count=<n>]"; notifications come without the count, and sometimes without the names. */
function readEntry(text: string): { name: string; scope: string; count: number } {
  const [name = '', scope = '', count = ''] = text.replace(/[[\]]/g, '').split('$$')
  return {
    name: name.replace(/^datamodel=/, '').trim(),
    scope: scope.replace(/^scopeparameter=/, ''),
    count: Number(count.replace(/^count=/, '')) || 0,
  }
}

/** The list with one more announcement: a data model stands in it once, with its newest scope. */
export function addAnnouncement(announced: string, stored: string): string {
  const { name, scope } = readEntry(announced)
  const entries = stored.split(separator).filter((one) => one.trim())
  const isOld = (one: string): boolean => {
    const entry = readEntry(one)
    return entry.count > 0 && entry.name.toLowerCase() === name.toLowerCase()
  }
  const count = 1 + Math.max(0, ...entries.filter(isOld).map((one) => readEntry(one).count))
  const all = [...entries.filter((one) => !isOld(one)), `[datamodel=${name}$$scopeparameter=${scope}$$count=${count}]`]
  return all.join(separator) + (all.length === 1 ? separator : '')
}

const listKey = (): string => `refresh_datamodel_list-${session.user.userID}`

/** The data models that the user has used for a scope. */
export async function scopesInUse(): Promise<{ name: string; scope: string }[]> {
  const entries = (await ZynStorage.getItem(listKey())).split(separator)
  return entries.filter((one) => one.split('$$').length === 3).map(readEntry)
}

const inTurn = oneByOne()
/** For the page that refreshes data models: those that were loaded for a scope, and those that a notification announces. */
export function storeDataModelListForRefresh(notification: string): Promise<void> {
  const [key, place] = [listKey(), presentPlace()]
  return inTurn(async () => {
    const announced = notification.split(separator).filter((one) => one.trim())
    if (!announced.length) return
    const stored = await ZynStorage.getItem(key, place)
    const list = announced.reduce((all, one) => addAnnouncement(one, all), stored)
    await ZynStorage.setItem(key, list, place)
  })
}
