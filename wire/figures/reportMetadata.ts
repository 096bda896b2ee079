import { readList } from '../../kit/texts/lists.ts'
import { readObject } from '../../kit/texts/readObject.ts'
import { elementsOf, readXml, textOf } from '../../kit/texts/xml.ts'
import type { Exchange } from '../exchange.ts'
import { isYes } from '../flags.ts'

/** By what the user narrows a report. */
export interface ReportFilter {
  /** By which addresses carry its value from report to report. */
  fieldName: string
  label: string
  /** By which the sources of the data know it. */
  parameter: string
  /** "1" text, "4" date; "3" one and "5" several values that the server lists, "2" and "6" the same from `values`. */
  type: string
  /** Whose values the server lists. */
  moduleName: string
  /** Its value stands below the report's title. */
  isOnTitle: boolean
  values: { code: string; description: string }[]
}

/** Whether its values are chosen from a list; else they are typed. */
export const isFromList = (type: string): boolean => ['2', '3', '5', '6'].includes(type)
export const takesSeveral = (type: string): boolean => type === '5' || type === '6'

export interface ReportColumn {
  name: string
  caption: string
  align: string
  /** Of a chart: "line" over columns, and "S" for the axis on the right. */
  renderAs: string
  parentAxis: string
}

/** Columns that play one part: "x-axis", "y-axis", "z-axis", "size", "subtitle". In a table each group has a header of its own. */
export interface ColumnGroup {
  id: string
  title: string
  columns: ReportColumn[]
}

/** The markup of a card, with column names in braces. */
export interface CardLayout {
  markup: string
  /** The server writes it as elements, not as text. */
  isXml?: boolean
  orientation: string
  kind: string
  width: string
  height: string
}

export interface ReportComponent {
  /** From "1", by which components name each other. */
  number: string
  /** "Graph", "Map", "Bubble", "Card"; anything else is a table. */
  type: string
  title: string
  subtitle: string
  /** A picture of the server, by its name: it stands before the title. */
  icon: string
  css: string
  source: {
    name: string
    /** Of a servlet, or of a data model. */
    from: string
    isServlet: boolean
  }
  /** The report behind a row, shown below this one. */
  drilldown: string
  /** The report that takes the place of this one, and how its link is called. */
  linkedmetadata: string
  linkTitle: string
  /** Whose record a row leads to, and the column with its key. */
  object: string
  keyColumn: string
  /** The numbers of those that are asked for along with it. */
  refreshComponents: string[]
  /** Only the rows of one value of this column are shown at a time. */
  groupName: string
  groups: ColumnGroup[]
  chartProperties: Record<string, string>
  layout?: CardLayout
}

export interface ReportView {
  id: string
  name: string
  components: ReportComponent[]
}

/** What a report shows, and from where. */
export interface ReportMetadata {
  title: string
  subtitle: string
  /** The user is asked for the filters before anything is loaded. */
  isFilterFirst: boolean
  filters: ReportFilter[]
  views: ReportView[]
}

const attributesOf = (element: Element | undefined): Record<string, string> =>
  Object.fromEntries([...(element?.attributes ?? [])].map(({ name, value }) => [name, value.trim()]))
const childrenOf = (element: Element | undefined, name: string): Element[] =>
  [...(element?.children ?? [])].filter(({ nodeName }) => nodeName === name)
const textIn = (element: Element, name: string): string => childrenOf(element, name)[0]?.textContent?.trim() ?? ''

function readFilter(element: Element): ReportFilter {
  const {
    field_name = '',
    label = field_name,
    parameter = field_name,
    type = '1',
    moduleName = '',
    show_ontitle = '',
  } = attributesOf(element)
  const values = childrenOf(element, 'value').map((value) => {
    const description = value.textContent?.trim() ?? ''
    return { code: value.getAttribute('code') ?? description, description }
  })
  return { fieldName: field_name, label, parameter, type, moduleName, isOnTitle: isYes(show_ontitle), values }
}

function readGroup(element: Element): ColumnGroup {
  const { id = '', col_group_title = '' } = attributesOf(element)
  const columns = childrenOf(element, 'columns').map((column) => {
    const { field_name = '', caption = field_name, align = '', renderas = '', parentaxis = '' } = attributesOf(column)
    return { name: field_name, caption, align: align.toLowerCase(), renderAs: renderas, parentAxis: parentaxis }
  })
  return { id: id.toLowerCase(), title: col_group_title, columns }
}

/** What stands in an element as elements, as if it had been written as a text: pages would take an empty "<i/>" for one that is still open. */
function markupOf(element: Element): string {
  const read = new DOMParser().parseFromString(
    `<div xmlns="http://www.w3.org/1999/xhtml">${element.innerHTML}</div>`,
    'application/xhtml+xml',
  )
  // A document that nobody sees: on the page, pictures would be asked for by the names of their columns.
  return document.implementation.createHTMLDocument().importNode(read.documentElement, true).innerHTML
}

function readLayout(element: Element | undefined): CardLayout | undefined {
  if (!element) return undefined
  const { orientation = '', kind = '', width = '', height = '' } = attributesOf(element)
  const markup = element.children.length ? markupOf(element) : (element.textContent ?? '')
  return { markup, orientation: orientation.toLowerCase(), kind: kind.toLowerCase(), width, height }
}

function readComponent(element: Element, index: number): ReportComponent {
  const given = attributesOf(element)
  return {
    number: String(index + 1),
    type: given.type ?? '',
    title: textIn(element, 'ComponentTitle'),
    subtitle: textIn(element, 'component_subTitle'),
    icon: given.component_icon ?? '',
    css: given.component_css ?? '',
    source: { name: given.datasource ?? '', from: given.source ?? '', isServlet: given.dataSourceType?.toLowerCase() === 'servlet' },
    drilldown: given.drilldown ?? '',
    linkedmetadata: given.linkedmetadata ?? '',
    linkTitle: given.linkTitle ?? '',
    object: given.moduleName ?? '',
    keyColumn: given.field_name ?? '',
    refreshComponents: readList(given.refreshComponents),
    groupName: given.groupName ?? '',
    groups: childrenOf(element, 'column_group').map(readGroup),
    chartProperties: { mapbypercent: given.mapbypercent ?? '', ...attributesOf(childrenOf(element, 'chart_properties')[0]) },
    layout: readLayout(childrenOf(element, 'layout')[0]),
  }
}

/**
 * The description within its JSON. Older servers write a quote where the XML has none and a backslash where JSON needs none: what can't be
 * read as it stands is read without both.
 */
function readDescription(text: string): Element | undefined {
  const { metaData } = readObject(text) ?? {}
  if (typeof metaData !== 'string') return undefined
  const written = JSON.stringify(metaData).replaceAll('\\', '').replaceAll('"', ' ')
  return readXml(metaData, { keepsBlanks: true }) ?? readXml(written, { keepsBlanks: true })
}

export function readReportMetadata(text: string): ReportMetadata {
  const root = readDescription(text)
  const [filters, views] = [elementsOf(root, 'filters'), elementsOf(root, 'view')]
  if (!root || !(filters.length || views.length)) throw new Error('No description of a report.')
  return {
    title: textOf(root, 'page_title').trim(),
    subtitle: textOf(root, 'sub_title').trim(),
    isFilterFirst: filters.at(-1)?.getAttribute('display') === 'Y',
    filters: filters.flatMap((one) => childrenOf(one, 'filter')).map(readFilter),
    views: views.map((view) => ({
      id: view.getAttribute('id') ?? '',
      name: view.getAttribute('name') ?? '',
      components: childrenOf(view, 'component').map(readComponent),
    })),
  }
}

/** The description of a report, by its name. */
export const reportMetadata: Exchange<{ name: string }, ReportMetadata> = {
  needs: 'proof',
  method: 'GET',
  path: '/vetra/ParentMetaDataServlet',
  parameters: ({ name }) => ({ fileName: name }),
  read: readReportMetadata,
}
