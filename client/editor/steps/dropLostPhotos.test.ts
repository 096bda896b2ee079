/*
 * Uploads photos into a single photo field and compares the name that the model holds with the ids
 * noted for the record and the cached content. Replaced photos must stay until dropLostPhotos has
 * compared the record's XML with what was taken. After that the store is made to fail, which must
 * leave name and content as they were.
 */
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { attachCachingIds } from '../../device/caches/attachCachingIds.ts'
import { ContentCache } from '../../device/caches/ContentCache.ts'
import type { Descriptor } from '../../fields/Descriptor.ts'
import { drawField } from '../../fields/drawField.ts'
import { FormDataModel } from '../../objects/record/FormDataModel.ts'
import { dropLostPhotos } from './dropLostPhotos.ts'

const field: Descriptor = {
  ...{ id: 'Detail1.1.pallet', name: 'pallet', label: 'Pallet', type: '', format: '[photo]', length: 0, precision: 0 },
  ...{ required: false, fixed: false, hidden: false, editStyle: '', source: '', multiValue: '', textCase: '', initial: '' },
}

test('a photo goes with the record in the place of the one before, or stays away with a word', async () => {
  openStartPage()
  const model = new FormDataModel()
  const record = { object: 'order', editorId: `DEMO${Date.now()}`, keys: '', mode: 'A' } as const
  const context = { model, record, isViewed: false, changed: vi.fn(), until: new AbortController().signal }
  document.body.append(drawField(field, context))
  const take = (content: string): Promise<void> => userEvent.upload(page.getByLabelText('Pallet'), new File([content], 'image.jpg'))
  const kept = async (): Promise<unknown> => {
    const ids = attachCachingIds(record.object, record.editorId)
    return [ids.length, await (await ContentCache.find(ids, model.get(field.id).value))?.text()]
  }

  const names = ['']
  for (const content of ['blurred', 'sharp']) {
    await take(content)
    // The new name is polled for, as the photo may be stored only after the upload has resolved.
    await expect.poll(() => model.get(field.id).value).not.toBe(names.at(-1))
    names.push(model.get(field.id).value)
    expect(await kept()).toEqual([names.length - 1, content])
  }
  // Who gives up his row has the one before again.
  model.type(field.id, names[1]!)
  expect(await kept()).toEqual([2, 'blurred'])
  model.type(field.id, names[2]!)
  // The XML names only the second photo, so the noted ids go from two to one.
  await dropLostPhotos({ ...record, details: model.getEditorXMLFromMap('order', 1) })
  expect(await kept()).toEqual([1, 'sharp'])
  // The caller needs a request back, so a count stands in for the add. It must be made before the
  // abort, since an aborted transaction takes no more requests.
  const full = vi.spyOn(IDBObjectStore.prototype, 'add').mockImplementation(function (this: IDBObjectStore) {
    const request: IDBRequest = this.count()
    this.transaction.abort()
    return request
  })
  await take('too much')
  await expect.element(page.getByRole('alertdialog')).toHaveTextContent('the photo is not saved')
  full.mockRestore()
  expect(await kept()).toEqual([1, 'sharp'])
})
