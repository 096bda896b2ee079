/*
 * Opens records in a browser page and checks that the smart filter and the search change only
 * which rows are seen. Each test moves to the second form, renders its place into main and
 * compares the drawn rows with those the editor holds. The editors live until left is aborted, and
 * startAfresh is awaited after each test so that the next one begins from the same state.
 */
import { render } from 'lit'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import '../../../kit/theme.css'
import '../../../kit/parts.css'
import { startAfresh } from '../../../standin/server/instructions.ts'
import { beginWork, openEditor, press } from '../../../tools/openEditor.ts'
import type { Editor } from '../Editor.ts'
import { showTableFormPage } from '../place/showForm.ts'

let left: AbortController
const main = document.createElement('main')
beforeEach(async () => {
  await beginWork()
  document.body.append(main)
  left = new AbortController()
})
afterEach(async () => {
  left.abort()
  main.remove()
  await startAfresh()
})

const showPlaceOf = ({ place }: Editor): void => {
  // Places without 'over' are passed by, and main then keeps what was rendered before.
  if ('over' in place) render([place.above, place.element], main)
}
const lines = (): number => main.querySelectorAll('[data-row]').length

test('the smart filter of lines only hides them: all are sent, and one with an error comes out', async () => {
  const editor = await openEditor({ left: left.signal, keys: 'SO-09999:' })
  const show = (): void => showPlaceOf(editor)
  await press(editor, 'next')
  show()
  // Both are taken before filtering, as the measure for what follows.
  const [all, sent] = [lines(), editor.rows.allDetails()]
  await page.getByTitle('Smart Filter').click()
  await page.getByRole('dialog').getByText('Large quantities').click()
  await page.getByRole('button', { name: 'Done' }).click()
  // Reckoned from the stored rows and not from the page, so that the number of drawn lines has
  // something independent to agree with.
  const large = editor.rows.of(2).filter(({ fields }) => Number(fields.get('quantity')!.value) >= 24)
  expect([large.length < all, lines(), editor.rows.allDetails()]).toEqual([true, large.length, sent])

  const small = editor.rows.of(2).find((row) => !large.includes(row))!
  // The row has to be one that the filter hides, or its error would bring out nothing new.
  editor.model.take([[`Detail2.${small.domID}.quantity`, { error: 'At least 1' }]])
  // The filter outlasts this, as its panel is kept by form number in the editor: the large rows
  // stay, and the faulty one makes one more.
  showTableFormPage(editor, 2)
  show()
  expect(lines()).toBe(large.length + 1)
})

test('a search goes through all rows, drawn or not, or through the field that the form names', async () => {
  const editor = await openEditor({ left: left.signal, name: 'tasting', preset: { cust_code: 'C1008', event_date: '05-Jan-2027' } })
  await press(editor, 'next')
  showPlaceOf(editor)
  const search = page.getByRole('search').getByRole('textbox')
  // Only the first word of a row counts here, which is why one is expected as 'Olive' below.
  const names = (): string[] => [...main.querySelectorAll('[data-row]')].map((row) => row.textContent!.trim().split(' ')[0]!)
  await search.fill('creme DAIRY')
  expect(names()).toEqual(['Crème'])
  await search.fill('no such thing')
  expect(names()).toEqual([])
  await page.getByRole('button', { name: 'End the search' }).click()
  // With the search ended, fewer rows are drawn than can be chosen, so a search of the drawn ones
  // alone would miss some.
  expect(editor.rows.choiceOf(2).length).toBeGreaterThan(names().length)

  // Without a group, and with a field named in the scan metadata, the box searches item_name
  // alone.
  editor.details.getFormDetails(2)!.formViewOpts = ''
  editor.details.getFormDetails(2)!.scanMetadata = '<AUTO_SEARCH><FIELD>item_name</FIELD><MATCH_TYPE>2</MATCH_TYPE></AUTO_SEARCH>'
  showTableFormPage(editor, 2)
  showPlaceOf(editor)
  await search.fill('olive')
  expect(names()).toEqual(['Olives', 'Olive'])
})
