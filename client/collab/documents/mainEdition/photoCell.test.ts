import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { enter } from '../../../../standin/server/instructions.ts'
import { openStartPage } from '../../../../tools/openStartPage.ts'
import { ContentCache } from '../../../device/caches/ContentCache.ts'
import type { Descriptor } from '../../../fields/Descriptor.ts'
import { drawField } from '../../../fields/drawField.ts'
import { addKinds } from '../../../fields/kinds.ts'
import { FormDataModel } from '../../../objects/record/FormDataModel.ts'
import { attachCachingIds, dropLostPhotos } from '../../../offline/files/entryFiles.ts'
import { photoCell } from './photoCell.ts'

const field: Descriptor = {
  ...{ id: 'Detail1.1.pallet', name: 'pallet', label: 'Pallet', type: '', format: '[photo]', length: 0, precision: 0 },
  ...{ required: false, fixed: false, hidden: false, editStyle: '', source: '', multiValue: '', textCase: '', initial: '' },
}

addKinds([photoCell])

async function take(content: string): Promise<void> {
  await page.getByTitle('Add new attachment.').click()
  const input = document.querySelector<HTMLInputElement>('#fileInput')!
  // In place of the browser's own choice of files.
  input.click = () => {
    const given = new DataTransfer()
    given.items.add(new File([content], 'image.jpg'))
    input.files = given.files
    input.dispatchEvent(new Event('change'))
  }
  await page.getByRole('button', { name: 'Camera' }).click()
  await page.getByRole('button', { name: 'Done' }).click()
}

test('photos go with the record, but not those that were taken out again, unless their row is given up; one without room stays chosen', async () => {
  openStartPage()
  await enter('DEMO')
  const until = new AbortController()
  const model = new FormDataModel()
  const record = { object: 'order', editorId: `DEMO${Date.now()}`, keys: '', mode: 'A' } as const
  const entry = record.object + record.editorId
  const context = { model, record, isViewed: false, changed: vi.fn(), until: until.signal }
  document.body.append(drawField(field, context))
  const names = (): string[] => model.get(field.id).value.split(',').filter(Boolean)
  const tiles = (): number => document.querySelectorAll('.document').length
  const noted = (): number => attachCachingIds(entry).length

  for (const [index, content] of ['blurred', 'sharp'].entries()) {
    await take(content)
    await expect.poll(names).toHaveLength(index + 1)
  }
  const [blurred, sharp] = names()
  model.type(field.id, sharp!)
  await expect.poll(tiles).toBe(1)
  // Who gives up his row has both again.
  model.type(field.id, `${blurred},${sharp}`)
  await expect.poll(tiles).toBe(2)
  model.type(field.id, sharp!)
  await dropLostPhotos(entry, model.getEditorXMLFromMap('order', 1))
  expect(await (await ContentCache.find(attachCachingIds(entry), sharp!))?.text()).toBe('sharp')
  expect(noted()).toBe(1)

  const full = vi.spyOn(IDBObjectStore.prototype, 'add').mockImplementation(function (this: IDBObjectStore) {
    const request: IDBRequest = this.count()
    this.transaction.abort()
    return request
  })
  await take('too much')
  const message = page.getByRole('alertdialog')
  await expect.element(message).toHaveTextContent('1 file(s) failed to upload')
  await message.getByRole('button').click()
  full.mockRestore()
  await expect.element(page.getByText('image.jpg')).toBeVisible()
  expect([names().length, noted()]).toEqual([1, 1])
  until.abort()
})
