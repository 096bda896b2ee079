/*
 * Drives AttachmentsPlugin in a browser against the test server, with the document viewer replaced
 * by a mock. show() puts the plugin's UI on the page; press() clicks a tile and hands back the
 * onDone that the plugin gave the viewer, which the tests call with what the user is supposed to
 * have done. Results are read from the titles of the tiles, the alerts and the events at the
 * page's handler. A fault is set with letFail before the step that is to meet it.
 */
import '../../../../kit/parts.css'
import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { arrivals, enter, letFail, startAfresh } from '../../../../standin/server/instructions.ts'
import { openStartPage } from '../../../../tools/openStartPage.ts'
import { type AttachedDocument, makeDocument, writeDocuments } from '../../../../wire/documents/documentXml.ts'
import { mainEdition } from '../mainEdition/mainEdition.ts'
import type { Metadata } from '../metadataKeys.ts'
import { lastKnown, noteDocument } from '../recordDocuments.ts'
import type { Opening } from '../viewer/openDocument.ts'
import type { DoneEvent } from '../ZynPlugin.ts'
import { AttachmentsPlugin } from './AttachmentsPlugin.ts'

/**
 * vi.mock is moved above the imports, so the mock that its factory uses has to be hoisted as well;
 * a plain const would not be set yet.
 */
const openDocument = vi.hoisted(() => vi.fn<(plugin: unknown, opening: Opening) => Promise<void>>())
vi.mock('../viewer/openDocument.ts', () => ({ openDocument }))

const tiles = page.getByRole('button')
/**
 * Asks the page afresh at each call. Other buttons count too, such as the one for new documents,
 * and one without a title gives null.
 */
const names = (): (string | null)[] => tiles.elements().map((tile) => tile.getAttribute('title'))
const hear = vi.fn()

function show(metadata: Metadata, form: 'getAddUI' | 'getEditUI' | 'getViewUI' = 'getEditUI'): AttachmentsPlugin {
  const plugin = new AttachmentsPlugin(mainEdition)
  plugin.init({ OBJ_NAME: 'sales_order', REF_SERIES: 'S-ORD', REF_ID: 'SO-10000', LAYOUT: 'THUMBNAIL', ...metadata })
  plugin.addHandler(hear, 'FILE_ATTACH_HANDLER')
  document.body.append(plugin[form]())
  return plugin
}

/** Presses a document; what its user does with it then is told by the function that comes back. */
async function press(name: string): Promise<(event: DoneEvent) => void> {
  await page.getByTitle(name).click()
  const { onDone } = openDocument.mock.lastCall![1]
  return onDone!
}
/**
 * Finds just what the viewer has been opened with, so the document must have been pressed before.
 * Where press and known stand in one statement it has been: the called function is worked out
 * before its arguments.
 */
const known = (name: string): AttachedDocument =>
  openDocument.mock.calls.map(([, { document }]) => document).find((one) => one.name === name)!

const [corner, pallet, note, add] = ['IMG_2031.jpg', 'IMG_2032.jpg', 'Delivery note SO-10000.pdf', 'Add new attachment.']

beforeEach(async () => {
  openStartPage()
  hear.mockClear()
  await startAfresh()
  await enter('DEMO')
})

// MAX_ALLOWED 3 with three documents leaves no button for new ones, even where the filter shows
// one tile of the three. VIEW_ONLY counts by being there, so false makes the documents read-only
// too.
test.each([
  ['all of them can be changed', {}, 'getEditUI', [corner, pallet, note, add]],
  ['no more than allowed', { MAX_ALLOWED: '3' }, 'getEditUI', [corner, pallet, note]],
  ['those of one type, while all are counted', { DOC_TYPE_ATTACH_FILTER: 'Delivery note', MAX_ALLOWED: 3 }, 'getEditUI', [note]],
  ['the first picture', { ENABLE_SINGLE_IMAGE: 'true' }, 'getViewUI', [corner]],
  ['only to look at, whatever VIEW_ONLY says', { VIEW_ONLY: false }, 'getEditUI', [corner, pallet, note]],
  ['new ones', {}, 'getAddUI', [add]],
] as const)('documents of an order: %s', async (_, metadata, form, shown) => {
  show(metadata, form)
  await expect.poll(names).toEqual(shown)
})

test('a picture that can’t be loaded leaves a tile by which scripts still know it', async () => {
  show({}, 'getViewUI')
  const picture = await vi.waitUntil(() => document.querySelector<HTMLImageElement>('img.attachedFile'))
  const read = (element: Element): (string | null)[] => ['id', 'fileInfo', 'cType'].map((name) => element.getAttribute(name))
  const before = read(picture)
  picture.dispatchEvent(new Event('error'))
  expect(read(page.getByTitle(corner).element())).toEqual(before)
})

test('a picture is replaced, one is deleted, one stays: the page hears of what has happened, and the server has it', async () => {
  show({ MAX_ALLOWED: 3 })
  const done = await press(corner)
  const document = makeDocument({ id: 'NEW', name: 'gate.jpg', type: 'jpg', documentType: 'Photos' })
  done({ action: 'REPLACE', document, previous: known(corner) })
  // The new picture takes the first place and the count stays at 3 of 3, so there is still no
  // button for new ones.
  await expect.poll(names).toEqual(['gate.jpg', pallet, note])

  await letFail({ what: 'error', action: 'REMOVE_ATTACHMENT', message: 'Locked' })
  ;(await press(note))({ action: 'DELETE', document: known(note) })
  const message = page.getByRole('alertdialog')
  await expect.element(message).toHaveTextContent('Locked')
  await message.getByRole('button').click()
  ;(await press(pallet))({ action: 'DELETE', document: known(pallet) })
  await expect.poll(names).toEqual(['gate.jpg', note, add])
  // The refused deletion of the note is not among them: the page hears only of what has succeeded.
  // A replacement is one event, with the new id.
  expect(hear.mock.calls).toEqual([[{ DOC_ID: 'NEW', ACTION: 'REPLACE' }], [{ DOC_ID: 'PALLET', ACTION: 'REMOVE' }]])
  expect((await arrivals()).uploads).toEqual([])
  await press(note)
  expect(openDocument.mock.lastCall![1].beside?.map(({ name }) => name)).toEqual(['gate.jpg', note])
})

test('what was added here has its tile, also where its kind or its type has none in the list', async () => {
  show({ DOC_TYPE_ATTACH_FILTER: 'Delivery note' })
  const done = await press(note)
  const photo = makeDocument({ id: 'NEW', name: 'gate.jpg', type: 'jpg', documentType: 'Photos' })
  done({ action: 'ADD', document: photo })
  // Takes the note's place in front of the photo. The photo isn't of the filter's type, yet what
  // the user has just added must not be filtered away.
  done({ action: 'REPLACE', document: makeDocument({ id: 'PLAN', name: 'yard.dwg', type: 'dwg' }), previous: known(note) })
  await expect.poll(names).toEqual(['yard.dwg', 'gate.jpg', add])
})

test('a record that has its documents in two places, as in its form and in the popup, has the same in both', async () => {
  const form = show({})
  await expect.poll(names).toEqual([corner, pallet, note, add])
  // The copy acts as another plugin of the same record, so the form has to learn of the change
  // from the news that noteDocument tells.
  noteDocument({ ...form }, { added: makeDocument({ id: 'NEW', name: 'gate.jpg', type: 'jpg' }) })
  noteDocument({ ...form }, { removed: form.documents[0] })
  await expect.poll(names).toEqual([pallet, note, 'gate.jpg', add])
})

test('whoever jumps to the end of two hundred documents finds them drawn', async () => {
  const many = Array.from({ length: 200 }, (_, index) => makeDocument({ id: `D${index}`, name: `${index}.pdf`, type: 'pdf' }))
  await letFail({ what: 'text', action: 'DOCUMENT_GET_DATA', message: writeDocuments(many) })
  show({})
  // Without exact, the title would also match 10.pdf or 120.pdf.
  await expect.element(page.getByTitle('0.pdf', { exact: true })).toBeVisible()
  // Fewer buttons than documents: the rest is drawn when it is scrolled to.
  expect(tiles.elements().length).toBeLessThan(150)
  document.querySelector('.documents')!.scrollIntoView({ block: 'end' })
  await expect.element(page.getByTitle('199.pdf')).toBeVisible()
})

// Two of the failures come from the server. With #NEW, removeAttached turns back before it asks
// the server, because the old document must stay until its replacement has been sent; the fault of
// that case changes nothing.
test.each([
  ['Fail to delete attachment.', 'NEW', { what: 'text', message: '<Root><Detail>Deleted Failure</Detail></Root>' }],
  ['Fail to remove attachment : Locked', 'NEW', { what: 'error', message: 'Locked' }],
  ['The new document waits on this phone.', '#NEW', { what: 'late', ms: 0 }],
] as const)('where the old picture can not be removed, its user sees both and reads why: %s', async (words, id, fault) => {
  show({})
  const done = await press(corner)
  await letFail({ ...fault, action: 'REMOVE_ATTACHMENT' })
  done({ action: 'REPLACE', document: makeDocument({ id, name: 'gate.jpg', type: 'jpg' }), previous: known(corner) })
  await expect.element(page.getByRole('alertdialog')).toHaveTextContent(words)
  // The new picture stands right behind the old one. The alert is still open and has a button,
  // hence the cut after five.
  expect(names().slice(0, 5)).toEqual([corner, 'gate.jpg', pallet, note, add])
  await page.getByRole('alertdialog').getByRole('button').click()
})

test('a document of the library that the order has already stays the one that it is, also in its own place', async () => {
  show({})
  const done = await press(corner)
  done({ action: 'ADD', document: known(corner) })
  // Both are the same document, so nothing may be deleted: removing the old one would take the new
  // one too.
  done({ action: 'REPLACE', document: known(corner), previous: known(corner) })
  const later = await press(pallet)
  // The pallet goes, and its place isn't filled a second time by a picture that is there already:
  // 3 - 1 = 2 documents.
  later({ action: 'REPLACE', document: known(corner), previous: known(pallet) })
  await expect.poll(names).toEqual([corner, note, add])
})

test('what was deleted although nobody heard of it goes, and nobody has to delete it again', async () => {
  show({})
  const done = await press(note)
  // The server deletes, but its answer is lost. The outcome is then unknown, and isGone reads the
  // list again; as the note is missing there, the deletion counts as done.
  await letFail({ what: 'lost answer', action: 'REMOVE_ATTACHMENT' })
  done({ action: 'DELETE', document: known(note) })
  await expect.poll(names).toEqual([corner, pallet, add])
  expect(page.getByRole('alertdialog').elements()).toEqual([])
})

test('nobody says that an order has no documents when nobody knows: without an answer it is told in their place until the network is back or he tries again, a refusal with an alert', async () => {
  // A status 500 is a failure, not a refusal, and there is no kept list for this order:
  // findDocuments gives an Unknown with isRefused false, which is shown in place of the documents.
  await letFail({ what: 'status 500', action: 'DOCUMENT_GET_DATA' })
  show({ REF_ID: 'SO-09999' }, 'getViewUI')
  await expect.element(page.getByText(/connection/i)).toBeVisible()
  expect(page.getByRole('alertdialog').elements()).toEqual([])
  dispatchEvent(new Event('online'))
  await expect.poll(names).toContain('Round the cold store.zip')
  // Beside the button for new ones, too: alone it stands for an order without documents.
  await letFail({ what: 'status 500', action: 'DOCUMENT_GET_DATA' })
  show({ REF_ID: 'SO-09996' })
  await page.getByRole('button', { name: 'Try again' }).click()
  await expect.poll(names).toContain('Stock.ods')
  await letFail({ what: 'error', message: 'Not yours', action: 'DOCUMENT_GET_DATA' })
  show({ REF_ID: 'SO-09997' }, 'getViewUI')
  await expect.element(page.getByRole('alertdialog')).toHaveTextContent('Not yours')
  await page.getByRole('alertdialog').getByRole('button').click()
})

test('as a list: the newest first, then by author, and a deletion by the words that its page knows', async () => {
  const plugin = show({ LAYOUT: 'FULLVIEW' })
  const owner = vi.fn()
  plugin.setDoneHandler(owner)
  const rows = (): (string | null)[] => [...document.querySelectorAll('.fullUIFeed')].map((row) => row.getAttribute('title'))
  await expect.poll(rows).toEqual([pallet, corner, note])
  await page.getByRole('button', { name: 'Descending' }).click()
  expect(rows()).toEqual([note, corner, pallet])
  await page.getByRole('button', { name: 'Date' }).click()
  await page.getByRole('button', { name: 'File Type' }).click()
  expect(rows()).toEqual([corner, pallet, note])
  ;(await press(note))({ action: 'DELETE', document: known(note) })
  await expect.poll(rows).toEqual([corner, pallet])
  await expect.element(page.getByRole('alertdialog')).toHaveTextContent('Attachment deleted successfully.')
  await page.getByRole('alertdialog').getByRole('button').click()
  // The list layout tells the page DELETE without an id, where the tiles tell REMOVE with one; the
  // id and the name go to the done handler.
  expect([owner.mock.lastCall, hear.mock.lastCall]).toEqual([
    [{ documentId: 'PRICES', action: 'DELETE', fileName: note }],
    [{ DOC_ID: null, ACTION: 'DELETE' }],
  ])
})

test('a page gets the pictures of an order, or why there are none', async () => {
  const plugin = new AttachmentsPlugin(mainEdition)
  plugin.init({ OBJ_NAME: 'sales_order', REF_SERIES: 'S-ORD', REF_ID: 'SO-10000' })
  const [images, failed] = [vi.fn(), vi.fn()]
  await plugin.requestImagesInfoArray(images, failed)
  expect(images.mock.lastCall![0][0]).toEqual({ DOC_ID: 'CARTON', FILE_TYPE: 'jpg', FILE_NAME: corner, DOC_TYPE: 'Photos' })
  await letFail({ what: 'error', message: 'Not yours', action: 'DOCUMENT_GET_DATA' })
  await plugin.requestImageArray(images, failed)
  expect([images.mock.calls.length, failed.mock.lastCall]).toEqual([1, ['Not yours']])
  // A list of orders may have one plugin for all.
  await letFail({ what: 'late', action: 'DOCUMENT_GET_DATA', ms: 300 })
  // Not awaited, so that the plugin moves on to SO-10001 while the answer for SO-10000 is under
  // way.
  const first = plugin.requestImageArray(images, failed)
  plugin.init({ REF_ID: 'SO-10001' })
  await plugin.requestImagesInfoArray(images, failed)
  // Ends last, so lastCall below holds the pictures of SO-10000.
  await first
  images.mock.lastCall![0][0].click()
  expect(openDocument.mock.lastCall![0]).toMatchObject({ settings: { refId: 'SO-10000' } })
  // Empty and not undefined: the server has told that SO-10001 has none, and the late list wasn't
  // kept under its key.
  expect(await lastKnown(plugin)).toEqual([])
})
