/*
 * Runs `pv-component` in a browser against a test server, by the buttons and dialogs that its user
 * would press. The tests look at the table on the page and at what stands in `localStorage`, since
 * a chosen layout has to outlast the element. Each test starts with an empty storage and a fresh
 * server, and places its own element. The signal `until` is common to all of them and ends in the
 * last test, so that one has to stay last.
 */
import '../../../kit/theme.css'
import '../../../kit/parts.css'
import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { enter, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import type { ComponentData } from '../data/componentRows.ts'
import './PvComponent.ts'
import type { PvComponent } from './PvComponent.ts'

/**
 * Every element placed here gets this signal; it is aborted once, at the end of the last test.
 */
const until = new AbortController()
/**
 * The expectations below rest on these amounts: Italy has 20 + 5 = 25 and Denmark 7, Cheese has 20
 * + 7 = 27, and all together are 32.
 */
const data: ComponentData = {
  title: 'Sales',
  reportName: 'sales_explorer',
  type: 'tree',
  slice: {
    rows: [
      { id: 'country', value: 'Country' },
      { id: 'category', value: 'Category' },
    ],
    measures: [{ id: 'amount', value: 'Amount' }],
    showGrandTotals: true,
  },
  data: [
    { country: 'Italy', category: 'Cheese', amount: 20 },
    { country: 'Italy', category: '=Fish', amount: 5 },
    { country: 'Denmark', category: 'Cheese', amount: 7 },
  ],
}

// The storage is cleared before the user's name is put there, as clearing would take the name away
// too.
beforeEach(async () => {
  localStorage.clear()
  localStorage.userName = 'DEMO'
  await startAfresh()
  await enter('DEMO')
})

/**
 * The toolbar and the dialog both have a button "Save", so the second one is sought within the
 * dialog. It returns after the press, without waiting for the outcome.
 */
async function save(name: string): Promise<void> {
  await button('Save').click()
  await page.getByLabelText('Name of the layout').fill(name)
  await page.getByRole('dialog', { name: 'Save' }).getByRole('button', { name: 'Save' }).click()
}

const button = (name: string) => page.getByRole('button', { name, exact: true })
const texts = (selector: string): string[] => [...document.querySelectorAll(selector)].map(({ textContent }) => textContent.trim())
const firstColumn = (): string[] => texts('tbody th')

/**
 * The former element goes first, so a second call acts as a new start: the new element knows only
 * what the storage and the server have.
 */
function place(reportData = data): PvComponent {
  document.querySelector('pv-component')?.remove()
  const element = Object.assign(document.createElement('pv-component'), { reportData, until: until.signal }) as PvComponent
  document.body.append(element)
  return element
}

test('an arrangement is saved once the server has it, and is there again after a new start, also without a network', async () => {
  place()
  await button('Fields').click()
  await button('Country').click()
  await page.getByRole('tab', { name: 'Off' }).click()
  // With Country off, only the categories are left as a level.
  await vi.waitFor(() => expect(firstColumn()).toEqual(['=Fish', 'Cheese']))
  await button('Close').click()

  const name = 'Q1/Q2 100%'
  // A plain refusal: the component tells the message and keeps the arrangement on the screen, but
  // doesn't count it as saved.
  await letFail({ what: 'error', message: 'No room.', path: 'exploreReport/sales_explorer/Q1' })
  await save(name)
  await expect.element(page.getByText(/^The layout isn't saved\. No room\./)).toBeVisible()
  await button('OK').click()
  expect(firstColumn()).toEqual(['=Fish', 'Cheese'])

  // Here the component can't know whether the layout was saved. It looks for it on the server,
  // finds it arranged as the one sent, and only then remembers it as chosen.
  await letFail({ what: 'lost answer', path: 'exploreReport/sales_explorer/Q1' })
  await save(name)
  await expect.element(page.getByText(/^No answer came/)).toBeVisible()
  await button('OK').click()
  await vi.waitFor(() => expect(localStorage.getItem('sales_explorer_selected_layout_DEMO')).toContain('Q1/Q2 100%'))
  // With each request failing, the new element can have its arrangement only from the storage.
  const asked = vi.spyOn(window, 'fetch').mockRejectedValue(new Error('No network'))
  place()
  await vi.waitFor(() => expect(firstColumn()).toEqual(['=Fish', 'Cheese']))
  asked.mockRestore()

  await button('Open').click()
  await page.getByRole('button', { name: 'What sells where' }).click()
  // The name belongs to another layout than the one opened just now, so the component asks. "Keep
  // it" ends the saving, and the stored choice stays the opened one.
  await save(name)
  await button('Keep it').click()
  expect(localStorage.getItem('sales_explorer_selected_layout_DEMO')).toContain('What sells where')
})

test.each([
  ['that is open here', 'First'],
  ['with the name of a new one', 'Month'],
])('a layout %s is replaced unasked only as long as no other device has saved it', async (_, name) => {
  place()
  await save('First')
  // The second saving brings no question: what the server has is still what was saved here.
  await save('First')
  // The button is enabled again when the saving is done. Without this wait the request below could
  // come before it and be overwritten.
  await expect.element(button('Save')).toBeEnabled()
  const body = JSON.stringify({ slice: { rows: [{ id: 'category' }] } })
  // Plays the other device, past the component. "First" then differs from what is open here, and
  // "Month" exists without having been opened here; either way the component has to ask.
  await fetch(`/vetra/rest/exploreReport/sales_explorer/${name}`, { method: 'POST', body })
  await save(name)
  await button('Keep it').click()
  await save(name)
  await button('Replace').click()
  // The list in the storage is fetched anew after the saving without anyone waiting for it, so it
  // may still show the other device's rows for a moment.
  await vi.waitFor(() => {
    const { MY_LAYOUT } = JSON.parse(localStorage.getItem('RPTLAYOUT_sales_explorer_DEMO')!).allLayoutPref
    const own = MY_LAYOUT.find(({ prefName }: { prefName: string }) => prefName === name)
    expect(own.prefValue.slice.rows).toMatchObject([{ id: 'country' }, { id: 'category' }])
  })
})

test('a list is exported as its user has sorted it', async () => {
  const save = vi.fn()
  // The exported file ends up in this function, whose argument is then read.
  vi.stubGlobal('exportToFile', save)
  vi.stubGlobal('requestFileSystem', () => {})
  place({ ...data, type: 'flat' })
  await button('Amount').click()
  await button('Export').click()
  vi.unstubAllGlobals()
  const lines = (save.mock.calls[0]![0] as { data: string }).data.split('\r\n')
  // The rows come as 20, 5, 7 and leave as 5, 7, 20; the grand total 32 stays at the end. The
  // first line is left out of the comparison.
  expect(lines.slice(1).map((line) => line.split(',').at(-1))).toEqual(['5', '7', '20', '32'])
})

test('a colleague to whom the phone was passed meanwhile doesn’t find the layout opened that was saved', async () => {
  place()
  const sent = vi.spyOn(window, 'fetch')
  await letFail({ what: 'late', ms: 500, path: 'sales_explorer/Mine' })
  await save('Mine')
  // The user may change only once the request is under way; otherwise the saving would not yet be
  // his predecessor's.
  await vi.waitFor(() => expect(sent.mock.calls.some(([address]) => String(address).endsWith('sales_explorer/Mine'))).toBe(true))
  localStorage.userName = 'BOSS'
  await expect.element(button('Save')).toBeEnabled()
  expect(localStorage.sales_explorer_selected_layout_BOSS).toBeUndefined()
  sent.mockRestore()
})

test('a layout that names no column of the report, such as one of another program, doesn’t open by itself', async () => {
  // A field with neither `id` nor `value` is dropped by readField, so this layout names no field
  // at all, and it has no type "flat" that would allow that.
  const body = JSON.stringify({ slice: { rows: [{ name: 'country' }], measures: [{ name: 'amount' }] } })
  await fetch('/vetra/rest/exploreReport/sales_explorer/Old', { method: 'POST', body })
  place()
  // The list has arrived by then, so the element has had the occasion to open "Old" by itself.
  await vi.waitFor(() => expect(localStorage.RPTLAYOUT_sales_explorer_DEMO).toContain('Old'))
  await button('Open').click()
  await page.getByRole('button', { name: 'Old' }).click()
  await expect.element(page.getByText('"Old" can\'t be read. The report stays as it is.')).toBeVisible()
  await button('OK').click()
  expect(firstColumn()).toEqual(['Denmark', 'Italy'])
  // A list of all columns names none, either.
  await fetch('/vetra/rest/exploreReport/sales_explorer/Plain', { method: 'POST', body: JSON.stringify({ type: 'flat', slice: {} }) })
  await button('Open').click()
  await page.getByRole('button', { name: 'Plain' }).click()
  // A flat list has one line a row, in the order of the data, so Italy stands there twice.
  await vi.waitFor(() => expect(firstColumn()).toEqual(['Italy', 'Italy', 'Denmark']))
})

test('the layout of a colleague shows the rows of this user; one that can’t be read changes nothing', async () => {
  // Twice, because the element asks for the list once by itself at the start and once more on
  // "Open". The third request gets through.
  await letFail({ what: 'error', message: 'Closed.', path: 'exploreReport', times: 2 })
  place()
  await vi.waitFor(() => expect(firstColumn()).toEqual(['Denmark', 'Italy']))
  await button('Open').click()
  await expect.element(page.getByText('Closed.')).toBeVisible()
  await button('OK').click()
  await button('Open').click()
  await page.getByRole('button', { name: 'Q1/Q2' }).click()
  await expect.element(page.getByText('"Q1/Q2" can\'t be read. The report stays as it is.')).toBeVisible()
  await button('OK').click()
  expect(firstColumn()).toEqual(['Denmark', 'Italy'])

  await button('Open').click()
  await page.getByRole('button', { name: 'What sells where' }).click()
  await vi.waitFor(() => expect(firstColumn()).toEqual(['=Fish', 'Cheese']))
  await button('Expand All').click()
  // Each category is followed by its countries: "=Fish" was sold in Italy alone, "Cheese" in both.
  expect(firstColumn()).toEqual(['=Fish', 'Italy', 'Cheese', 'Denmark', 'Italy'])
  await button('Collapse All').click()
  expect(firstColumn()).toEqual(['=Fish', 'Cheese'])

  // It has the amounts twice, with their sum and their count.
  await button('Fields').click()
  await button('Lines').click()
  await button('Max').click()
  // The last line is Cheese: its sum is 20 + 7 = 27, its greatest amount 20.
  expect(texts('tbody tr:last-child td')).toEqual(['27', '20'])
  expect(texts('thead th').slice(1)).toEqual(['Amount', 'Lines, max'])
  until.abort()
})
