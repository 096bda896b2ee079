/*
 * Answers the requests about past searches and saved filters, working on what is remembered for
 * the signed-in user under the object's code. Saving and deleting both start from the filters in
 * force, which are the company's until the user has a list of his own, and then store a complete
 * new list.
 */
import { isSameName } from '../../../kit/texts/isSameName.ts'
import { readFilterNames } from '../../../wire/search/savedFilters.ts'
import { writeTopSearches } from '../../../wire/search/topSearches.ts'
import { done, type SessionAnswers } from '../answers.ts'
import { about } from '../details/about.ts'
import { errorReply } from '../errors.ts'
import { filtersOf } from './objectSearch.ts'
import { rememberedOf } from './Remembered.ts'

/** So many searches are offered again. */
const longest = 10

/** What users search for, and the filters that they keep. */
export const searches: SessionAnswers = {
  'WEBWXPRIARequestHandlerServlet SEARCH_HISTORY': about(({ code }, { visitor, values: { SEARCH_STRING = '' } }, session) => {
    const { searches } = rememberedOf(visitor, session)
    const counts = searches.get(code) ?? new Map<string, number>()
    // Map.set returns the map, so the raised count and, at a first search, the new map are stored
    // together.
    searches.set(code, counts.set(SEARCH_STRING, (counts.get(SEARCH_STRING) ?? 0) + 1))
    return done
  }),
  'WEBWXPRIARequestHandlerServlet SEARCH_TOP': about(({ code }, { visitor }, session) => {
    const counts = [...(rememberedOf(visitor, session).searches.get(code) ?? [])]
    // Sorting keeps the order of equals: counts of 1, 3 and 1 give the second text, then the
    // first, then the third.
    const frequent = counts.sort(([, one], [, other]) => other - one).slice(0, longest)
    return writeTopSearches(frequent.map(([text]) => text))
  }),
  'WEBWXPRIARequestHandlerServlet SAVE_FILTER': about((object, { visitor, values }, session) => {
    const { FILTER_NAME: name = '', FILTER_STR: expression = '', DEFAULT_OPT } = values
    if (!name.trim() || !expression.trim()) return errorReply.named('E', 'A filter needs a name and a condition.')
    const remembered = rememberedOf(visitor, session)
    // Leaving out the namesake first makes saving a replacement, too.
    const others = filtersOf(object, remembered).filter((one) => !isSameName(one.name, name))
    remembered.filters.set(object.code, [...others, { name, expression, isDefault: DEFAULT_OPT === 'Y' }])
    return done
  }),
  'WEBWXPRIARequestHandlerServlet DELETE_FILTER': about((object, { visitor, values: { FILTER_STR = '' } }, session) => {
    const remembered = rememberedOf(visitor, session)
    const names = readFilterNames(FILTER_STR)
    const left = filtersOf(object, remembered).filter(({ name }) => !names.some((one) => isSameName(one, name)))
    // An empty list is stored as well; without an entry the company's filters would come back.
    remembered.filters.set(object.code, left)
    return done
  }),
}
