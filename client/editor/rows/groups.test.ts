/*
 * Checks how the rows of a form stand in groups: which are visible, what the headers say, and how
 * a refused row is brought out. Each test opens a new tasting through open, which sets the view
 * options and renders the rows into main. Rows are looked up by item code, as their ids are given
 * only when the record is opened.
 */
import { render } from 'lit'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import '../../../kit/theme.css'
import '../../../kit/parts.css'
import { openEditor, press, workInEachTest } from '../../../tools/openEditor.ts'
import { writeOptions } from '../../../wire/details/formMetadata.ts'
import type { Editor } from '../Editor.ts'
import { showTableFormPage } from '../place/showForm.ts'
import { chooseRow } from './choice/chooseRow.ts'

const work = workInEachTest()
const main = document.createElement('main')

beforeEach(() => {
  document.body.append(main)
})
afterEach(() => {
  main.remove()
})

/** The samples of a new tasting, as its user sees them. */
async function open(view: string): Promise<Editor> {
  const editor = await openEditor({ left: work.left, name: 'tasting', preset: { cust_code: 'C1008', event_date: '05-Jan-2027' } })
  await press(editor, 'next')
  // The form has been drawn by now, so the new options count only once it is shown again below.
  editor.details.getFormDetails(2)!.formViewOpts = view
  // One has only blanks around its group, and one has none.
  editor.model.take([
    [`Detail2.${idOf(editor, '11207')}.category`, { value: ' Cheese ' }],
    [`Detail2.${idOf(editor, '11224')}.category`, { value: ' ' }],
  ])
  showTableFormPage(editor, 2)
  if ('over' in editor.place) render([editor.place.above, editor.place.element], main)
  return editor
}
const idOf = ({ rows }: Editor, item: string): string =>
  rows.choiceOf(2).find(({ fields }) => fields.get('item_code')?.value === item)!.domID
const header = (name: string) => page.getByRole('button', { name })
/** What can be seen, row by row. */
const shown = (): string[] =>
  [...main.querySelectorAll<HTMLElement>('[data-row]')]
    .filter((row) => row.checkVisibility())
    .map((row) => row.ariaLabel!.split(/[ ,]/)[0]!)

test('one group is open at a time, in it one column, and rows of no group stand below; each says how many are chosen', async () => {
  const editor = await open('tiles=2~0&group=category&xCol=unit')
  await header('Cheese').click()
  // Bergkäse is no cheese by its group: its category is blank, so it stands below whichever group
  // is open.
  expect(shown()).toEqual(['Comté', 'Manchego', 'Danablu', 'Bergkäse'])
  chooseRow(editor, 2, idOf(editor, '11020'), true)
  chooseRow(editor, 2, idOf(editor, '11207'), true)
  if (editor.place.kind === 'rows') editor.place.refresh?.()
  // One of the two has ' Cheese ' as its category, so the count also shows that blanks around a
  // value make no group of their own.
  await expect.element(header('Cheese 2 chosen')).toBeVisible()
  await expect.element(header('kg 2 chosen')).toBeVisible()
  // Opening the second column closes the first: Comté goes, Grana comes, and the row of no group
  // stays.
  await header('piece').click()
  expect(shown()).toEqual(['Grana', 'Bergkäse'])
  await header('Fish').click()
  expect(shown()).not.toContain('Grana')
  // A second press closes the group and opens no other, which leaves only the row without one.
  await header('Fish').click()
  expect(shown()).toEqual(['Bergkäse'])
  await header('Cheese').click()
  // Comté was out of sight in the column for pieces, so a group opened again doesn't keep the
  // column last chosen in it.
  expect(shown()).toContain('Comté')
})

test('a group is called in words, and known by what is stored', async () => {
  const editor = await open('group=category')
  const layout = editor.layouts!.layouts.get('2')!
  // The words come first and the stored value second: 'Fish' is called 'From the sea'.
  const values = writeOptions([['From the sea', 'Fish']])
  layout.table_column = layout.table_column.map((one) => (one.name === 'category' ? { ...one, values } : one))
  showTableFormPage(editor, 2)
  if ('over' in editor.place) render(editor.place.element, main)
  await expect.element(header('From the sea')).toBeVisible()
  // The id is still made from the stored value, whatever the header says.
  expect(main.querySelector('#Fish')).not.toBeNull()
})

test('a row that is refused comes out of its closed group', async () => {
  const editor = await open('group=category')
  const id = idOf(editor, '11581')
  // Chosen without a quantity, and with its group never opened, so that finishing is refused for a
  // row out of sight.
  chooseRow(editor, 2, id, true)
  await press(editor, 'finish')
  // The input can take the focus only once its group is open.
  expect(document.activeElement?.id).toBe(`Detail2.${id}.quantity`)
  await expect.element(header('Sweets 1 chosen')).toHaveAttribute('aria-expanded', 'true')
  expect(shown()).toContain('Couverture')
})
