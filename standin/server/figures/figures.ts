/*
 * Answers the requests for dashboard pages, reports and their figures from the company's
 * dashboards. A client reads the pages, then the metadata of a report, whose components name the
 * source to ask for next; the rows are counted from that source for the visitor and the values of
 * the request. The entries may leave much out, so defaults are filled in before anything is
 * written. An unknown report, source or list is answered with a named error.
 */
import { writeText } from '../../../kit/texts/xml.ts'
import { writeFigures } from '../../../wire/figures/componentData.ts'
import { writeDashboardPages } from '../../../wire/figures/dashboardPages.ts'
import type { ReportComponent, ReportFilter } from '../../../wire/figures/reportMetadata.ts'
import { writeReportMetadata } from '../../../wire/figures/writeReportMetadata.ts'
import { writeLookup } from '../../../wire/lookups/lookup.ts'
import type { Asked, SessionAnswers } from '../answers.ts'
import { findObject, recordsFor } from '../businessData.ts'
import { errorReply } from '../errors.ts'
import { company } from '../readCompany.ts'
import { countFigures } from './countFigures.ts'
import type { OwnComponent, OwnReport } from './dashboards.ts'
import { workSummary } from './workSummary.ts'

const { dashboards } = company

/**
 * The defaults stand before the spread, so whatever the entry gives wins. A filter with only the
 * fieldName "week" gets "week" as its parameter too. Here `values` is the code of a list, which is
 * replaced by the entries of that list; without a known list the filter offers none.
 */
const describeFilter = ({ values, ...given }: NonNullable<OwnReport['filters']>[0]): ReportFilter => ({
  fieldName: '',
  label: '',
  parameter: given.fieldName ?? '',
  type: '1',
  moduleName: '',
  isOnTitle: false,
  ...given,
  values: Object.entries(dashboards.lists[values ?? ''] ?? {}).map(([code, description]) => ({ code, description })),
})

/**
 * What is taken out by name here goes into the answer under another name or in another shape; the
 * rest is copied as it stands over the empty defaults.
 */
function describeComponent(own: OwnComponent, index: number): ReportComponent {
  const {
    source = '',
    servlet = 'DashboardDataServlet',
    model,
    columns = {},
    card,
    cardIsXml: isXml,
    orientation = '',
    kind = '',
    refreshes = [],
    chart = {},
    ...given
  } = own
  // A model takes the place of the servlet and turns isServlet off. Columns become groups: {
  // "x-axis": [["week"]] } gives a group with the id "x-axis", no title, and a column whose
  // caption is "week" as well. Groups with other ids than those of the pattern have their id as
  // title. An empty card still makes a layout; only a card left out makes none.
  return {
    number: String(index + 1),
    subtitle: '',
    icon: '',
    css: '',
    drilldown: '',
    linkedmetadata: '',
    linkTitle: '',
    groupName: '',
    object: '',
    keyColumn: '',
    ...given,
    source: { name: source, from: model ?? servlet, isServlet: !model },
    refreshComponents: refreshes,
    groups: Object.entries(columns).map(([id, listed]) => ({
      id,
      title: /^(?:[xyz]-axis|size|subtitle)$/.test(id) ? '' : id,
      columns: listed.map(([name, caption = name, align = '']) => ({ name, caption, align, renderAs: '', parentAxis: '' })),
    })),
    chartProperties: chart,
    layout: card === undefined ? undefined : { markup: card, isXml, orientation, kind, width: '', height: '' },
  }
}

/**
 * Views are numbered from 1 in the order of the object's keys, where names that are whole numbers
 * would come before all others.
 */
function sendReport({ values: { fileName = '' } }: Asked): string {
  const report = dashboards.reports.find(({ code }) => code === fileName)
  if (!report) return errorReply.named('E', `There is no report "${fileName}".`)
  const { title, subtitle = '', asksFirst = false, filters = [], views } = report
  return writeReportMetadata({
    title,
    subtitle,
    isFilterFirst: asksFirst,
    filters: filters.map(describeFilter),
    views: Object.entries(views).map(([name, components], index) => ({
      id: String(index + 1),
      name,
      components: components.map(describeComponent),
    })),
  })
}

function sendFigures({ visitor, values }: Asked): string {
  const source = dashboards.sources.find(({ code }) => code === values.dataSourceName)
  return source
    ? writeFigures(countFigures(source, visitor, values))
    : errorReply.named('E', `There are no figures "${values.dataSourceName}".`)
}

/** The records of an object, or what stands in a list. */
function sendValues({ visitor, values: { OBJ_NAME = '' } }: Asked): string {
  // Lists are looked up before objects, so a list hides an object of the same code.
  const list = dashboards.lists[OBJ_NAME]
  if (list) return writeLookup(Object.entries(list).map(([code, description]) => ({ code, description })))
  const object = findObject(OBJ_NAME)
  if (!object) return errorReply.named('E', `There is no list "${OBJ_NAME}".`)
  const records = recordsFor(visitor, OBJ_NAME)
  // The description is the first column of the first form that has a label and is no key. An
  // object offered here needs such a column, or this throws.
  const title = object.forms[0]!.columns.find(({ key, label }) => !key && label)!.name
  return writeLookup(records.rows().map((row) => ({ code: records.company.keyOf(row), description: row[title] ?? '' })))
}

/** How many of the visits that somebody has planned he has made. */
function keptPlan(person: string): Record<string, string> {
  // A missing source, a source without rows and a person without a row all end in the same answer,
  // that nothing was planned.
  const row = dashboards.sources.find(({ code }) => code === 'plans_kept')?.rows?.find(({ empname }) => empname === person)
  return row ? { 'Visits planned': `${row.planned}`, 'Visits made': `${row.made}` } : { Visits: 'None planned this month' }
}

/** What lies behind a figure, as a page of the server. */
const drillDownPage = ({ values }: Asked): string => {
  // Only the compliance grid looks anything up; any other page shows the values of the request
  // itself.
  const told = values.metadataname === 'compliancegrid' ? keptPlan(values.personName ?? '') : values
  // Empty values are dropped, but a count of 0 stays, since it has become the text "0" by now.
  const given = Object.entries(told).filter(([name, value]) => value && name !== 'file')
  const lines = given.map(([name, value = '']) => `<tr><th>${writeText(name)}</th><td>${writeText(value)}</td></tr>`)
  return `<!doctype html><html lang="en"><head><title>Behind the figure</title>
    <style>body { margin: 0; color: #121a2b; font: 16px/24px Roboto, Arial, sans-serif } th { padding-right: 16px; text-align: left }</style>
    </head><body><table>${lines.join('')}</table></body></html>`
}

/**
 * The sheet is the HTML that the client has sent, handed back under the type of a spreadsheet. Its
 * name is percent-encoded, because a header can't carry every character: "Café" becomes
 * "Caf%C3%A9".
 */
const sheetType = 'application/vnd.ms-excel'

export const figures: SessionAnswers = {
  ...workSummary,
  // A user without pages gets an empty list, not an error. Ids count from P1 for pages, and from
  // C1 anew within each page.
  StaticDashboardServlet: (_, { user }) =>
    writeDashboardPages(
      (dashboards.pages[user.code] ?? []).map(({ title, type = '', components }, index) => ({
        id: `P${index + 1}`,
        type,
        title,
        components: components.map((one, place) => ({ id: `C${place + 1}`, type: '', resource: '', uri: '', ...one })),
      })),
    ),
  ParentMetaDataServlet: sendReport,
  DashboardDataServlet: sendFigures,
  DashboardFilterServlet: sendValues,
  'dwh/drillDown.jsp': drillDownPage,
  'ZynRIA/excel': ({ values: { html = '', fileName = '' } }) =>
    new Response(html, {
      headers: { 'Content-Type': sheetType, 'Content-Disposition': `attachment; filename*=UTF-8''${encodeURIComponent(fileName)}` },
    }),
}
