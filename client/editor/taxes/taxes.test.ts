import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { letFail } from '../../../standin/server/instructions.ts'
import { isIdle, openEditor, press, workInEachTest } from '../../../tools/openEditor.ts'
import { isRecalculated, readTaxes, taxField, taxForm } from '../../../wire/records/taxes.ts'
import type { Editor } from '../Editor.ts'
import { enterValue } from '../order/enterValue.ts'
import { offeredButtons } from '../place/offeredButtons.ts'
import { taxesOfRow } from './taxesOfRow.ts'

const work = workInEachTest()
let editor: Editor
const dialog = page.getByRole('alertdialog')
const openTaxes = (): Promise<void> => press(editor, { event: 'open', form: taxForm })
/** Of the first line: "25.00 % of 499.20". */
const taxes = (): string[] =>
  readTaxes(taxesOfRow(editor, 2, '1')).map(({ tax_perc, taxable_amt, tax_amt }) => `${tax_perc} % of ${taxable_amt}: ${tax_amt}`)
/** Whether they are recalculated at every change. */
function turnSwitch(): void {
  // The switch is looked up in the document, so the page is put there for the click and taken out
  // afterwards.
  if ('element' in editor.place) document.body.append(editor.place.element)
  document.querySelector<HTMLElement>('#recalculate')!.click()
  document.body.replaceChildren()
}

/** A line of sweets, which have two taxes. */
beforeEach(async () => {
  editor = await openEditor({ left: work.left, preset: { cust_code: 'C1008', delivery_date: '07-Jan-2099' } })
  await press(editor, 'next')
  await press(editor, { event: 'open', form: 2, row: '1' })
  enterValue(editor, 'Detail2.1.item_code', '11632')
  await isIdle(editor)
})

test('taxes follow their row; those that are not to be recalculated stay as entered until somebody wants it', async () => {
  expect(taxes()).toEqual(['25.00 % of 62.40: 15.60', '5.00 % of 62.40: 3.12'])
  enterValue(editor, 'Detail2.1.quantity', '4')
  await isIdle(editor)
  // Four pieces at 62.40 make 249.60, of which 25 % is 62.40 and 5 % is 12.48.
  expect(taxes()).toEqual(['25.00 % of 249.60: 62.40', '5.00 % of 249.60: 12.48'])

  await openTaxes()
  turnSwitch()
  enterValue(editor, `Detail${taxForm}.1.tax_perc`, '12.5')
  await press(editor, 'done')
  expect([editor.place, taxes()]).toEqual([
    expect.objectContaining({ kind: 'form', formNo: 2, domID: '1' }),
    ['12.5 % of 249.60: 31.20', '5.00 % of 249.60: 12.48'],
  ])
  enterValue(editor, 'Detail2.1.quantity', '1')
  await isIdle(editor)
  // With the switch off the amount is still 12.5 % of 249.60, although one piece would now make a
  // base of 62.40.
  expect(taxes()[0]).toBe('12.5 % of 249.60: 31.20')

  await openTaxes()
  await press(editor, 'recalculate')
  expect(editor.model.get(`Detail${taxForm}.1.tax_amt`).value).toBe('15.60')
  // The single recalculation drops the entered 12.5 % for the server's 25 %, reckons from the
  // present quantity and leaves the flag off.
  expect([taxes(), isRecalculated(taxesOfRow(editor, 2, '1'))]).toEqual([['25.00 % of 62.40: 15.60', '5.00 % of 62.40: 3.12'], false])
  // The first press closes the taxes, the second their row.
  await press(editor, 'done')
  await press(editor, 'done')
  expect(editor.rows.allDetails()).toContain('<recalculate>false</recalculate>')
})

test('cancelled taxes are as they were, with their row; a tax that the server refuses keeps its user there', async () => {
  const before = editor.rows.get(2, '1')!.fields.get(taxField)
  await openTaxes()
  turnSwitch()
  await press(editor, { event: 'open', form: taxForm, row: '2' })
  enterValue(editor, `Detail${taxForm}.2.tax_perc`, '3')
  await isIdle(editor)
  // 3 % of 62.40 is 1.872, rounded to 1.87.
  expect(editor.model.get(`Detail${taxForm}.2.tax_amt`).value).toBe('1.87')
  expect(offeredButtons(editor).map(({ name }) => name)).toEqual(['Done', 'Cancel'])
  await press(editor, 'cancel')
  // The switch was turned as well, so the whole field has to come back, flag included.
  expect([editor.place.kind, editor.rows.get(2, '1')!.fields.get(taxField)]).toEqual(['form', before])

  await openTaxes()
  await press(editor, { event: 'open', form: taxForm, row: '1' })
  enterValue(editor, `Detail${taxForm}.1.tax_perc`, '12')
  await isIdle(editor)
  await press(editor, { event: 'cancel', form: taxForm, row: '1' })
  await press(editor, 'done')
  // The 12 may already lie in the row when its tax is cancelled. `keepTaxes` therefore goes on
  // writing once it has written, even if no tax counts as entered any more; else the 12 would
  // stay.
  expect(taxes()[0]).toBe('25.00 % of 62.40: 15.60')

  await openTaxes()
  enterValue(editor, `Detail${taxForm}.2.tax_perc`, '60')
  // Not awaited yet: the editor isn't idle until the dialog is answered, and waiting here would
  // block the click that answers it.
  const refused = isIdle(editor)
  await expect.element(dialog).toHaveTextContent('Between 0 and 50')
  await dialog.getByRole('button').click()
  await refused
  expect(editor.model.get(`Detail${taxForm}.2.tax_perc`).error).toBe('Between 0 and 50')
  enterValue(editor, `Detail${taxForm}.2.tax_perc`, '6')
  const done = press(editor, 'done')
  await expect.element(dialog).toHaveTextContent('SUGAR-5 is 5.00 %, and not more.')
  await dialog.getByText('Continue', { exact: true }).click()
  await done
  // A warning, unlike the error before, can be passed: 6 % of 62.40 is 3.744, kept as 3.74.
  expect([editor.formNo, taxes()[1]]).toEqual([2, '6 % of 62.40: 3.74'])
})

test('without a network the rules of the object reckon the taxes', async () => {
  editor.isOffline = true
  enterValue(editor, 'Detail2.1.quantity', '2')
  await isIdle(editor)
  expect(taxes()[0]).toBe('25.00 % of 124.80: 31.20')
  await openTaxes()
  enterValue(editor, `Detail${taxForm}.1.tax_perc`, '10')
  await press(editor, 'done')
  // Two pieces make 124.80. Only the first tax was changed, to 10 % or 12.48; the second keeps its
  // 5 %, which is 6.24.
  expect(taxes()).toEqual(['10 % of 124.80: 12.48', '5.00 % of 124.80: 6.24'])
})

test('another tax has its own percentage and name, of which the phone has heard before', async () => {
  await openTaxes()
  const describe = async (environment: string, description: string): Promise<void> => {
    enterValue(editor, `Detail${taxForm}.1.tax_env`, environment)
    // Polled, because `describeTax` empties the name at once and fills it in later. For the same
    // reason a name left over from the tax before can't satisfy this.
    await expect.poll(() => editor.model.get(`Detail${taxForm}.1.tax_descr`).value).toBe(description)
  }
  // Who is done at once waits for its name.
  await letFail({ what: 'late', action: 'GET_TAXENV_DESCRIPTION', ms: 300 })
  enterValue(editor, `Detail${taxForm}.1.tax_env`, 'VAT-12')
  await press(editor, 'done')
  await expect.poll(() => editor.formNo).toBe(2)
  // The name came 300 ms late and is in the row all the same, so "done" must not put the taxes
  // back before it has arrived.
  expect(readTaxes(taxesOfRow(editor, 2, '1'))[0]!.tax_descr).toBe('VAT on food')
  await openTaxes()
  expect(editor.model.get(`Detail${taxForm}.1.tax_amt`).value).toBe('7.49')
  // It stands from now on, whatever the quantity.
  expect(isRecalculated(taxesOfRow(editor, 2, '1'))).toBe(false)
  expect('element' in editor.place && editor.place.element.querySelector<HTMLInputElement>('#recalculate')!.checked).toBe(false)
  await describe('VAT-25', 'VAT on goods')
  await letFail({ what: 'status 500', action: 'GET_TAXENV_DESCRIPTION', times: 9 })
  // Both names have been heard by now, so they have to come from what the phone keeps: first while
  // the server fails, then without a network.
  await describe('VAT-12', 'VAT on food')
  editor.isOffline = true
  await describe('VAT-25', 'VAT on goods')
})

test('a tax that another one brings along is booked, too', async () => {
  await openTaxes()
  const tax = (env: string): string => `<Tax><tax_env>${env}</tax_env><tax_amt>1.00</tax_amt></Tax>`
  // The answer to the change holds three taxes where the row had two, and "true" lets the row pass
  // its check.
  await letFail([
    { what: 'text', action: 'ITEM_CHANGE', message: `<Root><Taxes>${['VAT-12', 'SUGAR-5', 'BOTTLES'].map(tax).join('')}</Taxes></Root>` },
    { what: 'text', action: 'VALIDATE', message: 'true' },
  ])
  enterValue(editor, `Detail${taxForm}.1.tax_env`, 'VAT-12')
  await press(editor, 'done')
  expect(readTaxes(taxesOfRow(editor, 2, '1')).map(({ tax_env }) => tax_env)).toEqual(['VAT-12', 'SUGAR-5', 'BOTTLES'])
})

test('a percentage that was pasted stays when its row is done', async () => {
  await openTaxes()
  const xml = `<Root><Detail${taxForm} domID="1"><tax_perc>12.5</tax_perc></Detail${taxForm}></Root>`
  await press(editor, { event: 'paste', form: taxForm, xml })
  for (const _ of ['taxes', 'row']) await press(editor, 'done')
  // Pasted values have to count as entered, or the server's 25 % would return: 12.5 % of 62.40 is
  // 7.80.
  expect(taxes()[0]).toBe('12.5 % of 62.40: 7.80')
})
