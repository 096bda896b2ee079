/*
 * Drives popup labels through an editor opened in a browser page: rows of another object that come
 * from the server, then rows chosen by the record's values and by one of its lines. `openLabel`
 * puts a made-up link into the editor and runs its label, and the list that opens is read from the
 * page. Each test has its own abort controller; the editor is opened with its signal, which is
 * aborted once the test is over.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { beginWork, isIdle, openEditor, press } from '../../../tools/openEditor.ts'
import type { LinkActionInfoBean } from '../../../wire/details/LinkActionInfoBean.ts'
import { ZynDMHandler } from '../../device/dataModels/ZynDMHandler.ts'
import type { Editor } from '../Editor.ts'
import { popupLabels } from './popupLabel.ts'

let leave: AbortController
beforeEach(() => {
  leave = new AbortController()
  return beginWork()
})
afterEach(() => {
  vi.restoreAllMocks()
  leave.abort()
})

/**
 * Gives back what `run` returns, which the tests don't await: it stays pending while the list
 * waits for a choice, so awaiting it would keep the test from ever closing that list.
 */
const openLabel = (editor: Editor, link: Partial<LinkActionInfoBean>): unknown => {
  const all = { title: 'Parts', linkType: 'P', targetObject: '', linkForm: '', linkArg: '', ...link } as LinkActionInfoBean
  // The second link differs in `linkType` alone, so `other` being undefined shows that this type
  // yields no label.
  vi.spyOn(editor.details, 'getLinkActionInfoBeans').mockReturnValue([all, { ...all, linkType: '1' }])
  const [label, other] = popupLabels(editor)
  expect(other).toBeUndefined()
  return label!.run()
}
const dialog = page.getByRole('dialog')
const shown = (): string[] => [...document.querySelectorAll('.sheet [role="option"]')].map(({ textContent }) => textContent!)

test('rows that no phone keeps come from the server, and only those that are wanted; a filter that can not be read is told', async () => {
  const editor = await openEditor({ left: leave.signal, keys: 'SO-09998:' })
  const asked = vi.spyOn(globalThis, 'fetch')
  const name = editor.model.get('Detail1.1.cust_name').value
  void openLabel(editor, { targetObject: 'invoice', linkArg: "cust_name==:cust_name: && status!='P'" })
  await vi.waitFor(() => expect(shown().length).toBeGreaterThan(0))
  // Among the requests made since the spy was set, the one with `ADV_QRY` carries the filter, in
  // which the row's value has taken the place of `:cust_name:`.
  const feed = asked.mock.calls.map(([address]) => new URL(String(address), location.href).searchParams).find((all) => all.has('ADV_QRY'))
  expect(feed?.get('ADV_QRY')).toContain(`cust_name = '${name}'`)
  expect(shown().filter((one) => one.includes('Paid'))).toEqual([])
  await dialog.getByLabelText('Close').click()

  void openLabel(editor, { targetObject: 'invoice', linkArg: 'cust_name is :cust_name:' })
  const message = page.getByRole('alertdialog')
  await expect.element(message).toHaveTextContent("their filter can't be read")
  await message.getByRole('button').click()
})

test('a record shows the rows of another object that its values choose, and a line those of its own parts', async () => {
  await ZynDMHandler.getDataModelLog()
  const editor = await openEditor({ left: leave.signal, keys: 'SO-09998:' })
  void openLabel(editor, { targetObject: 'contact', linkArg: 'works_for==:cust_code:' })
  await vi.waitFor(() => expect(shown().length).toBeGreaterThan(0))
  expect([shown().length, shown()[0]]).toEqual([4, expect.stringMatching(/^\s*Veronika McCabe\s*Accounts/)])
  await dialog.getByLabelText('Close').click()

  await press(editor, 'next')
  for (const [line, quantities] of [
    ['1', [3, 12]],
    ['2', [12]],
  ] as const) {
    await press(editor, { event: 'open', form: 2, row: line })
    await press(editor, { event: 'open', form: 3 })
    for (const quantity of quantities) {
      await press(editor, 'add')
      // `domID` is read after `add`, when it names the new row.
      editor.model.type(`Detail3.${editor.model.domID}.delivered`, String(quantity))
    }
    await press(editor, 'done')
    await press(editor, 'done')
  }
  await press(editor, { event: 'open', form: 2, row: '1' })
  void openLabel(editor, { linkForm: '3', linkArg: 'delivered==:quantity:' })
  await expect.element(dialog).toHaveTextContent('nothing to choose from')
  await dialog.getByLabelText('Close').click()
  editor.model.type('Detail2.1.quantity', '12')
  void openLabel(editor, { linkForm: '3', linkArg: 'delivered==:quantity:' })
  await vi.waitFor(() => expect(shown()).toHaveLength(1))
  document.querySelector<HTMLElement>('.sheet [role="option"]')!.click()
  await vi.waitFor(() => expect(editor.formNo).toBe(3))
  await isIdle(editor)
  expect(editor.model.get(`Detail3.${editor.model.domID}.delivered`).value).toBe('12')
})
