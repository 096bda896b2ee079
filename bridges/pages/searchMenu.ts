import { currentPage } from '../../client/core/frame/pages.ts'
import { openScreen, type Screens } from '../../client/core/screens.ts'
import { session } from '../../client/core/session.ts'
import { ZynExpFeedGen } from '../../client/feeds/menus/ZynExpFeedGen.ts'
import { shared } from '../../kit/shared.ts'

/** The menus of the user lead to lists of these objects. Each comes once, by the title of its first entry, as its list has it. */
async function searchedObjects(): Promise<{ name: string; title: string }[]> {
  // The menus come with the explorer, which he may not have opened yet.
  if (!session.objects.length) await ZynExpFeedGen.getTree()
  const lists = session.objects.filter(({ type }) => type.toUpperCase() === 'T')
  const first = lists.filter(({ name }, index) => lists.findIndex((one) => one.name === name) === index)
  return first.map(({ name, title }) => ({ name, title })).sort((one, other) => one.title.localeCompare(other.title))
}

/** What the search menu of the component host asks of the client. */
export const searchMenu = {
  searchedObjects,
  /** The list of an object, as its user has said what he looks for. */
  openSearchedList: shared(async (name: string, search: Screens['feed']['search']): Promise<void> => {
    const object = session.objects.find((one) => one.name === name) ?? { name, type: 'T', title: name, id: '' }
    await openScreen('object', { object, search }, currentPage())
  }),
}
