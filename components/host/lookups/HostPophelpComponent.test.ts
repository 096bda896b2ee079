/*
 * Drives the lookup popup in a real browser, from the filter expressions below it to the values
 * and rows it hands over. `open` stubs the page's data model function with a queue of replies and
 * collects the result in `chosen`; the tests then tap, type and read the options as a user would.
 * `ended`, `chosen` and the stub are shared, so each test has to call `open` before it looks at
 * them, and `afterEach` clears up.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import '../../../kit/theme.css'
import '../../../kit/parts.css'
import { enter, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { getFilterdExpr } from './getFilterdExpr.ts'
import { openPophelp } from './openPophelp.ts'
import { filterRows } from './readChoices.ts'

// Quotes and backslashes in a value are escaped, and names match whatever their case. A comparison
// whose value is blank, missing or a range drops out together with its `&&`. Several values are
// joined by `||` for `==` but by `&&` for `!=`, as a row must then differ from each of them.
test.each([
  ['SITE_CODE==:SITE_CODE:', { '1.SITE_CODE': "O'Hare\\1" }, "value.SITE_CODE== 'O\\'Hare\\\\1'"],
  ['SITE_CODE==:SITE_CODE:', { SITE: 'S1', site_code: ' ' }, ''],
  ['&& value.site==:SITE_CODE: && CODE==:CODE: && KIND==:KIND:', { site_code: 'S1', code: 'C' }, "value.site== 'S1' && value.CODE== 'C'"],
  ['site==:SITE: && CODE==:CODE:', { SITE: ['S1', 'S2'], CODE: { from: 'A', to: 'C' } }, "(value.site== 'S1' || value.site== 'S2')"],
  ['site!=:SITE:', { SITE: ['S1', 'S2'] }, "(value.site!= 'S1' && value.site!= 'S2')"],
])('the filter %s with the values %o is %s', (filter, values, expected) => expect(getFilterdExpr(values, filter)).toBe(expected))

const rows = [
  { code: 'A1', name: 'Crème <b>fraîche</b>', site: 'S1' },
  { code: 'A2', name: 'Coffee beans', site: 'S1' },
  { code: 'A3', name: 'Coffee filters', site: 'S2' },
]
/**
 * Its signal goes to the popup as `until`. An aborted controller stays aborted, so every test
 * needs a new one.
 */
let ended = new AbortController()
/**
 * The values come first and their rows second; it stays empty as long as nothing has been handed
 * over.
 */
let chosen: unknown[] = []

type Opening = Partial<Parameters<typeof openPophelp>[0]>

/** With rows for each time that the popup asks; it fails where there are none. */
function open(replies: readonly (object | undefined)[], opening: Opening = {}): void {
  // A copy, as each request takes one reply off the front. Once it is empty `shift` gives
  // undefined, which the service treats as a failure.
  const left = [...replies]
  vi.stubGlobal('callDataModel', (_: unknown, done: (name: string, reply?: object) => void) => done('items', left.shift()))
  chosen = []
  openPophelp({
    dataSource: 'items',
    filterName: 'Items',
    until: ended.signal,
    ...opening,
    // Stands after the spread, so that no `opening` can replace it.
    choose: (values, chosenRows) => chosen.push(values, chosenRows),
  })
}
const options = (): string[] => [...document.querySelectorAll('.lookup [role=option]')].map(({ textContent }) => textContent!.trim())
const list = page.getByRole('dialog')

afterEach(() => {
  vi.unstubAllGlobals()
  ended.abort()
  ended = new AbortController()
})

test('values are text in a layout, and a column that the rows lack stays as written', async () => {
  open([rows], { layout: '<i>{{ name }}</i>, {{code}} {{stock}}' })
  await expect.poll(options).toContain('Crème <b>fraîche</b>, A1 {{stock}}')
  // The layout's own markup becomes one element for each of the three rows, while the `<b>` in a
  // name is shown as text.
  expect(document.querySelectorAll('.lookup [role=option] i').length).toBe(3)
})

// Each case has the wanted column, the options expected in sorted order, what is typed, and the
// value handed over. Places count from one: `place: 3` is `site` in rows of entity, town, site and
// name.
test.each<[string, Opening['wanted'], string[], string, string]>([
  ['a town', { column: 'town' }, ['Hamburg', 'Århus'], 'ham', 'Hamburg'],
  ['a site by its name', { column: 'SITE', isNamed: true }, ['Cold storeAAR02', 'HarbourHAM04'], 'harbour', 'HAM04'],
  ['the column at its place', { column: 'street', place: 3 }, ['AAR02', 'HAM04'], 'ham', 'HAM04'],
  ['the code where no row has the column', { column: 'street' }, ['HamburgF1', 'ÅrhusF2'], 'ham', 'F1'],
])('a list offers and hands over %s, each once', async (_, wanted, offered, typed, value) => {
  // The third row repeats the first, and the last has blanks for its town and site; neither may
  // add an option.
  const sites = [
    { entity: 'F1', town: 'Hamburg', site: 'HAM04', name: 'Harbour' },
    { entity: 'F2', town: 'Århus', site: 'AAR02', name: 'Cold store' },
    { entity: 'F1', town: 'Hamburg', site: 'HAM04', name: 'Harbour' },
    { entity: 'F2', town: '', site: '' },
  ]
  open([sites], { wanted })
  await expect.poll(() => options().sort()).toEqual(offered)
  // The search has to leave a single option, as the click below names none.
  await list.getByRole('combobox').fill(typed)
  await list.getByRole('option').click()
  await list.getByRole('button', { name: 'Done' }).click()
  expect(chosen[0]).toEqual([value])
})

test('a row is found by the words of its name and its code, in any order', async () => {
  open([rows])
  for (const [typed, found] of [
    ['creme', 'A1'],
    ['beans a2', 'A2'],
    ['a3 coffee', 'A3'],
  ]) {
    await list.getByRole('combobox').fill(typed!)
    // The list must hold exactly one option, so a search that leaves too much fails as well.
    await expect.poll(options).toEqual([expect.stringContaining(found!)])
  }
})

test('one value: a tap marks it, a second one takes it', async () => {
  open([rows], { multi_opt: '0', filterValue: 'A3' })
  // A3 is last in the rows but stands first here, because it was chosen before the list opened.
  await expect.poll(() => options()[0]).toContain('filters')
  await list.getByRole('option', { name: 'beans' }).click()
  // The first tap has only moved the mark from A3 to A2; nothing is handed over yet.
  expect(chosen).toEqual([])
  await list.getByRole('option', { name: 'beans' }).click()
  expect([chosen, document.querySelector('.lookup')]).toEqual([[['A2'], [rows[1]]], null])
})

test('several values, by keys alone; "Select All" means what the search shows', async () => {
  open([rows], { multi_opt: '1', filterValue: ['A1'] })
  await expect.poll(options).toHaveLength(3)
  // The search leaves A2 and A3. Two steps down lead to A3, and the space ticks it instead of
  // being typed; with A1, which the search hides, that makes two.
  await userEvent.keyboard('{F2}COFFEE{ArrowDown}{ArrowDown} ')
  await expect.element(list.getByText('2 chosen')).toBeVisible()
  await userEvent.tab()
  // The focus is on "Select All" now. The first press adds A2, which makes three; the next one
  // takes A2 and A3 out and leaves the hidden A1.
  await userEvent.keyboard(' ')
  await expect.element(list.getByText('3 chosen')).toBeVisible()
  await userEvent.keyboard(' ')
  await expect.element(list.getByText('1 chosen')).toBeVisible()
  // One step up from A3 leads to A2; the space ticks it and Enter hands over A1 and A2.
  await userEvent.keyboard('{F2}{ArrowUp} {Enter}')
  expect(chosen[0]).toEqual(['A1', 'A2'])
})

test('a list that doesn’t come can be asked for again, and what was chosen stays chosen', async () => {
  // The first request fails and the second brings the rows. No row has the code "A1,A3", so the
  // text is read as two codes, and only once the list is there.
  open([undefined, rows], { multi_opt: '1', filterValue: 'A1,A3' })
  await list.getByRole('button', { name: 'Try again' }).click()
  await list.getByRole('button', { name: 'Done' }).click()
  expect(chosen[0]).toEqual(['A1', 'A3'])
})

/**
 * The first two codes are the same once trimmed, though their rows differ; the third has a comma
 * of its own.
 */
const twins = [
  { code: '7 ', name: 'Cellar, rack A' },
  { code: '7', name: 'Cellar, rack B' },
  { code: 'A,B', name: 'Yard' },
]
// With one value the tapped row itself counts, so rack B comes back with its own "7". With several
// values the code counts: a tap on rack B chooses both racks, and the first of them is handed
// over, with its code still padded as "7 ".
test.each<[string, Opening, string | undefined, string[], string[]]>([
  ['one value is the tapped row alone', {}, 'rack B', ['7'], ['Cellar, rack B']],
  ['a number is found, and padded codes are', { filterValue: 7 }, undefined, ['7 '], ['Cellar, rack A']],
  ['rows of one code are handed over once', { multi_opt: '1' }, 'rack B', ['7 '], ['Cellar, rack A']],
  ['a code may have a comma in it', { multi_opt: '1', filterValue: 'A,B' }, undefined, ['A,B'], ['Yard']],
  ['several codes are parted', { multi_opt: '1', filterValue: 'A,B' }, undefined, ['A', 'B'], ['Apples', 'Bread']],
])('%s', async (_, opening, tapped, values, names) => {
  const parted = [
    { code: 'A', name: 'Apples' },
    { code: 'B', name: 'Bread' },
  ]
  // Only the case that expects two values gets the rows with A and B apart; in `twins` the same
  // text is one code.
  open([values.length > 1 ? parted : twins], opening)
  if (tapped) await list.getByRole('option', { name: tapped }).click()
  await list.getByRole('button', { name: 'Done' }).click()
  expect([chosen[0], (chosen[1] as { name: string }[]).map(({ name }) => name)]).toEqual([values, names])
})

test('a path brings what the server has for it; why it has refused is told', async () => {
  await enter('DEMO')
  await letFail({ what: 'error', message: 'The site is closed', action: 'AUTO_SEARCH_POPHELP' })
  const asked = new URLSearchParams({ OBJ_NAME: 'sales_order', ACTION: 'AUTO_SEARCH_POPHELP', FIELD_NAME: 'CUST_CODE', FORM_NO: '1' })
  // There are no replies for the data model, so the rows at the end can only have come by the
  // path.
  open([], { dataSource: `/vetra/RIAWizardHandlerServlet?${asked}` })
  await expect.element(list.getByRole('alert')).toHaveTextContent('The site is closed')
  await list.getByRole('button', { name: 'Try again' }).click()
  await expect.poll(options).toContain('Épicerie Bélanger-Côté & FilsC1008')
  await startAfresh()
})

test.each([
  ['site==:SITE:', ['Coffee filtersA3'], undefined],
  ['site', [], 'Its filter can’t be read: site'],
])('the filter %s of a list leaves %o', async (FILTER_EXPR, expected, word) => {
  // The first two entries of `DETAILS` are no rows to choose from: the second brings the filter.
  // With `site` as S2 only A3 is left, and a filter that can't be read leaves no options but a
  // message that quotes it.
  open([{ DETAILS: [{}, { FILTER_EXPR }, ...rows] }], { filterExprInput: { site: 'S2' } })
  await expect.poll(options).toEqual(expected)
  if (word) await expect.element(list.getByRole('alert')).toHaveTextContent(word)
})

test('of a tree the filter leaves neither rows nor what lies below them', () => {
  const [here, there] = [{ site: 'S1' }, { site: 'S2' }]
  const tree = [{ ...here, children: [here, there] }, there]
  // S3 matches nothing, so both values must leave the same tree: the S1 parent with its S1 child.
  for (const site of ['S1', ['S1', 'S3']]) expect(filterRows(tree, 'site==:SITE:', { site })).toEqual([{ ...here, children: [here] }])
})

/**
 * "Vacant" has no code: it can be ticked and counts for the boxes above it, but adds nothing to
 * what is handed over.
 */
const staff = [
  {
    emp_code: 'E1',
    empname: 'Åse',
    children: [
      { emp_code: 'E2', empname: 'Renée', children: [{ emp_code: 'E3', empname: 'Tomás' }, { empname: 'Vacant' }] },
      { emp_code: 'E4', empname: 'Max' },
    ],
  },
]

test('in a tree a tick holds for all below; the boxes above say how much of it is ticked', async () => {
  open([staff], { layout: { value: 'emp_code,site', template: '<strong>{{empname}}</strong>' }, filterValue: 'E4' })
  const states = (): string[] =>
    [...document.querySelectorAll('[role=treeitem]')].map((one) => `${one.textContent!.trim()} ${one.getAttribute('aria-checked')}`)
  // The two below Renée are missing while her branch is closed.
  await expect.poll(states).toEqual(['Åse mixed', 'Renée false', 'Max true'])
  // The tab leads from the close button into the tree, the arrow to Renée. The space ticks her and
  // all below, and the right arrow opens her branch.
  await userEvent.keyboard('{Tab}{ArrowDown} {ArrowRight}')
  await expect.poll(states).toEqual(['Åse true', 'Renée true', 'Tomás true', 'Vacant true', 'Max true'])
  await list.getByText('Tomás').click()
  await expect.poll(states).toEqual(['Åse mixed', 'Renée mixed', 'Tomás false', 'Vacant true', 'Max true'])
  // A click on a mixed box ticks everything below it, so Tomás is back. Without Max the box of Åse
  // stays mixed, which keeps E1 out of the result.
  await list.getByText('Renée').click()
  await list.getByText('Max').click()
  await list.getByRole('button', { name: 'Done' }).click()
  expect(chosen[0]).toEqual(['E2', 'E3'])
})

test('who stands in two branches of a tree is chosen in both or in none', async () => {
  // Both teams hold this same row, so its code E9 occurs twice in the tree.
  const driver = { emp_code: 'E9', empname: 'Bjørn' }
  const teams = ['North', 'South'].map((empname) => ({
    empname,
    children: [driver, { emp_code: `E-${empname}`, empname: `Head ${empname}` }],
  }))
  open([teams], { layout: { value: 'emp_code', template: '{{empname}}' }, filterValue: 'E9' })
  const ticked = (): string[] => [...document.querySelectorAll('[role=treeitem][aria-checked=true]')].map((one) => one.textContent!.trim())
  await expect.poll(ticked).toEqual(['Bjørn', 'Bjørn'])
  await list.getByText('Head South').click()
  // South has both its members now and is ticked itself; North still lacks its head.
  await expect.poll(ticked).toEqual(['Bjørn', 'South', 'Bjørn', 'Head South'])
  await list.getByText('Bjørn').first().click()
  await expect.poll(ticked).toEqual(['Head South'])
  await list.getByText('Bjørn').last().click()
  await list.getByRole('button', { name: 'Done' }).click()
  // E9 is handed over once, at its first place in the tree and so before E-South; the teams have
  // no code to add.
  expect(chosen[0]).toEqual(['E9', 'E-South'])
})
