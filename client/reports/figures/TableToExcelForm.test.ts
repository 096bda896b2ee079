import { expect, test, vi } from 'vitest'
import { enter, startAfresh } from '../../../standin/server/instructions.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { exportTable } from './TableToExcelForm.ts'

test('the sheet that the server makes of a table has its figures and codes, and no formula that somebody has written', async () => {
  openStartPage()
  await startAfresh()
  await enter('DEMO')
  const sent: string[] = []
  const submit = vi.spyOn(HTMLFormElement.prototype, 'submit').mockImplementation(function (this: HTMLFormElement) {
    sent.push(String(new FormData(this).get('html')))
  })
  const page = new AbortController()
  const columns = [{ name: 'Customer' }, { name: 'Sales' }, { name: 'Account' }]
  await exportTable({ title: '', columns, lines: [{ cells: ['=1+1 <Aps>', { text: '-120.50' }, '007'] }] }, 'Sales', page.signal)
  expect(sent).toEqual([expect.stringContaining(`<td>'=1+1 &lt;Aps&gt;</td><td>-120.50</td><td style='mso-number-format:"\\@"'>007</td>`)])
  page.abort()
  submit.mockRestore()
})
