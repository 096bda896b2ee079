/*
 * Checks how FeedRecord reads a row: as data, as search text, field by field and by its key. The
 * tests build rows from snippets of markup; the later ones also change them with take, since that
 * moves a row from its raw text to a parsed element and both ways must give the same answers.
 */
import { expect, test } from 'vitest'
import { FeedRecord } from './FeedRecord.ts'
import { writeRowData } from './rowData.ts'

/**
 * Form "2" and index 4 come back as ROW_DATA_MAP_IDX "2_4"; "site:" serves as key names where a
 * row has no pkNames.
 */
const record = (inside: string): FeedRecord => new FeedRecord(`<Detail2 domID="7:x">${inside}</Detail2>`, '2', 4, 'site:')

test.each([
  ['<qty protect="1">5</qty><note/>', { qty: '5', 'qty~protect~': '1', note: '', titleKey: '7:x', ROW_DATA_MAP_IDX: '2_4' }],
  ['<observ_data><![CDATA[<b>read</b>]]></observ_data>', { observ_data: '<b>read</b>' }],
  ['<observ_data><pulse>72</pulse></observ_data>', { observ_data: '<observ_data><pulse>72</pulse></observ_data>' }],
  // What is noted about a row never hides a field of the same name.
  ['<status>C</status><attribute status="O" selected="Y"/>', { status: 'C', selected: 'Y' }],
])('%s is read as %o', (inside, data) => {
  const { data: read } = record(inside)
  expect(read).toMatchObject(data)
})

test('a search looks through what the user sees, also after an action has changed it', () => {
  const row = record('<attribute pkNames="id:"/><name><![CDATA[Øl & <Vin>]]></name><city lang="fr">B&#xE9;ziers &lt;34&gt;</city><note/>')
  expect(row.searchText).toBe('\nol & <vin>\nbeziers <34>\n\n')
  row.shownWords = 'Béziers · 5,656.95'
  expect(row.searchText).toContain('beziers · 5,656.95')
  row.take({ note: 'Ring' })
  // take drops the shown words together with the cached text, so "5,656.95" is gone until the
  // row's words are set again.
  expect(row.searchText).toBe('\nol & <vin>\nbeziers <34>\nring\n')
})

test('a field is found without the row being read, whatever others say', () => {
  const row = record(
    '<note><![CDATA[<city>Rom</city>]]></note><city_no>1</city_no><city lang="fr">B&#xE9;ziers</city><memo>\n<![CDATA[a</memo>b]]>\n</memo>',
  )
  // map calls value without its row, which works because it is an arrow function held by the
  // instance; a plain method would lose its "this".
  const values = (): string[] => ['city', 'city_no', 'memo', 'gone'].map(row.value)
  // Here the raw text is searched: the city inside the note's CDATA and the longer name city_no
  // mustn't be taken for city. After take the same fields come from the parsed row.
  expect(values()).toEqual(['Béziers', '1', 'a</memo>b', ''])
  row.take({ city: 'Cork' })
  expect(values()).toEqual(['Cork', '1', 'a</memo>b', ''])
})

test('a row is known by its key, also after an action has changed it', () => {
  const row = record('<attribute pkNames="order:site:"/><order>A&amp;1</order><site>S1</site><status>O</status>')
  expect([row.keyNames, row.key]).toEqual(['order:site:', 'A&1:S1:'])
  row.take({ status: '<C>', closed: 'Y' })
  expect(row.data).toMatchObject({ status: '<C>', closed: 'Y' })
  expect(row.xml).toContain('<status>&lt;C&gt;</status><closed>Y</closed></Detail2>')
  // No pkNames in this row, so the known "site:" makes the key.
  expect(record('<site>S2</site>').key).toBe('S2:')
  // Page scripts know a line by the id of its row, the server by its number in the order.
  const line = record('<attribute pkNames="order:line_no:"/><order>A1</order><line_no>3</line_no>')
  expect([line.key, JSON.parse(writeRowData(line.data)).line_no]).toEqual(['A1:3:', '7:x'])
})
