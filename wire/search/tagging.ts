import { elementOf, elementsOf, readXml, textsOf, writeData, writeXml } from '../../kit/texts/xml.ts'
import { type Change, changing, type Exchange } from '../exchange.ts'
import { isYes } from '../flags.ts'
import { emptyList, readReplyXml, writeListXml } from '../xmlReply.ts'
import { readPlainYes, readYes } from '../yesOrNo.ts'

/** A tag that the user can put on records of an object. */
export interface TagDetail {
  id: string
  DESCR: string
  /** The name of a colour. */
  COLOR: string
}

/** A filter for the rows in front of its user: a condition, or the values of one column to choose from. */
export interface QuickFilter {
  /** The form to whose rows it belongs: "1" for lists. */
  form: string
  name: string
  title: string
  /** "E" a condition, "C" a column. */
  type: 'E' | 'C'
  /** "C" check boxes, "R" radio buttons, "T" a text, "D" a date. */
  gui: 'C' | 'R' | 'T' | 'D'
  /** In use as soon as the rows are there. */
  isDefault: boolean
  /** Written like those of a search, with the names of fields as columns. */
  expression: string
  column: string
  /** What was chosen in it when it was saved. */
  values: readonly string[]
}

export interface TaggingMetadata {
  tags: readonly TagDetail[]
  filters: readonly QuickFilter[]
}

/** A "TAG_ID" for each tag and a "filter" for each quick filter, whose values stand in it. */
function readTagging(text: string): TaggingMetadata {
  const root = readReplyXml(text, 'TAG_ID', 'filter')
  return {
    tags: elementsOf(root, 'TAG_ID').map((tag) => ({
      id: tag.getAttribute('id')?.trim() ?? '',
      ...textsOf(tag, ['DESCR', 'COLOR']),
    })),
    filters: elementsOf(root, 'filter').map(readFilter),
  }
}

const guis: readonly QuickFilter['gui'][] = ['C', 'R', 'T', 'D']

function readFilter(element: Element): QuickFilter {
  const of = (name: string): string => element.getAttribute(name) ?? ''
  return {
    form: of('form') || '1',
    name: of('name'),
    title: of('title') || of('name'),
    isDefault: isYes(of('default_opt')),
    type: of('type') === 'E' ? 'E' : 'C',
    gui: guis.find((gui) => gui === of('gui')) ?? 'C',
    expression: of('expression'),
    column: of('column'),
    values: [...element.children].map(({ textContent }) => textContent ?? ''),
  }
}

export const writeTagging = ({ tags, filters }: TaggingMetadata): string =>
  writeListXml([
    ...tags.map(({ id, DESCR, COLOR }) => writeXml('TAG_ID', { DESCR, COLOR }, { id })),
    ...filters.map(({ isDefault, values, expression, column, ...filter }) =>
      writeXml('filter', values.map((value) => writeXml('value', writeData(value))).join(''), {
        ...filter,
        default_opt: isDefault ? 'Y' : 'N',
        ...(filter.type === 'E' ? { expression } : { column }),
      }),
    ),
  ])

interface About {
  object: string
}

/** Rows and filters have many values, which an address can't hold. */
const request = <Args extends About, Reply>(
  action: string,
  parameters: (args: Args) => Record<string, string>,
  read: (text: string) => Reply,
): Exchange<Args, Reply> => ({
  needs: 'proof',
  method: 'POST',
  path: '/vetra/WEBWXPRIARequestHandlerServlet',
  body: 'both',
  read,
  parameters: (args, { userCode }) => ({
    ACTION: action,
    OBJ_NAME: args.object,
    USER_ID: userCode,
    ...parameters(args),
    dummyInt: String(Math.random()),
  }),
})

/** The tags and quick filters of an object, as the user has them. */
export const taggingMetadata: Exchange<About, TaggingMetadata> = {
  ...request('GET_TAG_DTL', () => ({}), readTagging),
  nothing: emptyList,
}

export type Added = { kind: 'added'; metadata: TaggingMetadata } | { kind: 'name taken' } | { kind: 'column taken' }

const taken: Record<string, Added | undefined> = { exist: { kind: 'name taken' }, columnexist: { kind: 'column taken' } }

/** Nothing where the server only says that it has it. */
export const addQuickFilter: Change<About & { filter: QuickFilter }, Added | undefined> = {
  ...changing(
    request<About & { filter: QuickFilter }, Added | undefined>(
      'ADD_QUICK_FLTR_DTL',
      ({ filter: { name, type, expression, column, gui, form, isDefault } }) => ({
        FILTER_NAME: name,
        EXPR_VALUE: type === 'E' ? expression : column,
        FILTER_TYPE: type,
        FILTER_GUI: gui,
        FORM_NO: form,
        DEFAULT_OPT: isDefault ? 'Y' : 'N',
      }),
      (text) => {
        if (elementOf(readXml(text), 'filter')) return { kind: 'added', metadata: readTagging(text) }
        readPlainYes(text)
        return undefined
      },
    ),
  ),
  readOwn: (text) => taken[text.trim().toLowerCase()],
}

/** `name`: of a column's filter, or conditions as `writeConditionNames` joins them. */
export const removeQuickFilter = changing(
  request<About & { name: string; form: string }, void>(
    'REMOVE_QUICK_FLTR_DTL',
    ({ name, form }) => ({ FILTER_NAME: name, FORM_NO: form }),
    readYes,
  ),
)

/** Each behind a ":". */
export const writeConditionNames = (names: readonly string[]): string => names.map((name) => `:${name}`).join('')

const valueEnd = '~~'

export const saveFilterValues = changing(
  request<About & { name: string; form: string; values: readonly string[] }, void>(
    'UPD_QUICK_FLTR_OPT_DTL',
    ({ name, form, values }) => ({ FILTER_NAME: name, FORM_NO: form, FILTER_VALS: values.map((value) => value + valueEnd).join('') }),
    readYes,
  ),
)

export const readFilterValues = (text: string): string[] => text.split(valueEnd).slice(0, -1)

/** The user's own words for tags: id -> description. */
export const saveTagDescriptions = changing(
  request<About & { changed: ReadonlyMap<string, string> }, void>(
    'UPDATE_USER_TAG_SETTING',
    ({ changed }) => ({ TAG_DTL: [...changed].map((entry) => entry.join(':')).join(',') }),
    readYes,
  ),
)

/** Puts a tag on records, or takes it off. */
export const tagRecords = changing(
  request<About & { keys: readonly string[]; tag: string; isOn: boolean }, void>(
    'INSERT_TAG_TRANS',
    ({ keys, tag, isOn }) => ({ REF_ID: keys.join(','), TAG_ID_VALUE: `${tag}-${isOn}`, FEEDDATA: '' }),
    readYes,
  ),
)

/** The id may have a "-" of its own: the state stands behind the last one. */
export function readToggle(text: string): { tag: string; isOn: boolean } {
  const end = text.lastIndexOf('-')
  return { tag: text.slice(0, end), isOn: text.slice(end + 1).toLowerCase() === 'true' }
}
