/*
 * Runs the lookup dialog in a real browser page, from a prepared server answer through search and
 * choice to the values left in the form. `open` prepares that answer, builds the form and starts
 * the dialog; a test then acts on the list, awaits `closed`, and reads the outcome from `values()`
 * and the reported changes from `told`. The locators are shared and look the page up anew at each
 * use. Two tests draw the whole field instead, to cover codes that are typed in or removed without
 * the dialog.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { enter, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { customerForm } from '../../../tools/customerForm.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { type LookupRow, writeLookup } from '../../../wire/lookups/lookup.ts'
import type { PophelpDescriptor } from '../../../wire/lookups/PophelpDescriptor.ts'
import { drawField } from '../drawField.ts'
import { FieldEntry } from '../FieldEntry.ts'
import { openLookup } from './openLookup.ts'
import '../../../kit/theme.css'
import '../../../kit/parts.css'

const cities = ['Lyon', 'Gijón', 'Bozen', 'Lyon']
/**
 * The comma, the quotes and the tag are there on purpose: a name that got split at its comma or
 * read as markup would no longer equal the expected text.
 */
const customers = cities.map((city, index) => ({ cust_code: `C${index}`, cust_name: `Épicerie ${index}, "<b>"`, city }))
const many = Array.from({ length: 5000 }, (_, index) => ({ cust_code: `C${index}`, cust_name: `Customer ${index}`, city: 'Lyon' }))

/** Opens the list of a form's customer. */
async function open(rows: readonly LookupRow[], before = '', lookup: Partial<PophelpDescriptor> = {}, typed = '') {
  // Here `letFail` hands out a good answer, the rows in their wire form. It has to be in place
  // before `openLookup` asks for the list.
  await letFail({ what: 'text', action: 'OBJ_POPHELP', message: writeLookup(rows) })
  const customer = customerForm({ MSG_TITLE: 'Customers', ...lookup }, before)
  const entry = new FieldEntry(customer.fields[0]!, customer.context, { name: 'popField' })
  // This must come before the opening, because `openLookup` takes `entry.typed` as its first
  // search words at the moment of the call.
  if (typed) entry.type(typed)
  // The promise is wrapped in an object. Returned bare from an async function, it would be awaited
  // along with it, and no test could touch the list before it closed.
  return { ...customer, entry, closed: openLookup(entry) }
}
const list = page.getByRole('dialog', { name: 'Customers' })
/**
 * The name needs to fit only in part, so "Épicerie 3" finds the row whatever follows. "Customer
 * 24" would fit 240 too, if that row were drawn as well.
 */
const row = (name: string) => list.getByRole('option', { name })
const shown = (): string[] =>
  list
    .getByRole('option')
    .elements()
    .map((one) => one.textContent!.trim())

beforeEach(async () => {
  openStartPage()
  await startAfresh()
  await enter('DEMO')
})

test('a customer is found by any word of his, and brings his name along', async () => {
  const { closed, values, told } = await open(customers, 'C3', { LAYOUT: '{"template":"<b>{{cust_name}}</b> in {{city}}"}' })
  await expect.element(row('Épicerie 3')).toHaveAttribute('aria-selected', 'true')
  // The words come from two columns, in another order than the row shows them, shortened and
  // without accents. Only C1 has Gijón as its city.
  await list.getByRole('combobox').fill('gijon epic')
  await expect.poll(shown).toEqual(['Épicerie 1, "<b>" in Gijón'])
  await row('Épicerie 1').click()
  await closed
  expect(values()).toMatchObject({ cust_code: 'C1', cust_name: 'Épicerie 1, "<b>"', note: 'Ring' })
  expect(told).toEqual(['C3 > C1'])
  expect(list.query()).toBeNull()
})

test('another lot of the same code is a change, the same one again is none', async () => {
  const lots = ['May', 'June', 'July'].map((cust_name) => ({ cust_code: 'L1', cust_name }))
  const { entry, closed, values, told } = await open(lots, 'L1')
  await expect.element(row('June')).toBeVisible()
  // The code L1 fits all three rows, so it can't tell which lot is meant, and none may be marked.
  expect(list.getByRole('option', { selected: true }).query()).toBeNull()
  await row('June').click()
  await closed
  expect(values()).toMatchObject({ cust_code: 'L1', cust_name: 'June' })
  const again = openLookup(entry)
  await expect.element(row('June')).toHaveAttribute('aria-selected', 'true')
  await row('June').click()
  await again
  // The count covers both openings: the change to June was told, and choosing June again added
  // nothing.
  expect(told).toHaveLength(1)
})

test('several customers are chosen at once; one that is not in the list stays', async () => {
  const { closed, values } = await open(customers, 'C0, OLD, C2', { MULTI_OPT: '1' })
  await row('Épicerie 0').click()
  await list.getByRole('combobox').fill('Lyon')
  // With words in the search, "all" would be others than those in sight.
  expect(list.getByRole('checkbox').query()).toBeNull()
  await row('Épicerie 3').click()
  await list.getByRole('combobox').fill('')
  await list.getByRole('button', { name: 'Done (2)' }).click()
  await closed
  // C0 was clicked away and C3 added behind the rest. OLD isn't among the rows, so the button
  // counted only C2 and C3, yet OLD keeps its place in the value.
  expect(values().cust_code).toBe('OLD,C2,C3')
})

test('who is one of several, by a typed code or no longer, brings his name along and takes it with him', async () => {
  await letFail({ what: 'text', action: 'AUTO_SEARCH_POPHELP', message: writeLookup(customers) })
  const { fields, context, model, values } = customerForm({ MULTI_OPT: '1' })
  const field = drawField(fields[0]!, context)
  document.body.append(field)
  field.querySelector('input')!.focus()
  await userEvent.keyboard('C1,C0,C2,')
  // Codes and names are both joined by commas in the order given, here the order of typing and not
  // that of the list. As each name holds a comma itself, the joined names can't simply be split
  // again.
  const named = (...numbers: number[]) => ({
    cust_code: numbers.map((one) => `C${one}`).join(),
    cust_name: numbers.map((one) => `Épicerie ${one}, "<b>"`).join(),
  })
  await expect.poll(values).toMatchObject(named(1, 0, 2))
  await userEvent.click(page.getByRole('button', { name: 'Remove C0' }))
  await expect.poll(values).toMatchObject(named(1, 2))

  // What the record itself calls the others stays.
  const cust_name = 'Former name'
  model.take([['Detail1.1.cust_name', { value: cust_name }]])
  await userEvent.keyboard('C3,')
  await expect.poll(values).toMatchObject({ cust_code: 'C1,C2,C3', cust_name: `${cust_name},${named(3).cust_name}` })
  field.remove()
})

test('where the list of several values can not be had, the field says that the rest belongs to those before, also where the server is asked', async () => {
  await letFail({ what: 'status 500', action: 'AUTO_SEARCH_POPHELP', times: 9 })
  const { fields, context, model } = customerForm({ MULTI_OPT: '1' }, 'C0,C1')
  const moments: (number | undefined)[] = []
  // Keeps only the third argument, the moment since which the change counts.
  const changed = (_: string, __?: string, since?: number): unknown => moments.push(since)
  // It may say no more than a price.
  const field = drawField(fields[0]!, { ...context, changed, asksServer: () => true })
  document.body.append(field)
  await userEvent.click(page.getByRole('button', { name: 'Remove C0' }))
  model.type('Detail1.1.note', 'Entered meanwhile')
  // The field has lost C0, but without the list the name couldn't follow. So the model still notes
  // "C0,C1" as the value that the rest of the row belongs to.
  await expect.poll(() => [model.matchOf('Detail1.1.cust_code'), model.unmatched()]).toEqual(['C0,C1', ['Detail1.1.cust_code']])
  // The note was typed after the removal. That it counts as entered since the reported moment
  // shows that this moment is the removal's, not that of the later failure. The single entry also
  // proves that the change was told once.
  expect(moments.map((since) => since !== undefined && model.isEntered('Detail1.1.note', since))).toEqual([true])
  field.remove()
})

test('what the list depends on is not changed by a choice from it', async () => {
  // `SQL_INPUT` names the customer's name as something the list depends on, so this choice must
  // leave that column empty where others fill it.
  const { closed, values } = await open(customers, '', { MULTI_OPT: '1', SQL_INPUT: ':CUST_NAME' })
  await row('Épicerie 3').click()
  await list.getByRole('button', { name: 'Done (1)' }).click()
  await closed
  expect(values()).toMatchObject({ cust_code: 'C3', cust_name: '' })
})

test('all are chosen, and none: then what the list had filled is empty', async () => {
  const { closed, values } = await open(customers, 'C0', { MULTI_OPT: '1' })
  const all = list.getByRole('checkbox', { name: 'Select All' })
  await all.click()
  await expect.element(all).toHaveAttribute('aria-checked', 'true')
  await expect.element(list.getByRole('button', { name: 'Done (4)' })).toBeVisible()
  await all.click()
  await list.getByRole('button', { name: 'Done' }).click()
  await closed
  expect(values()).toMatchObject({ cust_code: '', cust_name: '' })
})

test('thousands come as the user scrolls; a keyboard takes only what it has been led to', async () => {
  const { closed, values } = await open(many)
  await expect.element(row('Customer 24')).toBeInTheDocument()
  row('Customer 24').element().scrollIntoView()
  await expect.element(row('Customer 40')).toBeInTheDocument()
  expect(shown().length).toBeLessThan(100)
  await list.getByRole('combobox').fill('customer 49')
  await userEvent.keyboard('{Enter}')
  await expect.element(list).toBeVisible()
  await list.getByRole('combobox').click()
  // The matches begin with C49, C490, C491. Three steps down reach C491 and one up goes back to
  // C490.
  await userEvent.keyboard('{ArrowDown}{ArrowDown}{ArrowDown}{ArrowUp}{Enter}')
  await closed
  expect(values().cust_code).toBe('C490')
})

test('what was typed before the list was opened is looked for there, and told to nobody', async () => {
  const asked = vi.spyOn(globalThis, 'fetch')
  const { entry, closed, told } = await open(customers, '', {}, 'gij')
  await expect.poll(shown).toEqual(['Épicerie 1, "<b>"C1 · Gijón'])
  // The list is still open, so `isChoosing` is set, and being done with the field must not report
  // the half-typed "gij".
  entry.done()
  expect(told).toEqual([])
  // The server would send a part of the list for the whole.
  expect(asked.mock.calls.map(([, sent]) => sent?.body).join()).not.toContain('gij')
  await row('Épicerie 1').click()
  await closed
  expect(told).toEqual([' > C1'])
})

test('the list that an earlier record has left shows at once, and then what is in stock now; what is chosen meanwhile stays', async () => {
  const items = (left: string) => [{ cust_code: 'R1', cust_name: 'Rice', left }]
  const { fields, context, closed } = await open(items('plenty'), '', { MULTI_OPT: '1' })
  await expect.poll(shown).toEqual(['RiceR1 · plenty'])
  await userEvent.keyboard('{Escape}')
  await closed

  // Another `editorId` makes this a different record, for which the kept list is shown but asked
  // for again.
  const next = { ...context, record: { ...context.record, editorId: 'DEMO2' } }
  const answer = { action: 'OBJ_POPHELP' }
  // The delay of a second leaves time to see the old row and to choose it before the new one
  // arrives.
  await letFail([
    { what: 'late', ms: 1000, ...answer },
    { what: 'text', message: writeLookup(items('few')), ...answer },
  ])
  const entry = new FieldEntry(fields[0]!, next, { name: 'popField' })
  const choice = openLookup(entry)
  await expect.poll(shown).toEqual(['RiceR1 · plenty'])
  await row('Rice').click()
  await expect.poll(shown).toEqual(['RiceR1 · few'])
  await list.getByRole('button', { name: 'Done (1)' }).click()
  await choice

  // An earlier test has spied on `fetch` too, so its calls are cleared before counting. The same
  // record opened again must do with the list it has.
  const asked = vi.spyOn(globalThis, 'fetch').mockClear()
  const again = openLookup(entry)
  await expect.poll(shown).toEqual(['RiceR1 · few'])
  await userEvent.keyboard('{Escape}')
  await again
  expect(asked).not.toHaveBeenCalled()
})

test('who finds nothing can have the server asked again, and who closes the list changes nothing', async () => {
  const { closed, values, told } = await open(customers, 'C0')
  await list.getByRole('combobox').fill('C7')
  await expect.element(list.getByRole('alert')).toHaveTextContent('Nothing found for "C7"')
  await letFail({
    what: 'text',
    action: 'OBJ_POPHELP',
    message: writeLookup([...customers, { cust_code: 'C7', cust_name: 'New', city: '' }]),
  })
  await list.getByRole('button', { name: 'Ask the server again' }).click()
  // The search for C7 outlasts the renewed list, so only the new row is in sight.
  await expect.poll(shown).toEqual(['NewC7'])
  await userEvent.keyboard('{Escape}')
  await closed
  expect([values().cust_code, told]).toEqual(['C0', []])
})
