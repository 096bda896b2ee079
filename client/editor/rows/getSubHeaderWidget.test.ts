import { render } from 'lit'
import { afterEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import '../../../kit/theme.css'
import '../../../kit/parts.css'
import { startAfresh } from '../../../standin/server/instructions.ts'
import { beginWork, openEditor, press } from '../../../tools/openEditor.ts'
import { showTableFormPage } from '../place/showForm.ts'

const left = new AbortController()
const main = document.createElement('main')
afterEach(async () => {
  left.abort()
  main.remove()
  await startAfresh()
})

test('the smart filter of lines only hides them: all are sent, and one with an error comes out', async () => {
  await beginWork()
  const editor = await openEditor({ left: left.signal, keys: 'SO-09999:' })
  document.body.append(main)
  const show = () => render('element' in editor.place ? editor.place.element : null, main)
  const lines = (): number => [...main.querySelectorAll<HTMLElement>('[data-row]')].filter((row) => row.checkVisibility()).length
  await press(editor, 'next')
  show()
  const [all, sent] = [lines(), editor.rows.allDetails()]
  await page.getByTitle('Smart Filter').click()
  await page.getByRole('dialog').getByText('Large quantities').click()
  await page.getByRole('button', { name: 'Done' }).click()
  const large = editor.rows.of(2).filter(({ fields }) => Number(fields.get('quantity')!.value) >= 24)
  expect([large.length < all, lines(), editor.rows.allDetails()]).toEqual([true, large.length, sent])

  const small = editor.rows.of(2).find((row) => !large.includes(row))!
  editor.model.take([[`Detail2.${small.domID}.quantity`, { error: 'At least 1' }]])
  showTableFormPage(editor, 2)
  show()
  expect(lines()).toBe(large.length + 1)
})
