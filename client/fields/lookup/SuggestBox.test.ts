/*
 * Drives a customer field with its list of suggestions through typing, choosing, scanning and
 * leaving, and checks what the other fields of the record take over. Most tests first tell the
 * server which list to send next, then draw a form and act on it as a user would. What counts is
 * read from the model by values, and from told, which holds each change as "before > after".
 * Several tests hold back, delay or refuse the answer, since rows kept on the phone, newer answers
 * and the user's own entries then have to be put in the right order.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { forgetUser } from '../../../kit/ofUser.ts'
import { phone } from '../../../standin/phone/phone.ts'
import { enter, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { customerForm } from '../../../tools/customerForm.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { type LookupRow, writeLookup } from '../../../wire/lookups/lookup.ts'
import type { PophelpDescriptor } from '../../../wire/lookups/PophelpDescriptor.ts'
import { session } from '../../core/session.ts'
import { drawField } from '../drawField.ts'
import { FieldEntry } from '../FieldEntry.ts'
import { renewChoice } from './renewChoice.ts'
import { takeChoice } from './takeChoice.ts'
import '../../../kit/theme.css'
import '../../../kit/parts.css'

/**
 * The codes run from C0 to C2. The accents show that "epi" finds "Épi", and the last name shows
 * that markup in a name stays text.
 */
const customers = ['Épicerie Côté', 'Épices Röllin', 'Bäckerei "<b>"'].map((cust_name, index) => ({ cust_code: `C${index}`, cust_name }))
let object = ''

/** The server's next list. */
const serve = (rows: readonly LookupRow[]): Promise<void> =>
  letFail({ what: 'text', action: 'AUTO_SEARCH_POPHELP', message: writeLookup(rows) })

/** `needed`: the name of a field that can't stay empty. `code`: the customer with whom the record comes. */
function drawForm(lookup: Partial<PophelpDescriptor> = {}, needed = '', code = '', editStyle = '') {
  const customer = customerForm(lookup, code, object)
  // focusAfterChoice looks for the next field inside the nearest element of this class, and finds
  // none without it.
  const form = Object.assign(document.createElement('div'), { className: 'freeformColumnContainer' })
  form.append(
    ...customer.fields.map((field) =>
      drawField({ ...field, ...(field.lookup && { editStyle }), required: field.name === needed }, customer.context),
    ),
  )
  document.body.replaceChildren(form)
  return customer
}
/**
 * Looked up anew at each use, so it also finds the field of a form that is drawn later in the same
 * test.
 */
const customer = page.getByLabelText('cust_code')
/**
 * Name and code follow each other without a space, as in "Épices RöllinC1".
 */
const shown = (): string[] =>
  page
    .getByRole('option')
    .elements()
    .map((one) => one.textContent!.trim())

beforeEach(async () => {
  openStartPage()
  // Forms drawn within one test share this name, and so can share what the phone has kept; another
  // test gets a new one.
  object = `order_${Math.random()}`
  await startAfresh()
  await enter('DEMO')
})
afterEach(async () => {
  vi.restoreAllMocks()
  // Failures ordered with "times: 9" may not be used up when their test ends, and would hit the
  // next one.
  await startAfresh()
})

test('three letters and a tap, or the arrows and Enter, choose a customer and his name', async () => {
  await serve(customers)
  const { told, values } = drawForm()
  await customer.fill('epi')
  await expect.poll(shown).toEqual(['Épicerie CôtéC0', 'Épices RöllinC1'])
  await page.getByRole('option', { name: 'Röllin' }).click()
  expect(values()).toMatchObject({ cust_code: 'C1', cust_name: 'Épices Röllin' })
  // No other field is required here, so the focus has nowhere to go on to and stays.
  await expect.element(customer).toHaveFocus()

  await customer.fill('b')
  await expect.poll(shown).toEqual(['Bäckerei "<b>"C2'])
  await userEvent.keyboard('{ArrowDown}')
  // The focus stays in the input while the arrows move; only this attribute tells which option is
  // meant.
  await expect.element(customer).toHaveAttribute('aria-activedescendant', page.getByRole('option').element().id)
  await userEvent.keyboard('{Enter}')
  expect(values()).toMatchObject({ cust_code: 'C2', cust_name: 'Bäckerei "<b>"' })
  expect([told, shown()]).toEqual([[' > C1', 'C1 > C2'], []])

  await page.getByLabelText('note').click()
  await customer.click()
  // A single Backspace has to empty both characters of C2, and the name goes with the code.
  await userEvent.keyboard('{Backspace}')
  await page.getByLabelText('note').click()
  expect(values()).toMatchObject({ cust_code: '', cust_name: '' })
})

test('a customer brings his name along also where the server has left him out, or has no row for the page yet', async () => {
  await serve(customers)
  const { model, context, values } = drawForm()
  // The model holds nothing of the row now, and only the record names its columns. The name has to
  // be filled in all the same.
  model.clear(1, '1')
  Object.assign(context.record, { columns: ['cust_code', 'cust_name'] })
  await customer.click()
  await userEvent.keyboard('{ArrowDown}')
  await page.getByRole('option', { name: 'Röllin' }).click()
  expect(values()).toMatchObject({ cust_code: 'C1', cust_name: 'Épices Röllin' })
})

test('a customer from a list that the phone keeps brings his name along, and leaves an amount called "value" alone', async () => {
  const { model, values } = drawForm({ DATA_MODEL_NAME: 'customer' })
  // A choice that wrote to a field called "value" would replace this amount.
  model.setFieldValue('Detail1.1.value', '41.25')
  await customer.fill('C1008')
  await page.getByRole('option').click()
  expect(values()).toMatchObject({ cust_code: 'C1008', cust_name: 'Épicerie Bélanger-Côté & Fils', value: '41.25' })
})

test('who has chosen goes on to what is still missing; a value that comes there meanwhile gives way to his first key', async () => {
  await serve(customers)
  const { model, values } = drawForm({}, 'note')
  // Only a required field that is empty counts as missing, so this makes "note" the next stop
  // after the choice.
  model.setFieldValue('Detail1.1.note', '')
  await customer.fill('epi')
  await page.getByRole('option', { name: 'Röllin' }).click()
  await expect.element(page.getByLabelText('note')).toHaveFocus()
  model.take([['Detail1.1.note', { value: '1' }]])
  await userEvent.keyboard('5')
  // The key replaces the "1" that came in meanwhile; added to it, the result would be "15" or
  // "51".
  expect(values().note).toBe('5')
})

test('a late answer takes the place of no newer one, and opens no list under a field that the user has left', async () => {
  // Taken before the spy is set, so that a held request can still go out through the real
  // function.
  const { fetch } = globalThis
  const hold = (): (() => void) => {
    let release = (): void => {}
    const released = new Promise<void>((done) => (release = done))
    vi.spyOn(globalThis, 'fetch').mockImplementationOnce(async (...asked) => {
      // The request itself waits here, not just its answer. It therefore gets the list that is
      // served at the time of its release, not at the time of the typing.
      await released
      return fetch(...asked)
    })
    return release
  }
  // That nothing happens can't be polled for, so a late answer gets 200 ms in which it could do
  // harm.
  const someTime = (): Promise<unknown> => new Promise((done) => setTimeout(done, 200))
  // The list depends on "note", so each change of that field calls for a new one.
  const { model } = drawForm({ SQL_INPUT: ':note' })
  const answerOld = hold()
  await customer.fill('e')
  await expect.element(page.getByRole('status')).toHaveTextContent('The values are on their way')
  // What the list depends on has changed meanwhile.
  model.setFieldValue('Detail1.1.note', 'wholesale')
  await serve(customers.slice(1))
  await customer.fill('ep')
  await expect.poll(shown).toEqual(['Épices RöllinC1'])
  // The released request gets all three customers. Had it replaced the newer list, "Épicerie Côté"
  // would show up under "ep" as well.
  await serve(customers)
  answerOld()
  await someTime()
  expect(shown()).toEqual(['Épices RöllinC1'])

  model.setFieldValue('Detail1.1.note', 'retail')
  const answerLate = hold()
  await customer.fill('epi')
  await page.getByLabelText('note').click()
  await serve(customers)
  answerLate()
  await someTime()
  expect(shown()).toEqual([])
})

test('who types a whole code gets what belongs to it; what the list does not have is told and marked', async () => {
  const twins = { MÜ1: 'Mühldorf', MU1: 'Munich' }
  // The answer takes half a second, so the user has left the field before anything is known of c1.
  // Until then no change is told.
  await letFail({ what: 'late', ms: 500, action: 'AUTO_SEARCH_POPHELP' })
  await serve([...customers, ...Object.entries(twins).map(([cust_code, cust_name]) => ({ cust_code, cust_name }))])
  const { told, values } = drawForm({ VALIDATE_DATA: '1' })
  await customer.fill('c1')
  await page.getByLabelText('note').click()
  expect(told).toEqual([])
  await expect.poll(values).toMatchObject({ cust_code: 'C1', cust_name: 'Épices Röllin' })

  await customer.fill('MU1')
  // Without regard to accents, MÜ1 and MU1 are alike and both are shown. On leaving, the code
  // exactly as typed decides, not the first of the two.
  await expect.poll(shown).toHaveLength(2)
  await userEvent.tab()
  expect(values()).toMatchObject({ cust_code: 'MU1', cust_name: 'Munich' })

  await serve(customers)
  await customer.fill('C7')
  await page.getByLabelText('note').click()
  await expect.element(customer).toHaveAccessibleDescription('Not in the list: choose a value from it')
  // C7 stays as typed although it is marked, but "Munich" belonged to MU1 and goes.
  expect(values()).toMatchObject({ cust_code: 'C7', cust_name: '' })
  expect(told).toEqual([' > C1', 'C1 > MU1', 'MU1 > C7'])
})

test('a code brings along what its rows say in common, and nothing stays of the one before; a scanned one counts like a typed one', async () => {
  const { platform } = session.device
  session.device.platform = 'IOS'
  // Both rows have the code L1 and agree on the note only. So "Cold" is taken over, and the name
  // stays empty rather than being one of two.
  const lots = ['May', 'June'].map((cust_name) => ({ cust_code: 'L1', cust_name, note: 'Cold' }))
  await serve([{ cust_code: 'C9' }, ...customers, ...lots])
  const { told, values } = drawForm({}, '', '', 'scan')
  // The order matters: C2 has to clear the note of L1, and C9, whose row has nothing but a code,
  // the name of C2.
  for (const [code, cust_name, note] of [
    ['C1', 'Épices Röllin', ''],
    ['L1', '', 'Cold'],
    ['C2', 'Bäckerei "<b>"', ''],
    ['C9', '', ''],
  ]) {
    phone.answers['BarcodeScanner.scan'] = { text: code }
    await page.getByRole('button', { name: /^Scan/ }).click()
    await expect.poll(values).toMatchObject({ cust_code: code, cust_name, note })
  }
  expect(told).toEqual([' > C1', 'C1 > L1', 'L1 > C2', 'C2 > C9'])
  // The session outlives this test, so the platform is put back.
  session.device.platform = platform
})

test('what the row before has brought along goes, also where the list has changed and says nothing of it any more', async () => {
  const { model, values } = drawForm({ SQL_INPUT: ':note' })
  const choose = async (note: string, row: LookupRow): Promise<void> => {
    // Another note makes the former list useless, so the next search asks the server and gets the
    // one row served here.
    model.setFieldValue('Detail1.1.note', note)
    await serve([row])
    await customer.fill(row.cust_code!)
    await page.getByRole('option', { name: row.cust_code }).click()
  }
  await choose('retail', customers[0]!)
  await choose('wholesale', { cust_code: 'C9' })
  // The second list has no column cust_name and no row for C0. The name can go only if the field
  // knows what the choice before has filled in.
  expect(values()).toMatchObject({ cust_code: 'C9', cust_name: '' })
})

test('rows that the phone has kept serve without a network, and are renewed for what is not among them', async () => {
  await serve(customers)
  drawForm()
  await customer.fill('epi')
  await expect.poll(shown).toHaveLength(2)

  // Takes away what is held for the user, but not the rows on the phone: "epi" still finds two of
  // them while the server fails.
  forgetUser()
  await letFail({ what: 'status 500', action: 'AUTO_SEARCH_POPHELP' })
  drawForm()
  // No kept row fits "new", so the server is asked, and its failure leaves nothing to show.
  await customer.fill('new')
  await expect.element(page.getByRole('status')).toHaveTextContent('Nothing found for "new"')
  await customer.fill('epi')
  await expect.poll(shown).toHaveLength(2)

  forgetUser()
  // The same search finds the new customer once the server answers, so kept rows don't stand in
  // the way of newer ones.
  await serve([...customers, { cust_code: 'C3', cust_name: 'New' }])
  drawForm()
  await customer.fill('new')
  await expect.poll(shown).toEqual(['NewC3'])
})

test('what the phone has kept of a customer gives way to what the server says of him now, but for what has been entered since', async () => {
  await serve([{ cust_code: 'C1', cust_name: 'Röllin', note: 'Ring' }])
  drawForm()
  await customer.fill('C1')
  // The first list has to be there before it can be kept, so the test waits for it.
  await expect.poll(shown).toHaveLength(1)

  forgetUser()
  await letFail({ what: 'late', ms: 500, action: 'AUTO_SEARCH_POPHELP' })
  await serve([{ cust_code: 'C1', cust_name: 'Röllin & Fils', note: 'Knock' }])
  const { told, values, model, context, over } = drawForm()
  // told holds only the codes; the spy also keeps the third argument, which is needed at the end.
  const changed = vi.spyOn(context, 'changed')
  await customer.fill('C1')
  // Leaving the customer takes over the kept row at once. The note is typed after that, while the
  // newer list is still on its way with "Knock".
  await page.getByLabelText('note').fill('Gate 2')
  expect(values().cust_name).toBe('Röllin')
  // Its user may be done with the form by then.
  over.abort()
  await expect.poll(values).toMatchObject({ cust_name: 'Röllin & Fils', note: 'Gate 2' })
  // The newer row tells of the same customer a second time, now without a code before it.
  expect(told).toEqual([' > C1', 'undefined > C1'])
  // Nor is it for the server to change, when it hears of the customer once more.
  const [, , since] = changed.mock.lastCall as unknown[]
  // Measured from `since`, the note counts as entered by the user, while the name came with the
  // customer and may still be renewed.
  expect(['note', 'cust_name'].map((name) => model.isEntered(`Detail1.1.${name}`, since as number))).toEqual([true, false])
})

test('a line that its user has put back as it was stays so when the newer list comes', async () => {
  await serve([{ cust_code: 'C1', cust_name: 'Röllin & Fils' }])
  const { fields, context, model, values } = drawForm()
  // Made by hand, so that the test can step in between the choice and its renewal.
  const entry = new FieldEntry(fields.find(({ lookup }) => lookup)!, context, { name: 'lookup' })
  const kept = { cust_code: 'C1', cust_name: 'Röllin' }
  takeChoice(entry, [kept])
  // Not awaited yet: the row is cleared and put back while the newer list is still to come.
  const renewed = renewChoice(entry, kept)
  model.clear(1, '1')
  // The values equal those that the choice has filled in, so comparing them would not show that
  // the line was put back. The newer "Röllin & Fils" must stay out all the same.
  model.take(Object.entries(kept).map(([name, value]) => [`Detail1.1.${name}`, { value }]))
  await renewed
  expect(values()).toMatchObject(kept)
})

test('where the list can not be had, the field says that the rest belongs to the code before, until the list comes', async () => {
  await letFail({ what: 'status 500', action: 'AUTO_SEARCH_POPHELP', times: 9 })
  const { model, values } = drawForm({}, '', 'C0')
  // The name belongs to C0. When C1 can't be looked up it is left standing, and the model lists
  // the code as unmatched.
  model.take([['Detail1.1.cust_name', { value: 'Épicerie Côté' }]])
  await customer.fill('C1')
  await page.getByLabelText('note').click()
  await expect.element(customer).toHaveAccessibleDescription(/couldn't be looked up/)
  expect([values().cust_name, model.unmatched()]).toEqual(['Épicerie Côté', ['Detail1.1.cust_code']])
  // Checks take errors away, but not this.
  model.take([['Detail1.1.cust_code', { error: '' }]])
  await expect.element(customer).toHaveAccessibleDescription(/couldn't be looked up/)

  await startAfresh()
  await enter('DEMO')
  await serve(customers)
  // The field tries again when the network is back. The server has to be ready by then, so its
  // failures are cleared and the list is served first.
  dispatchEvent(new Event('online'))
  await expect.poll(values).toMatchObject({ cust_code: 'C1', cust_name: 'Épices Röllin' })
  expect(model.unmatched()).toEqual([])
  await expect.element(customer).not.toHaveAccessibleDescription(/looked up/)
})

test('who corrects a code of which nothing was known has nothing to check beside it', async () => {
  await letFail({ what: 'status 500', action: 'AUTO_SEARCH_POPHELP', times: 9 })
  const { model, told } = drawForm()
  for (const code of ['C1', 'C2']) {
    await customer.fill(code)
    await page.getByLabelText('note').click()
    // The change to C1 must have been told before C2 is typed, or only one change would be tested.
    await expect.poll(() => told.at(-1)).toMatch(`> ${code}`)
  }
  // C1 has brought nothing along, so no other field holds anything that could belong to the wrong
  // code.
  expect(model.unmatched()).toEqual([])
})
