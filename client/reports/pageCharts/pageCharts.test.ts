/*
 * Checks in a browser what pages get from the chart and frame functions: containers, drawn charts,
 * the PDF export, and the links behind figures. Before each test the start page is opened, the
 * server starts afresh, and DEMO is entered. Serial and bubble charts are drawn after their call
 * has returned, so the tests wait for what appears. The list of exported charts lives in its
 * module and isn't cleared here, so the steps of the export test build on each other.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { enter, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { chartFunctions } from './chartFunctions.ts'
import { frameFunctions } from './frames.ts'
import { readChartLink } from './readChartLink.ts'

const close = vi.fn()
/**
 * Made once with this `close`, so the mock is cleared before each test; a new one wouldn't be
 * known to `charts`.
 */
const charts = chartFunctions(close)

beforeEach(async () => {
  openStartPage()
  await startAfresh()
  await enter('DEMO')
  close.mockClear()
  document.body.insertAdjacentHTML('beforeend', '<div id="chartContainer"></div>')
})

/**
 * The drawn chart as a screen reader finds it, its figures being in the label; null until it is
 * there.
 */
const spoken = (place: string): Element | null => document.querySelector(`#${place} [role="img"]`)

test('a component and what lies behind it stand in containers of their own, and go with all that they hold', async () => {
  // "NA" means that no component of the host is loaded into it. Only the type "T" gets the head of
  // a table.
  frameFunctions.outerDiv('sales', 'NA', 'C', '', 'chartContainer', true)
  frameFunctions.outerDiv('weeks', 'NA', 'T', 'own', 'chartContainer', false)
  // In document order. The outer elements have no class, hence the blank at the end of their
  // entries. The line comes only with the second one, which isn't a parent.
  expect([...document.querySelectorAll('#chartContainer *')].map(({ id, className }) => `${id} ${className}`)).toEqual([
    ...['salesDivOuter ', 'salesDiv outerChartContainer', 'sales sales', 'saleshead chartContainerHead'],
    ...['weeksDivOuter ', 'weeksDivhr line', 'weeksDiv own', 'weeks weeks', 'weekshead chartContainerGridHead'],
  ])
  // One value is a number, the other a text: both must be read. If the ring has a hole, its middle
  // says "7 Visits", as the first label is left out.
  const config = {
    dataProvider: [
      { name: 'Calls', value: 3 },
      { name: 'Visits', value: '4' },
    ],
    innerRadius: '40%',
    allLabels: [{ text: 'Calls' }, { text: 'Visits' }],
  }
  charts.createChartFromJson(JSON.stringify(config), '', 'weeks', '', '', '', '', '', 'pie')
  await vi.waitFor(() => expect(spoken('weeks')?.ariaLabel).toBe('Calls: 3; Visits: 4'))
  frameFunctions.clearDivOnCloseButton('weeksDiv')
  // The line above the frame has gone as well, by its id "weeksDivhr"; only the empty outer
  // element is left.
  expect(document.querySelector('#weeksDivOuter')?.childElementCount).toBe(0)
  expect(() => frameFunctions.clearDivOnCloseButton('weeksDiv')).toThrow('weeksDiv')
  // This one adds "Div" to the id by itself, unlike the call above.
  frameFunctions.clearDiv('sales')
})

test('bubbles are drawn on the canvas of their page, and a chart has the height that its page has given it', async () => {
  document.querySelector('#chartContainer')!.innerHTML =
    '<canvas id="canvasown" height="120"></canvas><div id="low" style="height: 90px"></div>'
  const own = document.querySelector<HTMLCanvasElement>('#canvasown')!
  // False: the canvas is the page's own, found as "canvas" + "own". With no bubbles, the message
  // stands next to it.
  charts.bubbleChart('{"datasets":[]}', 'own', 'Visits', 'Orders', '', false)
  await vi.waitFor(() => expect(own.nextElementSibling?.textContent).toContain('No data found'))
  const bubbles = JSON.stringify({ datasets: [{ label: 'East', data: [{ x: 3, y: 4, r: 5 }] }] })
  // Drawn on the same canvas again: `lifeIn` ends the first chart there before this one begins.
  charts.bubbleChart(bubbles, 'own', 'Visits', 'Orders', '', false)
  charts.bubbleChart(bubbles, 'chartContainer', 'Visits', 'Orders', '', true)
  charts.createChartFromJson('{"dataProvider":[{"name":"Calls","value":3}]}', '', 'low', '', '', '', '', '', 'pie')
  for (const [canvas, height] of [
    [own, 120],
    [document.querySelector<HTMLCanvasElement>('canvas#canvaschartContainer')!, 220],
  ] as const)
    await vi.waitFor(() => {
      expect(canvas.clientHeight).toBe(height)
      // An untouched canvas has nothing but zeros, so one other byte shows that something was
      // drawn.
      expect(canvas.getContext('2d')!.getImageData(0, 0, canvas.width, canvas.height).data.some(Boolean)).toBe(true)
    })
  // The 90 pixels come from the style of the element, the 120 above from the attribute of the
  // canvas.
  await vi.waitFor(() => expect(document.querySelector('#low canvas')?.clientHeight).toBe(90))
  // Still the same element: the chart was drawn on it, not put in its place.
  expect(document.querySelector('#canvasown')).toBe(own)
  // Ends the charts too, since removing an element aborts what lives in it.
  for (const id of ['low', 'InnerdivchartContainer', 'canvasown']) frameFunctions.clearDivOnCloseButton(id)
})

test('all charts of a page go into one PDF, and the page closes once the server has it', async () => {
  for (const id of ['a', 'b']) frameFunctions.innerDiv(id, 'chartContainer')
  const config = JSON.stringify({ data: [{ label: 'W1', value: '3' }] })
  const sent = vi.spyOn(window, 'fetch')
  await letFail({ what: 'late', ms: 300, path: 'QCBatchExportPDFServlet' })
  // Started together, so that both are announced before the first picture is saved. One after the
  // other, the first would count as complete, and the PDF would be made with it alone.
  await Promise.all(
    ['a', 'b'].map((id) => charts.createKitChart(config, id, `chartContainer${id}`, '200', '300', 'Column2D', 'DEMO', 'Cheese')),
  )
  const asked = sent.mock.calls.map(([url]) => new URL(String(url), location.href).searchParams)
  // The names stand in the order in which the charts were announced.
  expect(asked.find((given) => given.has('imgNameList'))?.get('imgNameList')).toBe('myChartIdaDEMO,myChartIdbDEMO')
  expect(close).toHaveBeenCalledOnce()

  await letFail({ what: 'error', message: 'No room.', path: 'QCBatchExportPDFServlet' })
  // Not awaited, as its promise also waits for the alert, which is closed only below.
  void charts.createKitChart(config, 'c', 'chartContainera', '', '', 'Pie', 'DEMO', 'Cheese')
  await expect.element(page.getByText(/^The chart with DOM Id myChartIdcDEMO could not be saved on server\./)).toBeVisible()
  await page.getByRole('button', { name: 'OK' }).click()
  // Still the one call from before: a picture that isn't saved doesn't count, so no second PDF is
  // asked for.
  expect(close).toHaveBeenCalledOnce()
  for (const id of ['a', 'b']) frameFunctions.clearDivOnCloseButton(`chart${id}`)
})

test('what lies behind a figure comes in a frame from the page that the start page names', () => {
  // The blanks around the value are cut off, and its "&" is encoded; otherwise it would end the
  // parameter after "R".
  frameFunctions.linkFunction('by_country', ' R&D ', '&REGION=North', '', 'YEAR=2026', '', '', 300)
  const { pathname, searchParams } = new URL(document.querySelector<HTMLIFrameElement>('#frame1')!.src)
  // Spread into pairs, the parameters are compared with their order, too.
  expect([pathname, ...searchParams]).toEqual([
    '/vetra/dwh/drillDown.jsp',
    ...[
      ['metadataname', 'by_country'],
      ['REGION', 'North'],
      ['YEAR', '2026'],
      ['CELL_VAL', 'R&D'],
      ['FLAG', 'N'],
    ],
  ])
})

// Three ways to write the same kind of link, and one that leads to no report. In the second, "$"
// stands for "=", and "%26" may be decoded only after the parameters are split, or "a&b" would
// fall apart. In the third, the value of the cell is the second argument.
test.each([
  ['n-/vetra/dwh/drillDown.jsp?metadataname=by_week&REGION=North&CELL_VAL=W1', { REGION: 'North', CELL_VAL: 'W1' }],
  ['j-getModuleLoad-by_week,/vetra/dwh/drillDown.jsp?metadataname$by_week&REGION$a%26b', { REGION: 'a&b' }],
  ["javascript:linkFunction('by_week', 'W1', '&REGION=North', '', 'YEAR=26')", { REGION: 'North', YEAR: '26', CELL_VAL: 'W1' }],
  ['javascript:alert(1)', undefined],
])('the link %s of a chart is read', (link, values) => expect(readChartLink(link)).toEqual(values && { metadataName: 'by_week', values }))
