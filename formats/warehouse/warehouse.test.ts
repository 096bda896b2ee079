/*
 * Checks the drawing on two levels: first the exact lines, numbers and labels of a bare WHMap,
 * then the whole field, from its JSON value to pointing, scrolling and a later value. The paths
 * given to draw run through one map, so their order counts: numbering and the shift of a colliding
 * way depend on those before.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import '../../start/formats.ts'
import '../../kit/theme.css'
import '../../kit/parts.css'
import { openStartPage } from '../../tools/openStartPage.ts'
import { showField } from '../../tools/showField.ts'
import { type Path, WHMap } from './WHMap.ts'

beforeEach(openStartPage)

/** Rows and columns as in the other tests, in places of 30 pixels. */
function draw(...paths: Path[]): WHMap {
  const map = new WHMap(document.body.appendChild(document.createElement('div')), 30, 30, 5, 4)
  map.init()
  for (const path of paths) map.drawPickPath(path)
  return map
}
const attributes = (element: Element, ...names: string[]): number[] => names.map((name) => Number(element.getAttribute(name)))
const linesOf = ({ canvas }: WHMap): string[] =>
  [...canvas.querySelectorAll('.way')].map((line) => {
    const [x1, y1, x2, y2] = attributes(line, 'x1', 'y1', 'x2', 'y2')
    return `${x1},${y1} ${x2},${y2}`
  })
const countsOf = ({ canvas }: WHMap): string[] =>
  [...canvas.querySelectorAll('.count')].map((count) => `${count.textContent} at ${attributes(count, 'x', 'y')}`)

/** Columns and rows: "1,1 1,2". */
const ways = (...points: string[]): Path[] =>
  points.map((way) => way.split(' ').map((point) => point.split(',').map(Number) as unknown as Path[0]))

test('a way leaves its stop into the aisle, crosses at the edge, and lies beside the one before it', () => {
  // Columns start at 16, 58, 100, 142 and rows at 16, 50, 84, 118, 152. The first way steps (8 +
  // 4) / 2 = 6 into the aisle and crosses at 152 + 30 = 182. The third shares 3,3 with the second,
  // so it crosses 5 lower, at 187. The fourth touches the third, but two in a row are never both
  // shifted, so it stays at 16.
  const map = draw(...ways('1,1 1,2 3,2', '3,2 3,3', '3,3 3,4 0,4', '0,4 0,3 2,3'))
  expect(linesOf(map)).toEqual([
    ...['58,50 52,50', '52,50 52,182', '52,182 142,182', '142,182 142,84', '142,84 142,118'],
    ...['142,118 136,118', '136,118 136,187', '136,187 16,187', '16,187 16,152'],
    ...['16,152 10,152', '10,152 10,16', '10,16 100,16', '100,16 100,118'],
  ])
  expect(countsOf(map)).toEqual(['1 at 61,60', '2 at 145,94', '3 at 145,128', '4 at 19,162', '5 at 103,128'])
  const labels = [...map.canvas.querySelectorAll('.label')].map((label) => attributes(label, 'x', 'y').join())
  expect(labels).toEqual(['27,8', '69,8', '111,8', '153,8', '0,35', '0,69', '0,103', '0,137', '0,171'])
  // Width is 4 * 30 + 5 * 4 + 3 * 8 + 12 = 176, height 5 * 30 + 6 * 4 + 12 + 5 = 191.
  expect(map.canvas.getAttribute('viewBox')).toBe('0 0 176 191')
  expect(map.getDataURL()).toMatch(/^data:image\/png;base64,.{500}/)
})

// A first way that ends at 0,0 draws nothing but raises the total to 1, so the next one is an
// ordinary way numbered from 1. From 0,0 the step aside is 0, which leaves the line of no length
// in the last case.
test.each([
  ['that ends in the corner is only counted', ['1,0 0,0', '0,0 0,2'], ['16,16 16,84'], ['1 at 19,26', '2 at 19,94']],
  ['within a column goes through all its points', ['1,0 1,3 1,1'], ['58,16 58,118', '58,118 58,50'], ['1 at 61,26', '2 at 61,60']],
  [
    'from the corner needs no aisle',
    ['0,0 0,1 1,1'],
    ['16,16 16,16', '16,16 16,182', '16,182 58,182', '58,182 58,50'],
    ['1 at 19,26', '2 at 61,60'],
  ],
])('a first way %s', (_, points, lines, counts) => {
  const map = draw(...ways(...points))
  expect([linesOf(map), countsOf(map)]).toEqual([lines, counts])
})

const format = { format: '[WHMap]' }
const stop = (LOC_ID: string, FLOW_PATH: unknown, TOOLTIP_DATA: string) => ({ LOC_ID, FLOW_PATH, TOOLTIP_DATA })

test('a picker reads at each stop what to take, and below the map what has no place on it', async () => {
  // Keys that are whole numbers come first and ascending, so stop 2 is drawn before stop 10.
  const stops = {
    10: stop(
      '1,1',
      [
        [2, 1],
        [1, 1],
      ],
      'Rice',
    ),
    2: stop(
      ' 2, 1',
      [
        [0, 0],
        [2, 1],
      ],
      '<b onclick="alert(1)">Coffee</b><script>alert(1)</script>',
    ),
    a: stop(
      '9,9',
      [
        [1, 1],
        [9, 9],
      ],
      'Old <i>cheese</i>',
    ),
    b: null,
    c: stop(
      '1, 1',
      [
        [1, 1],
        [0, 0],
        [1, 1],
      ],
      'Salt',
    ),
    d: stop('0,1', '', 'Tea'),
  }
  const { element, model } = showField(format, JSON.stringify({ ROWS: 2, COLS: 3, LOCATION_INFO: stops }))
  // Place 9,9 lies outside of 3 columns and 2 rows and is named by its text; null has no text, so
  // its key stands in.
  expect(element.querySelector('p')!.textContent).toBe('Not on the map: Old cheese; b')
  const blocks = [...element.querySelectorAll<SVGElement>('[data-loc-code]')]
  // Selecting a place moves its block to the end, which gives the order of the stops. 0,0 is
  // marked as well, but no stop names it, so it has no code.
  expect(blocks.map(({ ariaLabel }) => ariaLabel)).toEqual([
    'Column 3, row 2. Coffee',
    'Column 2, row 2. Rice Salt',
    'Column 1, row 2. Tea',
  ])
  // Stop c begins and ends at 1,1, where 3 is already written: only the 4 is added.
  expect([...element.querySelectorAll('.count')].map(({ textContent }) => textContent)).toEqual(['1', '2', '3 4'])
  const point = (block: Element): void => {
    const { left, top } = block.getBoundingClientRect()
    // The listener is on the canvas, so the event has to bubble up from the block.
    block.dispatchEvent(new MouseEvent('mousemove', { bubbles: true, clientX: left + 9, clientY: top + 9 }))
  }
  const told = (): string | undefined => document.querySelector('.vetra-tooltip')?.innerHTML
  for (const block of blocks.slice(0, 2)) point(block)
  expect(told()).toBe('<div class="info-container">Rice<hr>Salt</div>')
  point(blocks[0]!)
  expect(told()).toBe('<div class="info-container"><b>Coffee</b></div>')
  dispatchEvent(new Event('scroll'))
  expect(told()).toBeUndefined()
  model.take([['Detail1.1.x', { value: '{"ROWS":1,"COLS":1}' }]])
  expect(element.querySelectorAll('.cell')).toHaveLength(1)
})

// Without COLS the columns are NaN, and an empty array has neither measure: both are turned down
// quietly. Broken JSON and null throw, which loadWHMap logs and answers with false.
test.each(['{"ROWS":5,"LOCATION_INFO":{}}', '{"ROWS":5,', '[]', 'null'])('what is no warehouse stays as it is: %s', (value) => {
  const log = vi.spyOn(console, 'error').mockReturnValue()
  const { element, model } = showField(format, value)
  const box = element.querySelector<HTMLTextAreaElement>('textarea')!
  expect([box.value, box.readOnly, model.isChanged]).toEqual([value, true, false])
  log.mockRestore()
})
