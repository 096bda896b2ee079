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
const record = { object: 'goods_receipt', editorId: `DEMO${Date.now()}`, keys: '', mode: 'A' } as const
const entry = record.object + record.editorId
afterAll(() => forgetNote(entry))

const tiles = (): number => document.querySelectorAll('.document').length

test('documents of a new record wait with it, beside the photos of its fields, until their user takes them back', async () => {
  openStartPage()
  await enter('DEMO')
  await addPhoto(entry, 'photo', 'pallet-20270105-120000000.jpg')
  const { model } = showField({ format: '[camera]', required: '1' }, '', false, record)
  await page.getByTitle('Add new attachment.').click()
  const input = document.querySelector<HTMLInputElement>('#fileInput')!
  input.click = () => {
    const given = new DataTransfer()
    given.items.add(new File(['x'], 'customs.jpg'))
    input.files = given.files
    input.dispatchEvent(new Event('change'))
  }
  await page.getByRole('button', { name: 'Gallery' }).click()
  await page.getByRole('button', { name: 'Done' }).click()
  await expect.poll(tiles).toBe(1)
  const [, file] = attachCachingIds(entry)
  expect(await (await ContentCache.find([file!], 'customs.jpg'))?.text()).toBe('x')
  expect(model.get('Detail1.1.x').value).toBe('')

  await page.getByTitle('customs.jpg').click()
  await page.getByRole('button', { name: 'Option' }).click()
  await page.getByRole('button', { name: 'Delete' }).click()
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click()
  await expect.poll(tiles).toBe(0)
  expect([attachCachingIds(entry), await ContentCache.recordsOf([file!])]).toEqual([['photo'], []])
})
