/*
 * Drives a form of cards in a browser, from the tick of a box to a search that outlasts the visit
 * to a row. Each test opens its own editor, goes into form 3 and puts the element of the current
 * place into the page. Expectations read the editor's rows or count the cards in the page. After a
 * way back to the list, show has to run before the page is used again.
 */
import { afterEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { isIdle, openEditor, press, workInEachTest } from '../../../tools/openEditor.ts'
import type { Editor } from '../Editor.ts'

const work = workInEachTest()

// Cards left in the page would be found by the queries of the next test.
afterEach(() => {
  document.body.replaceChildren()
})

const wines = 3

/** The wines of a tasting, as their user sees them. */
async function open(): Promise<Editor> {
  const preset = { cust_code: 'C1008', event_date: '05-Jan-2027' }
  const editor = await openEditor({ left: work.left, name: 'tasting', preset })
  await press(editor, { event: 'open', form: wines })
  return show(editor)
}
function show(editor: Editor): Editor {
  const { place } = editor
  if ('over' in place) document.body.replaceChildren(...(place.above ? [place.above] : []), place.element)
  return editor
}
const chosen = (editor: Editor): string[] => editor.rows.of(wines).map(({ domID }) => domID)

test('a card is chosen by its box; a tap opens its row, and whoever is done with it has chosen it', async () => {
  const editor = await open()
  const [first, second] = editor.rows.choiceOf(wines).map(({ domID }) => domID)
  await page.getByRole('checkbox').first().click({ force: true })
  expect(chosen(editor)).toEqual([first])

  const openSecond = async (): Promise<void> => {
    // Counted from zero, so this is the second card.
    await page.getByRole('button', { name: 'in stock' }).nth(1).click()
    await isIdle(editor)
    expect(editor.place).toMatchObject({ kind: 'form', formNo: wines, domID: second })
  }
  await openSecond()
  await press(editor, 'cancel')
  expect(chosen(editor)).toEqual([first])
  show(editor)
  await openSecond()
  // One typed value chooses the row before anything is confirmed, and the cancel below takes back
  // both.
  editor.model.type(`Detail${wines}.${second!}.remark`, 'Too warm')
  expect(chosen(editor)).toEqual([first, second])
  await press(editor, 'cancel')
  expect(chosen(editor)).toEqual([first])
  show(editor)
  await openSecond()
  await press(editor, 'done')
  expect(chosen(editor)).toEqual([first, second])
})

test('whoever opens a card that he has found comes back to what he has found', async () => {
  const editor = await open()
  const found = (): number => document.querySelectorAll('article').length
  await page.getByRole('textbox').fill('nebbiolo')
  // Searched in lower case, compared here with the capital: the two counts agree only while case
  // doesn't matter and no other card bears the word.
  const { length } = editor.rows.choiceOf(wines).filter(({ fields }) => fields.get('grape')?.value === 'Nebbiolo')
  expect(found()).toBe(length)
  await press(editor, { event: 'open', row: editor.rows.choiceOf(wines)[0]!.domID })
  await press(editor, 'cancel')
  show(editor)
  await expect.element(page.getByRole('textbox')).toHaveValue('nebbiolo')
  expect(found()).toBe(length)
})
