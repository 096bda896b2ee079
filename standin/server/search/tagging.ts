/*
 * Answers the requests about tags and quick filters, and keeps a user's changes apart from what
 * the company provides. Reading lays his words for tags over the company's and takes his filters
 * in place of the company's once he has some. Changes to filters start from the list in force and
 * store a complete new one, so a first change copies the company's filters into his own.
 */
import { isSameName } from '../../../kit/texts/isSameName.ts'
import { writeTagDetails } from '../../../wire/records/tagDetails.ts'
import { type QuickFilter, readFilterValues, readToggle, type TaggingMetadata, writeTagging } from '../../../wire/search/tagging.ts'
import { done, type SessionAnswers } from '../answers.ts'
import type { BusinessObject } from '../businessObject.ts'
import { about } from '../details/about.ts'
import { errorReply } from '../errors.ts'
import { company } from '../readCompany.ts'
import { type Remembered, rememberedOf } from './Remembered.ts'

/** Those that everybody has at first. */
const companyFilters = ({ quickFilters = [] }: BusinessObject): QuickFilter[] =>
  quickFilters.map(({ name, form = '1', expression = '', column = '', gui = 'C', default: isDefault = false }) => ({
    form,
    name,
    title: name,
    type: expression ? 'E' : 'C',
    gui,
    isDefault,
    expression,
    column,
    values: [],
  }))

/**
 * Only a missing entry leads to the company's filters. A user who has removed them all has an
 * empty list, and it stays empty.
 */
const filtersOf = (object: BusinessObject, { quickFilters }: Remembered): readonly QuickFilter[] =>
  quickFilters.get(object.code) ?? companyFilters(object)

function taggingOf(object: BusinessObject, remembered: Remembered): TaggingMetadata {
  const names = remembered.tagNames.get(object.code)
  // A tag that the user hasn't reworded keeps the company's text.
  const tags = (object.tags ?? []).map(({ id, text, color }) => ({ id, DESCR: names?.get(id) ?? text, COLOR: color }))
  return { tags, filters: filtersOf(object, remembered) }
}

/** Tags, and filters for the rows that a client has. */
export const tagging: SessionAnswers = {
  'WEBWXPRIARequestHandlerServlet GET_TAG_DTL': about((object, { visitor }, session) =>
    writeTagging(taggingOf(object, rememberedOf(visitor, session))),
  ),
  'WEBWXPRIARequestHandlerServlet ADD_QUICK_FLTR_DTL': about((object, { visitor, values }, session) => {
    const { FILTER_NAME: name = '', EXPR_VALUE: finds = '', FILTER_TYPE, FILTER_GUI, FORM_NO: form = '1', DEFAULT_OPT } = values
    if (!name.trim() || !finds.trim()) return errorReply.named('E', 'A filter needs a name, and a condition or a column.')
    const remembered = rememberedOf(visitor, session)
    const filters = filtersOf(object, remembered)
    // Names and columns need to be unique within one form only.
    const here = filters.filter((one) => one.form === form)
    // The name is checked before the column, so a filter that clashes in both is told about its
    // name.
    if (here.some((one) => isSameName(one.name, name))) return 'Exist'
    if (FILTER_TYPE !== 'E' && here.some((one) => isSameName(one.column, finds))) return 'columnExist'
    // The same parameter holds a condition or the name of a column, depending on the type; the
    // field that isn't used stays empty.
    const [expression, column] = FILTER_TYPE === 'E' ? [finds, ''] : ['', finds]
    const gui = (FILTER_GUI || 'C') as QuickFilter['gui']
    const type = FILTER_TYPE === 'E' ? 'E' : 'C'
    const filter = { form, name, title: name, type, gui, isDefault: DEFAULT_OPT === 'Y', expression, column, values: [] } as const
    remembered.quickFilters.set(object.code, [...filters, filter])
    // The answer is the whole new state, with the added filter at its end.
    return writeTagging(taggingOf(object, remembered))
  }),
  // Of conditions several names may come, each behind a ":".
  'WEBWXPRIARequestHandlerServlet REMOVE_QUICK_FLTR_DTL': about((object, { visitor, values }, session) => {
    const { FILTER_NAME = '', FORM_NO: form } = values
    const remembered = rememberedOf(visitor, session)
    // ":Open:Late" splits into an empty text, "Open" and "Late"; the slice drops the empty one. A
    // name without a colon in front is taken whole, as that of a filter on a column.
    const [names, type] = FILTER_NAME.startsWith(':') ? [FILTER_NAME.split(':').slice(1), 'E'] : [[FILTER_NAME], 'C']
    // The type has to agree as well, so removing a condition leaves a column filter of the same
    // name alone. Without a form number nothing is meant.
    const isMeant = (one: QuickFilter): boolean =>
      one.form === form && one.type === type && names.some((name) => isSameName(one.name, name))
    const filters = filtersOf(object, remembered)
    remembered.quickFilters.set(
      object.code,
      filters.filter((one) => !isMeant(one)),
    )
    return done
  }),
  'WEBWXPRIARequestHandlerServlet UPD_QUICK_FLTR_OPT_DTL': about((object, { visitor, values }, session) => {
    const { FILTER_NAME, FORM_NO: form, FILTER_VALS = '' } = values
    const remembered = rememberedOf(visitor, session)
    const isMeant = (one: QuickFilter): boolean => one.form === form && isSameName(one.name, FILTER_NAME ?? '')
    const saved = readFilterValues(FILTER_VALS)
    // The new values replace the earlier ones. The filters keep their places, and a name that
    // isn't found changes none of them.
    remembered.quickFilters.set(
      object.code,
      filtersOf(object, remembered).map((one) => (isMeant(one) ? { ...one, values: saved } : one)),
    )
    return done
  }),
  'WEBWXPRIARequestHandlerServlet UPDATE_USER_TAG_SETTING': about(({ code }, { visitor, values: { TAG_DTL = '' } }, session) => {
    const { tagNames } = rememberedOf(visitor, session)
    // "1:Urgent,2:Later" becomes the pairs of 1 with "Urgent" and 2 with "Later".
    const changed = TAG_DTL.split(',').map((entry) => entry.split(':') as [string, string])
    // Of two pairs with the same id the later one counts, so new words win and those for other
    // tags stay.
    tagNames.set(code, new Map([...(tagNames.get(code) ?? []), ...changed]))
    return done
  }),
  'WEBWXPRIARequestHandlerServlet INSERT_TAG_TRANS': about((object, { visitor, values }, session) => {
    // An object with "like" puts its tags under that code, and so shares them with the object that
    // has it.
    const code = object.like ?? object.code
    const { REF_ID = '', TAG_ID_VALUE = '' } = values
    const { tagged } = rememberedOf(visitor, session)
    const { tag, isOn } = readToggle(TAG_ID_VALUE)
    // A copy is changed and then stored; it is empty where nothing was tagged yet.
    const records = new Map(tagged.get(code))
    // Splitting an empty text gives one empty key, which must not become a record.
    for (const key of REF_ID.split(',').filter(Boolean)) {
      // The tag is taken out first in either case, so that putting it on twice doesn't list it
      // twice. A record that loses its last tag keeps an empty list.
      const others = (records.get(key) ?? []).filter((one) => one !== tag)
      records.set(key, isOn ? [...others, tag] : others)
    }
    tagged.set(code, records)
    return done
  }),
  'WEBWXPRIARequestHandlerServlet GET_REF_SER_TAG_DTL': ({ visitor, values: { REF_SER } }, session) => {
    // This request names a series of keys and no object, so the object is looked up here instead
    // of by "about".
    const object = company.objects.find(({ refSeries }) => refSeries === REF_SER)
    return writeTagDetails(rememberedOf(visitor, session).tagged.get(object?.code ?? '') ?? new Map())
  },
}
