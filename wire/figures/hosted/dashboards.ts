import { type JsonObject, objectsIn } from '../../../kit/texts/jsonValues.ts'
import { readObject } from '../../../kit/texts/readObject.ts'
import type { Exchange } from '../../exchange.ts'
import { shortObject } from '../../words.ts'
import { isNothing } from '../../xmlReply.ts'
import { type FilterValues, plainFilter } from './filterText.ts'
import { readWithoutNulls } from './readWithoutNulls.ts'

/** One way in which a dashboard can be narrowed. */
export interface DashboardFilter {
  col_name: string
  col_descr: string
  /** "1" list, "2" choice list, "4" date, "5" month, "6" year, "8" sites. */
  type: string
  /** A value, or a word such as "LAST(3,M)" or "CURRENT_DATE". */
  default_value: string
  show_ontitle: string
  /** "1": several values. */
  multi_opt: string
  /** The data model or path from whose rows one chooses, and how they look. */
  dataSource: string
  layout: unknown
  /** The choices, where they come with the filter. */
  filterValues: { item: { data: string; display: string }[]; selectAll: boolean }
}

/** Where figures come from. */
export interface DashboardDatasource {
  /** "servlet" or "datamodel". */
  type: string
  value: string
  /** The filter whose value names the part of the reply that is shown. */
  filterKey?: string
  /** The page function that hears of new figures. */
  callBack?: string
}

/** A way from a dashboard to a record, another dashboard or a component. */
export type DashboardLinkInfo = Readonly<Record<string, unknown>>

/** What one component shows, and how; its further members are for its widget. */
export interface ComponentConfig {
  datasourceId: string
  /** A file of rows below "/vetra/", in place of a datasource. */
  filename?: string
  compTitle: string
  compType: string
  /** "half" makes a tile. */
  compCss: string
  compWidth: string
  compHeight: string
  /** The object of its rows. */
  obj_name: string
  obj_links: DashboardLinkInfo[]
  /** The link by which something is added. */
  linkData?: DashboardLinkInfo
  /** The dashboard behind a row or figure. */
  linkMetadata?: string
  [more: string]: unknown
}

export interface DashboardView {
  name: string
  type: string
  links: DashboardLinkInfo[]
  components: ComponentConfig[]
}

export interface DashboardMetadata {
  title: string
  sub_title: string
  /** Of the signed-in user: his site, among others. */
  USER_INFO: Record<string, string>
  filters: { display: string; filter: DashboardFilter[] }
  datasource: Record<string, DashboardDatasource>
  view: DashboardView[]
}

const objectIn = (value: unknown): JsonObject => (value instanceof Object && !Array.isArray(value) ? (value as JsonObject) : {})
/** One alone may come without its list. */
const listIn = (value: unknown): JsonObject[] => objectsIn([value].flat())
const textIn = (value: unknown): string => String(value ?? '')
const textsIn = <Name extends string>(given: JsonObject, names: readonly Name[]): Record<Name, string> =>
  Object.fromEntries(names.map((name) => [name, textIn(given[name])])) as Record<Name, string>

function readFilter(given: JsonObject): DashboardFilter {
  const { item, selectAll } = objectIn(given.filterValues)
  return {
    ...textsIn(given, ['col_name', 'col_descr', 'type', 'default_value', 'show_ontitle', 'multi_opt', 'dataSource']),
    layout: given.layout,
    filterValues: { item: listIn(item).map((one) => textsIn(one, ['data', 'display'])), selectAll: textIn(selectAll) === 'true' },
  }
}

const componentTexts = ['datasourceId', 'compTitle', 'compType', 'compCss', 'compWidth', 'compHeight', 'obj_name'] as const

const readComponent = (given: JsonObject): ComponentConfig => {
  const texts: Pick<ComponentConfig, (typeof componentTexts)[number]> = textsIn(given, componentTexts)
  return Object.assign({}, given, texts, { obj_links: listIn(given.obj_links) })
}

const readDatasource = (given: JsonObject): DashboardDatasource => ({
  ...textsIn(given, ['type', 'value']),
  ...(given.filterKey ? { filterKey: textIn(given.filterKey) } : {}),
  ...(given.callBack ? { callBack: textIn(given.callBack) } : {}),
})

/** Throws when it describes no view: there would be nothing to see. */
export function readDashboardMetadata(text: string): DashboardMetadata {
  const given = readObject(text)
  const view = listIn(given?.view)
  if (!given || !view.length) throw new Error('No dashboard.')
  const filters = objectIn(given.filters)
  const about = objectIn(given.USER_INFO)
  return {
    ...textsIn(given, ['title', 'sub_title']),
    USER_INFO: textsIn(about, Object.keys(about)),
    filters: { display: textIn(filters.display), filter: listIn(filters.filter).map(readFilter) },
    datasource: Object.fromEntries(Object.entries(objectIn(given.datasource)).map(([id, one]) => [id, readDatasource(objectIn(one))])),
    view: view.map((one) => ({
      ...textsIn(one, ['name', 'type']),
      links: listIn(one.links),
      components: listIn(one.components).map(readComponent),
    })),
  }
}

export const dashboardMetadata: Exchange<{ name: string }, DashboardMetadata> = {
  needs: 'proof',
  method: 'GET',
  path: ({ name }) => `/vetra/rest/dashboard/metadata/${encodeURIComponent(name)}`,
  parameters: () => ({}),
  read: readDashboardMetadata,
}

/** The server says in place of figures that it has none, or nothing but words: `{"message":"Please wait"}`. */
export function hasFailed(reply: unknown): boolean {
  const { status, result, message, ...figures } = objectIn(reply)
  const { status: end, message: words, ...others } = Array.isArray(result) ? { result } : objectIn(result)
  const isNotice = [message, words].some((one) => one && typeof one === 'string') && !Object.keys({ ...figures, ...others }).length
  return isNotice || [status, end].includes('Failure')
}

/** The figures that a servlet has for these filters, whatever they look like; where it has none, it may send nothing, or "null". */
export const dashboardFigures: Exchange<{ servlet: string; filters: FilterValues }, unknown> = {
  needs: 'proof',
  method: 'GET',
  path: ({ servlet }) => `/vetra/${encodeURI(servlet.replace(/^\/+/, ''))}`,
  parameters: ({ filters }) => Object.fromEntries(Object.entries(filters).map(([name, value]) => [name, plainFilter(value)])),
  readOwn(text) {
    const reply = shortObject(text)
    return hasFailed(reply) ? reply : undefined
  },
  read(text) {
    const reply = isNothing(text) ? [] : readWithoutNulls(text)
    if (!(reply instanceof Object)) throw new Error('No figures.')
    return reply
  },
}
