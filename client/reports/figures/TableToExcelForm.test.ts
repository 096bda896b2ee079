import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { phone } from '../../../standin/phone/phone.ts'
import { enter, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { exportTable } from './TableToExcelForm.ts'

test('the sheet that the server makes of a table has its figures and codes, no formula that somebody has written, and a name of its own', async () => {
  openStartPage()
  await startAfresh()
  await enter('DEMO')
  vi.stubGlobal('phoneBridge', undefined)
  const fetching = vi.spyOn(globalThis, 'fetch')
  // The click does nothing here, so no file is downloaded, but it is counted.
  const saved = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(() => {})
  const until = new AbortController()
  const columns = [{ name: 'Customer' }, { name: 'Sales' }, { name: 'Account' }]
  const code = (text: string): string => `<td style='mso-number-format:"\\@"'>${text}</td>`
  const lines = [{ cells: ['=1+1 <Aps>', { text: '-120.50' }, '007'] }, { cells: ['05/01/2027', '1', '10-12'] }]
  // Just the date is faked, since requests need running timers. The second added after each export
  // is what lets the two file names differ.
  vi.useFakeTimers({ toFake: ['Date'] })
  for (const _ of ['before', 'after']) {
    await exportTable({ title: '', columns, lines }, 'Sales', until.signal)
    vi.advanceTimersByTime(1000)
  }
  vi.useRealTimers()
  // Reads the recorded calls anew each time, so `at(-1)` is the form of the latest export.
  const sent = (): URLSearchParams[] =>
    fetching.mock.calls.flatMap(([, about]) => (about?.body instanceof URLSearchParams ? about.body : []))
  const [first, second] = sent()
  expect(first!.get('html')).toContain(`<td>'=1+1 &lt;Aps&gt;</td><td>-120.50</td>${code('007')}`)
  expect(first!.get('html')).toMatch(/^<meta [^>]*charset=utf-8/)
  // Spreadsheets that begin with the month would make a day in May of this one.
  expect(first!.get('html')).toContain(`${code('05/01/2027')}<td>1</td>${code('10-12')}`)
  expect(first!.get('fileName')).not.toBe(second!.get('fileName'))

  // There "10.12" would be a day, and "-1,210" little more than -1.
  const language = vi.spyOn(navigator, 'language', 'get').mockReturnValue('ru')
  // Aligned to the right, "Price" is a column of figures: "1,210.12" becomes 1210,12 there without
  // the text format, whereas "10.12" under "Chapter" stays as written and is marked as text.
  const prices = [{ name: 'Chapter' }, { name: 'Price', align: 'right' as const }]
  const priced = [{ cells: ['10.12', '1,210.12'] }, { cells: ['-1,210', '1.125'] }, { cells: ['05/01/2027', ''] }]
  await exportTable({ title: '', columns: prices, lines: priced }, 'Sales', until.signal)
  language.mockRestore()
  expect(sent().at(-1)!.get('html')).toContain(
    `${code('10.12')}<td>1210,12</td></tr><tr>${code('-1,210')}<td>1,125</td></tr><tr><td>05/01/2027</td>`,
  )
  // Two exports in the loop and one in Russian.
  expect(saved).toHaveBeenCalledTimes(3)
  until.abort()
  for (const spy of [fetching, saved]) spy.mockRestore()
  vi.unstubAllGlobals()
})

test('a phone without an app for sheets has the file all the same, and says so', async () => {
  openStartPage()
  await startAfresh()
  await enter('DEMO')
  phone.answers['FileOpener.open'] = () => {
    throw 'No Activity found to handle Intent'
  }
  const until = new AbortController()
  // Kept and not awaited yet: the dialog has to be answered first, and awaiting here could wait
  // for a button that nobody presses.
  const done = exportTable({ title: '', columns: [{ name: 'Customer' }], lines: [{ cells: ['Aps'] }] }, 'Sales', until.signal)
  const dialog = page.getByRole('alertdialog')
  await expect.element(dialog).toHaveTextContent(/Now on this phone: Sales .*xls/)
  await dialog.getByRole('button').click()
  await done
  until.abort()
})

test('whoever gets something else than the sheet in his browser reads so', async () => {
  openStartPage()
  await startAfresh()
  await enter('DEMO')
  vi.stubGlobal('phoneBridge', undefined)
  // The message of the failed request has to reach the dialog word for word, by way of the `catch`
  // in `exportTable`.
  await letFail({ what: 'error', message: 'No room.', path: 'ZynRIA/excel' })
  const until = new AbortController()
  const done = exportTable({ title: '', columns: [{ name: 'Customer' }], lines: [{ cells: ['Aps'] }] }, 'Sales', until.signal)
  const dialog = page.getByRole('alertdialog')
  await expect.element(dialog).toHaveTextContent('No room.')
  await dialog.getByRole('button').click()
  await done
  until.abort()
  vi.unstubAllGlobals()
})
