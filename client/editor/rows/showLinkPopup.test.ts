/*
 * Opens the additional details of an order line twice: the first request for the style sheet fails
 * and is told, the second has to succeed.
 */
import { afterEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { beginWork, openEditor } from '../../../tools/openEditor.ts'
import { session } from '../../core/session.ts'
import { rowOptions } from '../place/editorOptions.ts'

const leave = new AbortController()
afterEach(async () => {
  leave.abort()
  await startAfresh()
})

test('details of a row are drawn by a style sheet, which is asked for again where it did not come', async () => {
  session.loginMode = 'MZ'
  await beginWork()
  const editor = await openEditor({ left: leave.signal, keys: 'SO-09998:' })
  const open = () =>
    rowOptions(editor, 2, '1')
      .find(({ title }) => title === 'Additional details')!
      .run()
  // Fails just once, so the second request shows whether the failure was remembered.
  await letFail({ what: 'status 500', path: 'addl_info', times: 1 })
  open()
  const alert = page.getByRole('alertdialog')
  await alert.getByRole('button').click()
  // The first alert must be gone before opening again, or it could be taken for a second failure.
  await expect.element(alert).not.toBeInTheDocument()
  open()
  await expect.element(page.getByRole('dialog', { name: 'Additional details' })).toHaveTextContent('Pasta & rice')
})
