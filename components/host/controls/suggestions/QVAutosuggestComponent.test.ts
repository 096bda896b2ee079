/*
 * Drives the suggestion field in a browser with real keys and clicks, and checks its chips, its
 * text and the events it sends. Each test starts from `draw`, which puts a fresh field in the page
 * and focuses its box, so keys can follow at once. Typed entries are matched against rows held in
 * memory; the paste test asks the server instead. What a test has changed there is reset after
 * each one.
 */
import { afterEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { enter, letFail, startAfresh } from '../../../../standin/server/instructions.ts'
// The drawing in a button takes no press.
import '../../../../kit/parts.css'
import { openOver } from '../../openOver.ts'
import { QVAutosuggestComponent } from './QVAutosuggestComponent.ts'

/**
 * The codes differ in case, so typing "abc" has to find "ABC" without regard to it. The first name
 * has angle brackets of its own, which must not be taken for a column of the templates below. The
 * second row's picture can't be loaded.
 */
const customers = [
  { strg_code: 'ABC', strg_name: 'Café <Grünwald>', locality_descr: 'München' },
  { strg_code: 'abd', strg_name: 'Trattoria da Nicolò', locality_descr: 'Genova', image: '/none.png' },
]
/**
 * The second row gets the value "abd", the chip text "Trattoria da Nicolò" and the suggestion
 * "Trattoria da Nicolò  (Genova)".
 */
const displayMetadata = { suggestMetadata: '<strg_name>  (<locality_descr>)', valueFields: 'strg_code', chipMetadata: '<strg_name>' }

async function draw(inputs: Partial<QVAutosuggestComponent>): Promise<{ field: QVAutosuggestComponent; heard: unknown[] }> {
  // `inputs` comes last and so wins over the defaults, even with an explicit undefined: that is
  // how a test does without `displayMetadata`.
  const field = Object.assign(new QVAutosuggestComponent(), { dataSource: customers, displayMetadata, qvLabel: 'Customers', ...inputs })
  const heard: unknown[] = []
  // A chosen entry is noted by its `value`, any other detail as it came: the text "g" has no
  // `value` and stays "g".
  for (const name of ['onSelectionChange', 'onChangeValue', 'onClear'])
    field.addEventListener(name, (event) => heard.push([name, (event as CustomEvent).detail?.value ?? (event as CustomEvent).detail]))
  document.body.replaceChildren(field)
  await field.updateComplete
  // The box exists after the first drawing, so the focus has to wait for it.
  field.querySelector('input')!.focus()
  return { field, heard }
}
const codes = (field: QVAutosuggestComponent): string[] => field.chipData.map(({ value }) => value)

afterEach(() => startAfresh())

// A twin is dropped unless allowed, and "nobody" empties the box without a chip. One Backspace
// just marks the last chip, a second removes it; a chip added in between takes the mark away, so
// the next Backspace marks again. The last row takes one entry by arrow and Enter, the other by
// leaving the box with Tab. The box must end up empty in each case.
test.each([
  ['abc{Enter}ABC{Enter}', false, ['ABC']],
  ['abc{Enter}ABC{Enter}', true, ['ABC', 'ABC']],
  ['abc{Enter}nobody{Enter}abd{Enter}', false, ['ABC', 'abd']],
  ['abc{Enter}abd{Enter}{Backspace}', false, ['ABC', 'abd']],
  ['abc{Enter}abd{Enter}{Backspace}{Backspace}', false, ['ABC']],
  ['abc{Enter}{Backspace}abd{Enter}{Backspace}', false, ['ABC', 'abd']],
  ['nico{ArrowDown}{Enter}abc{Tab}', false, ['abd', 'ABC']],
])('the keys %s, with twins allowed: %s, collect %s', async (keys, duplicateAllow, expected) => {
  const { field } = await draw({ qvchipEnable: true, duplicateAllow })
  await userEvent.keyboard(keys)
  expect([codes(field), field.querySelector('input')!.value]).toEqual([expected, ''])
})

test('of two codes that differ in their letters’ size only, the one that was typed counts; both can be collected', async () => {
  // "a1" stands first, so a search that ignored case from the start would take it for "A1" as
  // well. The third entry, "A1" again, is a twin and adds nothing.
  const dataSource = ['a1', 'A1'].map((strg_code) => ({ strg_code, strg_name: strg_code }))
  const { field } = await draw({ qvchipEnable: true, dataSource })
  await userEvent.keyboard('A1{Enter}a1{Enter}A1{Enter}')
  expect(codes(field)).toEqual(['A1', 'a1'])
})

test('who has no name is found by his code, and called by it', async () => {
  // Without `displayMetadata` the value and both texts come from `readLookupItem`, which falls
  // back to the code here.
  const { field } = await draw({ qvchipEnable: true, displayMetadata: undefined, dataSource: [{ code: 'F1', name: null }] })
  await userEvent.keyboard('f1{Enter}')
  expect(field.chipData).toMatchObject([{ value: 'F1', displayChipText: 'F1' }])
})

test('a customer is chosen by a few letters; where his picture doesn’t come he has his initial', async () => {
  // One letter stays below the minimum of 2, so "g" offers nothing. "ge" then finds "Genova", as
  // the search covers the whole suggestion and not just the name.
  const { field, heard } = await draw({ qvMinlength: 2 })
  await userEvent.keyboard('g')
  expect(page.getByRole('option').elements()).toEqual([])
  await userEvent.keyboard('e')
  await page.getByRole('option', { name: 'Trattoria da Nicolò (Genova)' }).click()
  // Choosing writes the name into the box without a further "onChangeValue": that event tells of
  // typing and clearing.
  expect([field.qvValue, heard]).toEqual([
    'Trattoria da Nicolò',
    [
      ['onChangeValue', 'g'],
      ['onChangeValue', 'ge'],
      ['onSelectionChange', 'abd'],
    ],
  ])
  await page.getByRole('button', { name: 'Clear' }).click()
  await userEvent.keyboard('tratt')
  // The leading "T" is the initial shown in place of the picture, followed directly by the name.
  await expect.element(page.getByRole('option')).toHaveTextContent('TTrattoria')
  // The first three events were checked above, and those for "tratt" come after these two.
  // "onClear" carries no detail, which a CustomEvent gives as null.
  expect(heard.slice(3, 5)).toEqual([
    ['onChangeValue', ''],
    ['onClear', null],
  ])
})

test('in a popup the suggestions lie over it, and Escape sends only them away', async () => {
  const { field } = await draw({ qvMinlength: 1 })
  const ended = new AbortController()
  openOver('edge', { title: 'Filter', content: field, until: ended.signal })
  const option = page.getByRole('option', { name: 'Café' })
  await userEvent.keyboard('c')
  await expect.element(option).toBeVisible()
  await userEvent.keyboard('{Escape}')
  expect(document.querySelector('[role=option]')).toBe(null)
  // The "a" joins the "c" already in the box, and "ca" opens the list again. That takes a field
  // which is still in place and focused after Escape.
  await userEvent.keyboard('a')
  await option.click()
  expect(field.qvValue).toBe('Café <Grünwald>')
  ended.abort()
})

test('pasted codes become chips as far as the server knows them; a failure is told', async () => {
  await enter('DEMO')
  const lookup = { OBJ_NAME: 'sales_order', ACTION: 'AUTO_SEARCH_POPHELP', FIELD_NAME: 'cust_code', FORM_NO: '1' }
  // The address already has a query, so the field can append its own parameters with "&".
  const dataSource = `/vetra/RIAWizardHandlerServlet?${new URLSearchParams(lookup)}`
  const { field } = await draw({ qvchipEnable: true, dataSource, displayMetadata: undefined })
  const paste = (text: string): void => {
    // The event is made by hand to carry a chosen text. It must be cancelable, as the field
    // prevents the browser's own pasting.
    const clipboardData = new DataTransfer()
    clipboardData.setData('Text', text)
    field.querySelector('input')!.dispatchEvent(new ClipboardEvent('paste', { clipboardData, cancelable: true, bubbles: true }))
  }
  // The second code contains "&list=". Were it not encoded, it would add a parameter to the
  // address; as it is, it stays one code and is named whole among the unknown ones.
  paste('C1008\nC1015&list=C1022\nC9999')
  await expect.poll(() => codes(field)).toEqual(['C1008'])
  await expect.element(page.getByRole('alert')).toHaveTextContent('Not found: C1015&list=C1022, C9999')
  await letFail({ what: 'status 500', action: 'AUTO_SEARCH_POPHELP' })
  paste('C1015')
  // The click waits for the message, so the failed answer has been handled by the time the chips
  // are compared.
  await page.getByRole('alertdialog').getByRole('button').click()
  expect(codes(field)).toEqual(['C1008'])
})
