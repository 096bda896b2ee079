import type { DashBoardPage } from '../../../wire/figures/dashboardPages.ts'
import type { ReportFilter, ReportView } from '../../../wire/figures/reportMetadata.ts'
import { CompanyMistake, checkEntries, checkEntry, type Fields } from '../checkEntry.ts'
import type { Source } from './countFigures.ts'

/** What users see at a glance; companies/README.md says what each value means. */
export interface Dashboards {
  /** By the codes of users. */
  pages: Record<string, OwnPage[]>
  reports: OwnReport[]
  sources: Source[]
  /** Values that filters offer: code -> what it means. */
  lists: Record<string, Record<string, string>>
  /** Dashboards of the component host, as the server describes them, and figures that some of them show. */
  hosted?: { boards: Record<string, object>; replies: Record<string, unknown> }
}

interface OwnPage {
  title: string
  type?: string
  components: Partial<DashBoardPage['components'][0]>[]
}

export interface OwnReport {
  code: string
  title: string
  subtitle?: string
  asksFirst?: boolean
  filters?: (Partial<Omit<ReportFilter, 'values'>> & { values?: string })[]
  views: Record<string, OwnComponent[]>
}

type Component = ReportView['components'][0]
type Given = Partial<
  Pick<Component, 'subtitle' | 'icon' | 'css' | 'drilldown' | 'linkedmetadata' | 'linkTitle' | 'groupName' | 'object' | 'keyColumn'>
>

export interface OwnComponent extends Given {
  type: string
  title: string
  /** The code of the figures; `model` instead, where a data model has the rows. */
  source?: string
  model?: string
  /** A servlet that reckons its figures itself. */
  servlet?: string
  refreshes?: string[]
  /** Group -> its columns, each with caption and alignment. */
  columns?: Record<string, [name: string, caption?: string, align?: string][]>
  chart?: Record<string, string>
  card?: string
  /** The markup stands in the description as elements, not as text. */
  cardIsXml?: boolean
  orientation?: string
  kind?: string
}

const page: Fields<OwnPage> = { title: 'text', type: 'text?', components: 'list' }
const report: Fields<OwnReport> = {
  code: 'text',
  title: 'text',
  subtitle: 'text?',
  asksFirst: 'true or false?',
  filters: 'list?',
  views: 'value',
}
const component: Fields<OwnComponent> = {
  type: 'text',
  title: 'text',
  subtitle: 'text?',
  source: 'text?',
  model: 'text?',
  servlet: 'text?',
  refreshes: 'list of texts?',
  columns: 'value?',
  chart: 'group of texts?',
  card: 'text?',
  cardIsXml: 'true or false?',
  orientation: 'text?',
  kind: 'text?',
  icon: 'text?',
  css: 'text?',
  drilldown: 'text?',
  linkedmetadata: 'text?',
  linkTitle: 'text?',
  groupName: 'text?',
  object: 'text?',
  keyColumn: 'text?',
}
const source: Fields<Source> = {
  code: 'text',
  rows: 'list?',
  object: 'text?',
  form: 'whole number?',
  newest: 'whole number?',
  where: 'text?',
  by: 'text?',
  each: 'text?',
  values: 'value?',
  order: 'text?',
  top: 'whole number?',
  rising: 'true or false?',
  total: 'text?',
  filters: 'group of texts?',
}

export function checkDashboards(given: unknown, objects: { code: string }[]): asserts given is Dashboards {
  checkEntry<Dashboards>('dashboards', given, 'the file', {
    pages: 'value',
    reports: 'list',
    sources: 'list',
    lists: 'value',
    hosted: 'value?',
  })
  const { pages, reports, sources } = given
  for (const [user, one] of Object.entries(pages)) checkEntries<OwnPage>(`dashboards.json: "${user}" in dashboards`, one, page)
  checkEntries('dashboards', reports, report)
  checkEntries('dashboards', sources, source)
  const named = new Set(sources.map(({ code }) => code))
  for (const { code, views } of reports)
    for (const components of Object.values(views)) {
      checkEntries<OwnComponent>('dashboards', components, component)
      const lost = components.find((one) => one.source && !named.has(one.source))
      if (lost)
        throw new CompanyMistake(`dashboards.json: "${lost.title}" of "${code}" has the source "${lost.source}", which isn't listed.`)
    }
  const lost = sources.find(({ object }) => object && !objects.some(({ code }) => code === object))
  if (lost) throw new CompanyMistake(`dashboards.json: "${lost.code}" counts "${lost.object}", which is no object.`)
}
