/*
 * Tests photo fields in a browser, from the press of a button to the field's value, the phone's
 * cache and the documents at the test server. The helpers draw a field and act as its user; the
 * tests then call by themselves what happens when a record is booked or sent. Session, cache and
 * page are shared, so records get an editorId from the clock, and changes to the session are
 * undone at the end of a test.
 */
import '../../../../kit/theme.css'
import '../../../../kit/parts.css'
import { afterAll, expect, onTestFinished, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { arrivals, enter, letFail, startAfresh } from '../../../../standin/server/instructions.ts'
import { openStartPage } from '../../../../tools/openStartPage.ts'
import { tell } from '../../../core/news.ts'
import { session } from '../../../core/session.ts'
import { ContentCache } from '../../../device/caches/ContentCache.ts'
import type { Descriptor } from '../../../fields/Descriptor.ts'
import { drawField } from '../../../fields/drawField.ts'
import { offerFields } from '../../../fields/enterField.ts'
import type { OpenRecord } from '../../../fields/FieldContext.ts'
import { addKinds } from '../../../fields/kinds.ts'
import { FormDataModel } from '../../../objects/record/FormDataModel.ts'
import { attachCachingIds, dropLostPhotos, removeTakenOut } from '../../../offline/files/entryFiles.ts'
import { noteAttachments } from '../../../offline/sending/keepAttachments.ts'
import { syncAttachment } from '../../../offline/sending/syncAttachment.ts'
import { findDocuments } from '../recordDocuments.ts'
import { AttachmentsPlugin } from '../strip/AttachmentsPlugin.ts'
import { mainEdition } from './mainEdition.ts'
import { captureImg, uploadImg, viewCapturedImg } from './pagePhotos.ts'
import { photoCell } from './photoCell.ts'

/**
 * The format alone makes photoCell fit. The name begins the file name of each new photo, as in
 * "pallet-20270103-100000000.jpg".
 */
const field: Descriptor = {
  id: 'Detail1.1.pallet',
  name: 'pallet',
  label: 'Pallet',
  type: '',
  format: '[photo]',
  length: 0,
  precision: 0,
  required: false,
  fixed: false,
  hidden: false,
  editStyle: '',
  source: '',
  multiValue: '',
  textCase: '',
  initial: '',
}

addKinds([photoCell])

/**
 * `add` is whatever leads to the choice of a source: the button of the strip, or a function of
 * pagePhotos.
 */
async function take(content: string, add = () => page.getByTitle('Add new attachment.').click()): Promise<void> {
  await add()
  const source = page.getByRole('button', { name: /Camera|Select File/ }).first()
  await expect.element(source).toBeVisible()
  // Looked up only once the source is in sight, as the input needn't be there earlier.
  const input = document.querySelector<HTMLInputElement>('#fileInput')!
  // In place of the browser's own choice of files.
  input.click = () => {
    // The files of an input can only be set as a FileList, and a DataTransfer is the way to get
    // one.
    const given = new DataTransfer()
    given.items.add(new File([content], 'image.jpg'))
    input.files = given.files
    // Files that a script sets cause no event, so it has to be sent by hand.
    input.dispatchEvent(new Event('change'))
  }
  // Comes after the replacement of `click`, or the browser would open its own dialog, which no
  // test can answer.
  await source.click()
  await page.getByRole('button', { name: 'Done' }).click()
}

/**
 * Shared by all fields here; its end disposes of their plugins.
 */
const until = new AbortController()

/** Shows the field, and gives back what its record has in it. */
function show(record: OpenRecord, value: string): FormDataModel {
  openStartPage()
  const model = new FormDataModel()
  // The value comes before the drawing, so that the field shows its photos from the start.
  model.take([[field.id, { value }]])
  document.body.append(drawField(field, { model, record, isViewed: false, changed: vi.fn(), until: until.signal }))
  return model
}
afterAll(() => until.abort())

const tiles = (): number => document.querySelectorAll('.document').length

async function remove(name: string): Promise<void> {
  await page.getByTitle(name).click()
  await page.getByRole('button', { name: 'Option' }).click()
  await page.getByRole('button', { name: 'Delete' }).click()
  // Looked for within the question, since the button that led to it is called "Delete", too.
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click()
}

test('photos of a booked record keep their names, had or not; one that is taken out goes from the server once the record is booked without it', async () => {
  await startAfresh()
  const record = { object: 'sales_order', editorId: `DEMO${Date.now()}`, keys: 'SO-10000:', mode: 'E' } as const
  const [corner, lost, pallet] = ['IMG_2031.jpg', 'lost.jpg', 'IMG_2032.jpg']
  // The names are joined by commas, which is how the field keeps them. "lost.jpg" is at no server
  // and still gets a tile, hence three.
  const model = show(record, [corner, lost, pallet].join())
  await enter('DEMO')
  const names = (): string[] => model.get(field.id).value.split(',')
  await expect.poll(tiles).toBe(3)
  // A second strip for the same record, without a field: it shows which documents the record has
  // for everybody else.
  const order = new AttachmentsPlugin(mainEdition)
  order.init({ OBJ_NAME: record.object, REF_SERIES: 'S-ORD', REF_ID: 'SO-10000', LAYOUT: 'THUMBNAIL' })
  order.getEditUI()
  await order.find()
  await take('new')
  // The first three names must survive the addition, even "lost.jpg", whose document can't be
  // found: the value is written anew from all tiles.
  await expect.poll(names).toEqual([corner, lost, pallet, expect.stringMatching(/^pallet-.*jpg$/)])
  for (const name of [corner, pallet]) await remove(name)
  await expect.poll(names).toEqual([lost, expect.anything()])
  // Who gives up his row has it again.
  model.type(field.id, [pallet, ...names()].join())

  // Whoever deleted the new one there would take it from its field, too.
  expect(order.documents.map(({ name }) => name)).toEqual([corner, pallet, 'Delivery note SO-10000.pdf'])
  order.dispose()
  // Searches anew each time, while `order.documents` is only what that strip has found. The result
  // may be a list or a single object with a message; `flat` makes a list of both.
  const documents = async (): Promise<unknown> => [await findDocuments(order)].flat().map((one) => 'name' in one && one.name)
  const note = 'Delivery note SO-10000.pdf'
  // Two photos were taken out, but so far that is only noted for the entry.
  expect(await documents()).toEqual([corner, pallet, note])
  const entry = record.object + record.editorId
  // Not awaited yet, because the removal holds back until the new photo has been sent. The value
  // names "IMG_2032.jpg" again, so only "IMG_2031.jpg" is to go.
  const removed = removeTakenOut(entry, model.getEditorXMLFromMap(record.object, 1))
  // The new photo may have come in its place.
  expect(await documents()).toEqual([corner, pallet, note])
  // The steps of sending, in their order: the waiting photo gets the key of its record, is sent,
  // and the news of it is told. Only then can the removal be awaited.
  await ContentCache.refer(attachCachingIds(entry), 'SO-10000')
  await syncAttachment(attachCachingIds(entry), { hideBusy: true })
  tell('sending changed', {})
  await removed
  // "IMG_2031.jpg" is gone, "IMG_2032.jpg" stayed because its name came back, and the new photo
  // has arrived last.
  expect(await documents()).toEqual([pallet, note, names().at(-1)])
})

test('a photo that was booked with its record, and still waits here when its user takes it out, isn’t sent any more', async () => {
  openStartPage()
  session.user.userID = 'DEMO'
  onTestFinished(() => {
    session.user.userID = ''
  })
  await enter('DEMO')
  const name = 'pallet-20270103-100000000.jpg'
  const taken = { obj_name: 'sales_order', ref_ser: 'S-ORD', file_type: 'jpg', file_name: name, content: new Blob(['blurred']) }
  const file = await ContentCache.addFileRecord(taken)
  // Noted for another entry, "E9", so for the one opened below this is no new photo: taking it out
  // notes a removal instead of leaving it to the entry.
  await noteAttachments('sales_order', 'E9', 'SO-10000', [file])
  const record = { object: 'sales_order', editorId: `DEMO${Date.now()}`, keys: 'SO-10000:', mode: 'E' } as const
  const model = show(record, name)
  await remove(name)
  await expect.poll(() => model.get(field.id).value).toBe('')
  await removeTakenOut(record.object + record.editorId, model.getEditorXMLFromMap(record.object, 1))
  // Without its record in the cache there is nothing left to send.
  expect(await ContentCache.recordsOf([file])).toEqual([])
})

test('a photo that is taken out while nobody knows the documents of its record goes from the server, too, once the record is booked', async () => {
  await startAfresh()
  await enter('DEMO')
  // The list that the phone keeps would otherwise still tell which document has this name.
  localStorage.removeItem('attachments_list_<S-ORD><SO-10000>')
  const record = { object: 'sales_order', editorId: `DEMO${Date.now()}`, keys: 'SO-10000:', mode: 'E' } as const
  // With this search failing as well, the tile is made from the name alone, and its id is that
  // name. The removal therefore has to search again for the real document.
  await letFail({ what: 'status 500', action: 'DOCUMENT_GET_DATA' })
  const model = show(record, 'IMG_2031.jpg')
  await remove('IMG_2031.jpg')
  await expect.poll(() => model.get(field.id).value).toBe('')
  await removeTakenOut(record.object + record.editorId, model.getEditorXMLFromMap(record.object, 1))
  const order = new AttachmentsPlugin(mainEdition)
  order.init({ OBJ_NAME: record.object, REF_SERIES: 'S-ORD', REF_ID: 'SO-10000' })
  expect([await findDocuments(order)].flat().map((one) => 'name' in one && one.name)).toEqual([
    'IMG_2032.jpg',
    'Delivery note SO-10000.pdf',
  ])
})

test('a photo that a browser sends at once has a name by its field and moment, too', async () => {
  await enter('DEMO')
  // Photos then aren't held back for the record, and takesPhotos asks for a key, which is why this
  // record has one.
  session.hostedMode = true
  onTestFinished(() => {
    session.hostedMode = false
  })
  const model = show({ object: 'sales_order', editorId: `DEMO${Date.now()}`, keys: 'SO-10000:', mode: 'E' }, '')
  await take('pallet')
  await expect.poll(() => model.get(field.id).value).toMatch(/^pallet-[\d-]+\.jpg$/)
  // The file was chosen as "image.jpg"; server and field must agree on the new name, or the field
  // couldn't find its photo again.
  expect((await arrivals()).uploads.at(-1)?.name).toBe(model.get(field.id).value)
})

test('photos go with the record, but not those that were taken out again, unless their row is given up; one without room stays chosen', async () => {
  const record = { object: 'order', editorId: `DEMO${Date.now()}`, keys: '', mode: 'A' } as const
  const entry = record.object + record.editorId
  const model = show(record, '')
  await enter('DEMO')
  // Splitting an empty text gives one empty name, which mustn't count.
  const names = (): string[] => model.get(field.id).value.split(',').filter(Boolean)
  const noted = (): number => attachCachingIds(entry).length

  // Both files are called "image.jpg", so their contents tell them apart. Each name is awaited
  // before the next photo is taken.
  for (const [index, content] of ['blurred', 'sharp'].entries()) {
    await take(content)
    await expect.poll(names).toHaveLength(index + 1)
  }
  const [blurred, sharp] = names()
  // Typing changes the value alone; the photo itself stays noted, so it can come back below.
  model.type(field.id, sharp!)
  await expect.poll(tiles).toBe(1)
  // Who gives up his row has both again.
  model.type(field.id, `${blurred},${sharp}`)
  await expect.poll(tiles).toBe(2)
  model.type(field.id, sharp!)
  // Compares with the record as it is now: "sharp" is in its field and stays, "blurred" is in none
  // and is dropped.
  await dropLostPhotos(entry, model.getEditorXMLFromMap('order', 1))
  expect(await (await ContentCache.find(attachCachingIds(entry), sharp!))?.text()).toBe('sharp')
  expect(noted()).toBe(1)

  // Acts like a full phone: `add` must return a real request, so a harmless `count` supplies one,
  // and the abort makes the transaction fail. It needs `function`, as `this` is the store.
  const full = vi.spyOn(IDBObjectStore.prototype, 'add').mockImplementation(function (this: IDBObjectStore) {
    const request: IDBRequest = this.count()
    this.transaction.abort()
    return request
  })
  await take('too much')
  const message = page.getByRole('alertdialog')
  await expect.element(message).toHaveTextContent(/1 file\(s\) failed to upload.*There is no room on this phone/)
  await message.getByRole('button').click()
  // The prototype serves every store of the page, so it is put back before anything else is
  // written.
  full.mockRestore()
  await expect.element(page.getByText('image.jpg')).toBeVisible()
  // Only "sharp" is in the value and noted; the failed photo has left no trace in either.
  expect([names().length, noted()]).toEqual([1, 1])
})

test('buttons of a page take photos for any field: they go with the record, too, and can be looked at', async () => {
  const record = { object: 'order', editorId: `DEMO${Date.now()}`, keys: '', mode: 'A' } as const
  openStartPage()
  await enter('DEMO')
  const model = new FormDataModel()
  // Without the format it is no photo field, so only the functions for page buttons can give it
  // photos.
  const shelf: Descriptor = { ...field, id: 'Detail1.1.shelf', name: 'shelf', format: '' }
  offerFields({
    element: document.body,
    fields: [shelf],
    context: { model, record, isViewed: false, changed: vi.fn(), until: until.signal },
  })
  const name = (): string => model.get(shelf.id).value
  // The field is still empty, so uploadImg goes on to take a photo.
  await take('shelf', () => uploadImg(shelf.id))
  await expect.poll(name).toMatch(/^shelf-[\d-]+\.jpg$/)
  expect(await (await ContentCache.find(attachCachingIds(record.object + record.editorId), name()))?.text()).toBe('shelf')

  const message = page.getByRole('alertdialog')
  // Not awaited here: it ends only when its message is closed, which happens two lines on.
  const told = uploadImg(shelf.id)
  await expect.element(message).toHaveTextContent('The photo goes with the record.')
  await message.getByRole('button').click()
  await told
  await viewCapturedImg(shelf.id)
  await expect.element(page.getByRole('dialog')).toHaveTextContent(name())
  // No field has this id, so the call must end quietly, without a message or an error.
  await captureImg('Detail1.1.unknown')
})
