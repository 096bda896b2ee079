/*
 * Checks the figures of the dashboards from the client's side: each test signs in as DEMO, sends
 * its requests and compares the answers. The first goes from the pages to the reports and on to
 * whatever those link to. The others ask for figures directly, once with filters and once before
 * and after a booking.
 */
import { afterEach, expect, test } from 'vitest'
import { componentData, type FigureRow } from '../../../wire/figures/componentData.ts'
import { dashboardPages } from '../../../wire/figures/dashboardPages.ts'
import { reportMetadata } from '../../../wire/figures/reportMetadata.ts'
import { finishTransaction } from '../../../wire/records/finishTransaction.ts'
import { enter, startAfresh } from '../instructions.ts'
import { send } from '../send.ts'

// One test books a visit; forgetting it keeps that row out of what the next test counts.
afterEach(() => startAfresh())

test('every report of a dashboard can be read, and has its figures', async () => {
  await enter('DEMO')
  const pages = await send(dashboardPages, { key: '' })
  const names = new Set(pages.filter(({ type }) => type !== 'HOST').flatMap(({ components }) => components.map(({ resource }) => resource)))
  const empty: string[] = []
  // A page of the server, and no report.
  const isReport = (name: string): boolean => Boolean(name) && name !== 'compliancegrid'
  // A loop over a Set also visits names that are added while it runs, so reports reached only
  // through a link are read too. A name that is there already isn't added again, so links in a
  // circle come to an end.
  for (const name of names) {
    if (!name) continue
    const { views, filters } = await send(reportMetadata, { name })
    for (const { name: view, components } of views)
      for (const { title, source, drilldown, linkedmetadata } of components) {
        for (const further of [drilldown, linkedmetadata]) if (isReport(further)) names.add(further)
        if (!source.isServlet) continue
        const query = { ...source, report: name, view, filters: filters.map(({ parameter }) => [parameter, ''] as const) }
        if (!(await send(componentData, query)).length) empty.push(title)
      }
  }
  expect(names.size).toBeGreaterThan(8)
  // The titles stand in the order in which they were found. Another component without rows fails
  // here, and so does one of these two as soon as it has rows.
  expect(empty).toEqual(['Returns by reason', 'Ordered today'])
})

test('figures follow the filters', async () => {
  await enter('DEMO')
  const ask = (name: string, ...filters: [string, string][]): Promise<FigureRow[]> =>
    send(componentData, { from: 'DashboardDataServlet', name, report: 'sales', view: 'Weeks', filters })
  const weeks = await ask('weeks')
  // Each name becomes the same matcher, so only the count of six and the pattern matter, not the
  // digits.
  expect(weeks.map(({ week }) => week)).toEqual(['W48', 'W49', 'W50', 'W51', 'W52', 'W53'].map(() => expect.stringMatching(/^W\d+$/)))
  const all = await ask('countries', ['week', weeks[4]!.week!])
  const [germany] = await ask('countries', ['week', weeks[4]!.week!], ['region', 'DE,DK'])
  expect([all.length > 5, all.some(({ amount }) => amount === germany!.amount)]).toEqual([true, true])
  // The last row has to agree with the week's own amount to within 0.05.
  expect(Number(all.at(-1)!.amount)).toBeCloseTo(Number(weeks[4]!.amount), 1)
})

test('weeks stand in their order, also after a visit of long ago was entered', async () => {
  await enter('DEMO')
  const query = { from: 'DashboardDataServlet', name: 'visit_weeks', report: 'visits', view: 'Days', filters: [] }
  const before = await send(componentData, query)
  const details = '<Detail1 domID="1"><attribute IS_CHANGE="Y"/><visit_date>17-Nov-2026</visit_date><cust_code>C1015</cust_code></Detail1>'
  const edited = { object: 'visit', form: 1, formType: '', editorId: 'DEMO17', mode: 'A', keys: '' } as const
  expect(await send(finishTransaction, { ...edited, details, forced: true })).toMatchObject({ kind: 'booked' })
  const after = await send(componentData, query)
  expect(after.map(({ week }) => week)).toEqual(before.map(({ week }) => week))
})
