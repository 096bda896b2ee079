/*
 * One test runs a table of reader, reply text and expected result, with replies that are empty,
 * bare or hold a lone object.
 */
import { expect, test } from 'vitest'
import { readFigures, readModelFigures } from './componentData.ts'
import { dashboardPages } from './dashboardPages.ts'
import { dashboardFigures, readDashboardMetadata } from './hosted/dashboards.ts'

// toMatchObject lets further members pass but compares the length of lists, so [] demands an empty
// list and [{}] exactly one entry: the lone filter and view must come back wrapped.
test.each<[(text: string) => object, string, object]>([
  [dashboardPages.read, '<DASHBOARD_PAGE><TITLE>Sales</TITLE></DASHBOARD_PAGE>', [{ title: 'Sales', components: [] }]],
  [dashboardPages.read, '', []],
  [readFigures, '{}', []],
  [readFigures, 'null', []],
  [readFigures, '<Root/>', []],
  [readFigures, '[{"units": 3}]', [{ units: '3' }]],
  [readModelFigures, '{}', []],
  [readModelFigures, '{"0": {"units": 3}}', [{ units: '3' }]],
  [readModelFigures, '{"DETAILS": [{"units": 3}]}', [{ units: '3' }]],
  [dashboardFigures.read as () => object, 'null', []],
  [dashboardFigures.read as () => object, '<Root/>', []],
  [
    readDashboardMetadata,
    '{"filters": {"filter": {"col_name": "region"}}, "view": {"name": "Calls"}}',
    { filters: { filter: [{}] }, view: [{}] },
  ],
])('%o reads %s', (read, text, found) => expect(read(text)).toMatchObject(found))
