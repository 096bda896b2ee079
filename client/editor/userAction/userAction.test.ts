import { afterEach, beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { startAfresh } from '../../../standin/server/instructions.ts'
import { beginWork, isIdle, openEditor, press } from '../../../tools/openEditor.ts'
import { session } from '../../core/session.ts'
import type { Editor } from '../Editor.ts'
import { editorOptions } from '../place/editorOptions.ts'

let leave: AbortController
const popup = page.getByRole('dialog', { name: 'Change quantities' })
const dialog = page.getByRole('alertdialog')
const quantities = ({ rows }: Editor): (string | undefined)[] => rows.of(2).map(({ fields }) => fields.get('quantity')?.value)
const find = (editor: Editor) => editorOptions(editor).find(({ title }) => title === 'Change quantities')

beforeEach(async () => {
  session.loginMode = 'MZ'
  leave = new AbortController()
  await beginWork()
})
afterEach(async () => {
  leave.abort()
  await startAfresh()
})

test('an action asks its user something and changes the lines; what the server refuses stays where it was entered', async () => {
  const editor = await openEditor({ left: leave.signal, keys: 'SO-09998:' })
  expect(find(editor)).toBeUndefined()
  await press(editor, 'next')
  const before = quantities(editor)
  find(editor)!.run()
  await popup.getByText('Cancel').click()
  await isIdle(editor)
  expect([quantities(editor), editor.model.isChanged]).toEqual([before, false])

  find(editor)!.run()
  await popup.getByLabelText('More or less by %').fill('500')
  await popup.getByLabelText('Reason').fill('Fair')
  await popup.getByText('Done').click()
  await expect.element(dialog).toHaveTextContent('At most 100')
  await dialog.getByRole('button').click()
  await expect.element(popup).toHaveTextContent('At most 100')
  await popup.getByLabelText('More or less by %').fill('100')
  await popup.getByText('Done').click()
  await expect.poll(() => quantities(editor)).toEqual(before.map((quantity) => String(2 * Number(quantity))))
  await isIdle(editor)
  expect([editor.model.get('Detail2.1.remark').value, editor.model.isChanged]).toEqual(['Fair', true])

  editor.mode = 'V'
  expect(find(editor)).toBeUndefined()
})
