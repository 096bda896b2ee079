/*
 * Runs the filter screen with its real inputs in a browser, on metadata that is put into
 * localStorage beforehand. The tests act as a user would and look at two results: what
 * FilterParametersService keeps, and the details of onFilterDone collected in applied. Each test
 * starts with a forgotten user, fresh storage and a newly opened screen.
 */
import '../../../kit/theme.css'
import '../../../kit/parts.css'
import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { forgetUser } from '../../../kit/ofUser.ts'
import { readDashboardMetadata } from '../../../wire/figures/hosted/dashboards.ts'
import type { FilterValue, FilterValues } from '../../../wire/figures/hosted/filterText.ts'
import { FilterParametersService } from './FilterParametersService.ts'
import './FilterScreenComponent.ts'

const item = ['R', 'S'].map((data) => ({ data, display: `Type ${data}` }))
/**
 * One filter for each way of input under test. USER_INFO has no FACILITY_CODE, on which the
 * expected kinds of sites depend.
 */
const board = {
  view: [{}],
  USER_INFO: { LOGIN_ID: 'S1', FIN_ENTITY: 'F1' },
  filters: {
    filter: [
      { col_name: 'TYPE', col_descr: 'Types', type: '2', multi_opt: '1', filterValues: { selectAll: 'true', item } },
      { col_name: 'WEEK', col_descr: 'Week', type: '2', default_value: 'R', filterValues: { item } },
      { col_name: 'DAY', col_descr: 'Day', type: '4', default_value: 'CURRENT_DATE' },
      { col_name: 'TOWN', col_descr: 'Towns', type: '1', multi_opt: '1', default_value: 'Köln,Ulm' },
      { col_name: 'SITE', col_descr: 'Where', type: '8', multi_opt: '1', dataSource: 'sites' },
    ],
  },
}

const applied: object[] = []
const chosen = (): FilterValues => FilterParametersService.getFilterValues('calls')

// The order matters: storage has to be filled before the screen is opened, as it loads its
// metadata once it has its name.
beforeEach(() => {
  forgetUser()
  localStorage.clear()
  Object.assign(localStorage, { userName: 'DEMO', callsDEMO: JSON.stringify(readDashboardMetadata(JSON.stringify(board))) })
  applied.length = 0
  open()
})

/**
 * Replaces the body, so no earlier screen stays. Calling it again within a test shows the
 * dashboard reopened, with the saved choices still there.
 */
function open(): void {
  const screen = Object.assign(document.createElement('filter-screen'), { metadataName: 'calls', dateFormat: 'dd-MMM-yyyy' })
  screen.addEventListener('onFilterDone', (event) => applied.push((event as CustomEvent).detail))
  document.body.innerHTML = '<section class="over window searchScope"><div class="over-body"></div></section>'
  document.querySelector('.over-body')!.append(screen)
}

const apply = (): Promise<void> => page.getByRole('button', { name: 'Apply' }).click()

test('of several choices each can be taken back; only what differs from its default is kept, for the others go on with the day', async () => {
  // Both TYPE and WEEK have a "Type R"; the first belongs to TYPE.
  await page.getByText('Type R').first().click()
  await page.getByText('Type S').first().click()
  await page.getByText('Type R').first().click()
  await apply()
  expect(chosen()).toEqual({ TYPE: ['S'] })
  // The full set is emitted, defaults included. The day's text changes with the date, so the
  // pattern only asks that it isn't empty.
  expect(applied).toEqual([{ metadataName: 'calls', value: expect.stringMatching(/^TYPE=S&WEEK=R&DAY=[^&]+&TOWN=Köln,Ulm&SITE=&$/) }])
  // "All" empties TYPE, which has no default, so nothing differs any more and nothing is kept.
  await page.getByText('All').click()
  await apply()
  expect(chosen()).toEqual({})
})

test('several values without a list are written into one box, and stay as their user parts them', async () => {
  const towns = page.getByRole('textbox', { name: 'Towns' })
  await expect.element(towns).toHaveValue('Köln, Ulm')
  await towns.fill('Köln,Berlin, ')
  await expect.element(towns).toHaveValue('Köln,Berlin, ')
  await apply()
  await vi.waitFor(() => expect(chosen()).toEqual({ TOWN: ['Köln', 'Berlin'] }))
})

test('a day that can’t be read isn’t applied, and one that is emptied stays empty', async () => {
  const day = page.getByRole('textbox', { name: 'Day' })
  await day.fill('soon')
  await apply()
  await expect.element(page.getByText('Please enter it like this')).toBeVisible()
  // Nothing was emitted, and the focus is on the faulty field.
  expect([applied, document.activeElement?.id]).toEqual([[], day.element().id])
  await day.fill('')
  await apply()
  // The empty list is saved because it differs from the default CURRENT_DATE; that is why the
  // reopened field is empty and doesn't show today.
  await vi.waitFor(() => expect(chosen()).toEqual({ DAY: [] }))
  open()
  await expect.element(day).toHaveValue('')
})

test.each<[string, FilterValue]>([
  ['2', ['S1']],
  ['3', ['F1']],
  ['5', { from: '', to: '' }],
  ['1', []],
])('a choice of sites of kind %s is %j at once', async (kind, value) => {
  const picker = await vi.waitFor(() => document.querySelector('site-picker')!.querySelector('select')!)
  expect([...picker.options].map((option) => option.value)).toEqual(['1', '2', '3', '5'])
  const told: unknown[] = []
  document.querySelector('site-picker')!.addEventListener('valueChange', (event) => told.push((event as CustomEvent).detail))
  picker.value = kind
  // Setting the value from a script fires no change event, so it is sent by hand.
  picker.dispatchEvent(new Event('change'))
  // There is no waiting between the event and this check, so the value has to be told
  // synchronously, and just once.
  expect(told).toEqual([value])
})
