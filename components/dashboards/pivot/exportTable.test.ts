/*
 * Checks the text that a table becomes for a spreadsheet, cell by cell, and the name under which a
 * phone keeps it. The cases turn on how a cell looks, whether its column is aligned right, and
 * whether the language of the browser writes decimals with a comma.
 */
import { expect, test, vi } from 'vitest'
import { saveTable, writeCsv } from './exportTable.ts'

test('a spreadsheet gets numbers as numbers, and no text that it would run', () => {
  const columns = [{ name: 'Name' }, { name: 'Sales', group: '2026', align: 'right' as const }]
  const lines = [
    ['=1+1', '-1,200.50'],
    ['a "b", c', { text: '+49 89' }],
    ['@x', ''],
    ['1,2', '1,234'],
    ['-', '-3.5 %'],
    ['a;=1+1', 'b\n=2'],
  ].map((cells, depth) => ({ cells, depth: depth === 2 ? 1 : 0 }))
  // "1,2" is a name in the first column and keeps its comma within quotes, while "1,234" in the
  // column of figures becomes 1234. The lone "\n" in the last cell doesn't split the line here.
  expect(writeCsv({ title: '', columns, lines, totals: { cells: ['Total', '5'] } }).split('\r\n')).toEqual([
    'Name,2026 Sales',
    "'=1+1,-1200.50",
    '"a ""b"", c",\'+49 89',
    "'   @x,",
    '"1,2",1234',
    '-,-3.5 %',
    `"a;'=1+1","b\n'=2"`,
    'Total,5',
  ])
})

test('codes stay as they are; where decimals have a comma, a spreadsheet parts the cells at ";"', () => {
  const columns = [{ name: 'Item' }, { name: 'Price', align: 'right' as const }]
  const lines = ['007', '10-12', '4006381333931', '+4512345678'].map((code) => ({ cells: [code, '1,250.10 %'] }))
  // "0071" stands in the column of figures and still has to stay a code, with its zeros.
  const among = { cells: ['', '0071'] }
  expect(writeCsv({ title: '', columns, lines: [among] })).toContain('0071""')
  const language = vi.spyOn(navigator, 'language', 'get').mockReturnValue('ru')
  expect(writeCsv({ title: '', columns, lines }).split('\r\n')).toEqual([
    'Item;Price',
    ...['"=""007""";"1250,10 %"', '"=""10-12""";"1250,10 %"', '"=""4006381333931""";"1250,10 %"', '"=""+4512345678""";"1250,10 %"'],
  ])
  // Where some are missing the column has no figures, and "1,250" would be 1.25 there.
  expect(writeCsv({ title: '', columns, lines: [{ cells: ['1,250', '-'] }] })).toContain('"=""1,250""";-')
  language.mockRestore()
})

test('a table that is saved on a phone takes the place of none that was saved before', async () => {
  const save = vi.fn()
  vi.stubGlobal('exportToFile', save)
  vi.stubGlobal('requestFileSystem', () => {})
  // The clock alone is faked, so promises go on as usual. One second between two saves must be
  // enough for another name.
  vi.useFakeTimers({ toFake: ['Date'] })
  for (const _ of ['before', 'after']) {
    await saveTable({ title: '', columns: [], lines: [] }, 'Sales')
    vi.advanceTimersByTime(1000)
  }
  vi.useRealTimers()
  vi.unstubAllGlobals()
  expect(new Set(save.mock.calls.map(([{ fileName }]) => fileName)).size).toBe(2)
})
