/*
 * Checks the table through what it draws: the tests hand in lines, click buttons in the header and
 * cells, and read back rows, focus and widths. The style sheets are needed because the last test
 * measures layout. So few rows are drawn within the call itself, so no test has to wait for them.
 */
import '../theme.css'
import '../parts.css'
import { expect, test } from 'vitest'
import { compareCells } from './compareCells.ts'
import { drawTable, type TableLine } from './dataTable.ts'

const until = new AbortController()
const button = (element: HTMLElement, name: string): HTMLElement =>
  [...element.querySelectorAll('button')].find(({ textContent }) => textContent?.trim() === name)!
const firstColumn = (element: HTMLElement): string[] =>
  [...element.querySelectorAll('tbody th')].map(({ textContent }) => textContent!.trim())

test('a tap on the name of a column sorts by dates, numbers or texts, and the next one the other way', () => {
  const values = [
    ['15/01/24', '1,200.00', 'b'],
    ['01/02/24', '9', 'a'],
    ['03/01/24', '-10', 'C'],
  ]
  const columns = [{ name: 'Day' }, { name: 'Amount', align: 'right' as const }, { name: 'Name' }]
  const { element } = drawTable({ title: '', columns, lines: values.map((cells) => ({ cells })), sorts: true }, until.signal)
  // No day occurs twice, so the first column tells the order of the rows. Amounts rise as -10, 9,
  // 1,200; names go by character code, which puts "C" before "a".
  for (const [name, days] of [
    ['Day', ['03/01/24', '15/01/24', '01/02/24']],
    ['Amount', ['03/01/24', '01/02/24', '15/01/24']],
    ['Name', ['03/01/24', '01/02/24', '15/01/24']],
  ] as const) {
    button(element, name).click()
    expect(firstColumn(element)).toEqual(days)
    button(element, name).click()
    expect(firstColumn(element)).toEqual([...days].reverse())
  }
})

// Each list is reversed first: the sort is stable, so a pair that compared as equal would stay the
// wrong way round and fail. 02/01/2026 is 2 January; 10-20-30 is no date, as there is no month 20.
test.each([
  ['Julia', 'Karl', 'Marta'],
  ['Oct 2026', 'December 2026', 'Jan 2027'],
  ['Nov', 'December'],
  ['12/2026', '01/2027'],
  ['02/01/2026', '01/02/2026', '31.12.2026', '01-Jan-2027'],
  ['31-Dec-2026 08:15 AM', '31-Dec-2026 01:00 PM', '01-Jan-2027 00:05'],
  ['-5', '9.5000', '10.2000', '1,200'],
  ['-3%', '9.5 %', '12%', '100 %'],
  ['10-20-30', '9-99-99'],
  ['10-4471', '11-0301', '20-0012'],
])('%s stands before %s', (...ordered) => expect([...ordered].reverse().sort(compareCells)).toEqual(ordered))

test('a group opens below its arrow, which keeps the focus, and a marked cell stays marked', () => {
  const group: TableLine = { cells: [{ text: 'Italy', open: false }, '7'], sums: true }
  const inside: TableLine = { cells: ['Nicolò', { text: '7', leads: true }], depth: 1 }
  const columns = [{ name: 'Country' }, { name: 'Sales' }]
  const taps: unknown[] = []
  const { element, change, mark } = drawTable<TableLine>({ title: '', columns, lines: [group] }, until.signal, {
    onOpen: () => change({ title: '', columns, lines: [{ ...group, cells: [{ text: 'Italy', open: true }, '7'] }, inside] }),
    onTap: (line, column) => taps.push([line, column]),
  })
  // Focus needs the document: on a change the table notes the row of the active element and
  // focuses the first button in the row at the same place.
  document.body.append(element)
  button(element, 'Italy').focus()
  button(element, 'Italy').click()
  expect(firstColumn(element)).toEqual(['Italy', 'Nicolò'])
  expect(document.activeElement).toBe(button(element, 'Italy'))
  button(element, '7').click()
  expect(taps).toEqual([[inside, 1]])
  // Lines are found by identity, so this has to be the very object that went into `change`.
  mark(inside, 1)
  expect(element.querySelector('[aria-current]')?.textContent?.trim()).toBe('7')
  mark()
  expect(element.querySelector('[aria-current]')).toBeNull()
  until.abort()
  element.remove()
})

test('codes and dates leave their room to a name, which is read whole', () => {
  const name = 'Großhandel Schönfelder GmbH & Co. KG, Hamburg'
  const columns = ['Order', 'Day', 'Customer'].map((name) => ({ name }))
  // "SO-1" and the day stay within 12 characters and the name doesn't, so the third column gets
  // the room.
  const { element } = drawTable({ title: '', columns, lines: [{ cells: ['SO-1', '05-Jan-2027', name] }] }, until.signal)
  element.style.width = '700px'
  document.body.append(element)
  const cell = element.querySelector<HTMLElement>('td:last-child')!
  expect(cell.scrollWidth).toBe(cell.clientWidth)
  expect(element.querySelector('th')!.clientWidth).toBeLessThan(100)
  element.remove()
})
