/*
 * Draws the attachments field of records that have no key yet, in a real browser page, and adds
 * and deletes documents as a user would. With empty keys nothing is uploaded to a record: files go
 * to ContentCache, and their ids are noted under the entry. The tests read both stores as well as
 * the tiles, since a tile alone doesn't show what was kept. The notes outlive a test, so they are
 * dropped at the end.
 */
import '../../../../kit/theme.css'
import '../../../../kit/parts.css'
import { afterAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { enter } from '../../../../standin/server/instructions.ts'
import { openStartPage } from '../../../../tools/openStartPage.ts'
import { showField } from '../../../../tools/showField.ts'
import { ContentCache } from '../../../device/caches/ContentCache.ts'
import { addKinds } from '../../../fields/kinds.ts'
import { addPhoto, attachCachingIds, forgetNote } from '../../../offline/files/entryFiles.ts'
import { attachmentsField } from './attachmentsField.ts'

addKinds([attachmentsField])
/**
 * Empty keys make the record a new one. The order shares the editorId but has another object, so
 * nothing noted for one counts for the other.
 */
const record = { object: 'goods_receipt', editorId: `DEMO${Date.now()}`, keys: '', mode: 'A' } as const
const order = { ...record, object: 'sales_order' } as const
const entry = record.object + record.editorId
afterAll(() => [entry, order.object + order.editorId].forEach(forgetNote))

const tiles = (): number => document.querySelectorAll('.document').length

async function choose(...names: string[]): Promise<void> {
  const input = document.querySelector<HTMLInputElement>('#fileInput')!
  // A real click would open the system's file dialog, which no test can fill. This must be in
  // place before "Gallery" is pressed.
  input.click = () => {
    const given = new DataTransfer()
    for (const name of names) given.items.add(new File(['x'], name))
    input.files = given.files
    input.dispatchEvent(new Event('change'))
  }
  await page.getByRole('button', { name: 'Gallery' }).click()
  await page.getByRole('button', { name: 'Done' }).click()
}

test('documents of a new record wait with it, beside the photos of its fields, until their user takes them back', async () => {
  openStartPage()
  await enter('DEMO')
  await addPhoto(entry, 'photo', 'pallet-20270105-120000000.jpg')
  const { model } = showField({ format: '[camera]', required: '1' }, '', false, record)
  model.settle()
  await page.getByTitle('Add new attachment.').click()
  await choose('customs.jpg')
  await expect.poll(tiles).toBe(1)
  const [, file] = attachCachingIds(entry)
  expect(await (await ContentCache.find([file!], 'customs.jpg'))?.text()).toBe('x')
  // Documents are no value of the field, yet leaving the form must warn of their loss: the done
  // handler types the old value again, which marks the model as changed.
  expect([model.get('Detail1.1.x').value, model.isChanged]).toEqual(['', true])

  await page.getByTitle('customs.jpg').click()
  await page.getByRole('button', { name: 'Option' }).click()
  await page.getByRole('button', { name: 'Delete' }).click()
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click()
  await expect.poll(tiles).toBe(0)
  // Deleting takes both the note and the content, and leaves the note of the field's own photo
  // alone.
  expect([attachCachingIds(entry), await ContentCache.recordsOf([file!])]).toEqual([['photo'], []])
})

test('a new record takes no more documents of a type than a booked one: what waits for it counts', async () => {
  openStartPage()
  await enter('DEMO')
  showField({ format: '[camera]' }, '', false, order)
  const note = page.getByRole('button', { name: /Delivery note/ })
  await page.getByTitle('Add new attachment.').click()
  await note.click()
  await choose('a.jpg', 'b.jpg', 'c.jpg')
  await expect.poll(tiles).toBe(3)
  await page.getByTitle('Add new attachment.').click()
  // The order isn't booked, so these three can only be the waiting ones: 3 - 3 leaves no free
  // place.
  await expect.element(note).toHaveTextContent('3 attached (Min : 0, Max : 3)')
  await page.getByRole('button', { name: 'Close' }).click()
})
