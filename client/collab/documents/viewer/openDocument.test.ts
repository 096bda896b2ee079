import '../../../../kit/theme.css'
import '../../../../kit/parts.css'
import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { onPage } from '../../../../kit/window.ts'
import { phone } from '../../../../standin/phone/phone.ts'
import { arrivals, enter, letFail, startAfresh } from '../../../../standin/server/instructions.ts'
import { openStartPage } from '../../../../tools/openStartPage.ts'
import { makeDocument } from '../../../../wire/documents/documentXml.ts'
import { deleteDirectory, saveFile } from '../../../device/files/files.ts'
import { mainEdition } from '../mainEdition/mainEdition.ts'
import type { Metadata } from '../metadataKeys.ts'
import { readMetadata } from '../readMetadata.ts'
import type { Served } from '../ZynPlugin.ts'
import { type Opening, openDocument } from './openDocument.ts'

const copies = 'orel/cache/downloads/files'
const order = { OBJ_NAME: 'sales_order', REF_SERIES: 'S-ORD', REF_ID: 'SO-10000' }
/**
 * The metadata of a test comes last and so wins over the order: { REF_ID: 'SO-09999' } moves the
 * document to another record.
 */
const serve = (metadata: Metadata = {}): Served => ({
  edition: mainEdition,
  settings: readMetadata(mainEdition, { ...order, ...metadata }),
  isOffline: false,
})
const prices = makeDocument({ id: 'PRICES', name: 'Prices <b>"2027"</b> & more, 1/2.pdf', type: 'pdf', documentType: 'Delivery note' })
const carton = makeDocument({ id: 'CARTON', name: 'IMG_2031.jpg', type: 'jpg' })
/**
 * Without beside and until, openDocument can't take its way past the viewer, so a PDF gets a
 * dialog with an Open button around it.
 */
const open = (metadata: Metadata, opening: Partial<Opening>): Promise<void> =>
  openDocument(serve(metadata), { document: prices, mode: 'VIEW', ...opening })

const viewer = page.getByRole('dialog')
const message = page.getByRole('alertdialog')
const press = (name: string): Promise<void> => viewer.getByRole('button', { name, exact: true }).click()
const opened = (): unknown[][] => phone.calls.filter(({ action }) => ['showPdf', 'playfile'].includes(action)).map(({ args }) => args)
const files = (): (string | undefined)[] => opened().map(([path]) => String(path).split('/').at(-1))

beforeEach(async () => {
  openStartPage()
  localStorage.userName = 'DEMO'
  // Tests count the calls exactly, so those of the test before must be gone.
  phone.calls.length = 0
  // As some phones do.
  phone.answers['PdfViewer.showPdf'] = () => new Promise(() => {})
  phone.answers['GpsTracking.getCurrentLatLong'] = '<P><LATITUDE>56.1</LATITUDE><LONGITUDE>10.2</LONGITUDE><ALTITUDE>7</ALTITUDE></P>'
  // The log repeats the name under which it was asked for, which lets a test see whether the usage
  // belongs to the right opening.
  phone.answers['ManageAttachementsLog.getLog'] = (name: string) => JSON.stringify({ 1: { start: name } })
  await startAfresh()
  await enter('DEMO')
  // findCopy prefers a copy it already has: one left by an earlier test would keep GET_DOCUMENT
  // from being asked, and its failures from being seen. The directory may not exist yet, hence the
  // catch.
  await deleteDirectory(copies).catch(() => {})
})

test('a PDF opens in the viewer of the phone, once for each press; how it was used is told when its user goes on', async () => {
  await open({ USER_ID: 'DEMO', REF_ID: 'SO-09999' }, {})
  await viewer.getByRole('button', { name: 'Open' }).click()
  // In the name of the copy, < > " and / become underscores and the rest is percent-encoded. A
  // slash left in "1/2" would cut the path there.
  await expect.poll(files).toEqual(['PRICES_Prices%20_b__2027___b_%20%26%20more%2C%201_2.pdf'])
  // showPdf never answers here, so the wait ends through the timer of openOnPhone, after 1000 ms.
  await expect.element(page.getByRole('status')).not.toBeInTheDocument()
  for (const _ of [1, 2]) await press('Previous')
  // The fourth argument of showPdf is the time of opening, as text; recordUsage asks for the log
  // by that same text.
  const [[, , , at]] = opened() as [string[]]
  await expect
    .poll(async () => (await arrivals()).viewings)
    .toMatchObject([
      {
        USER_ID: 'DEMO',
        DOC_ID: 'PRICES',
        ACC_LOCATION: '{"lat":"56.1","long":"10.2","alt":"7"}',
        USAGE_DETAIL_DATA: `{"1":{"start":"${at}"}}`,
      },
    ])
  await press('Back')
  await expect.element(viewer).not.toBeInTheDocument()
  // The usage was told on turning away, so closing the viewer must not tell it again.
  expect((await arrivals()).viewings.length).toBe(1)
})

test('a hasty finger opens a PDF once, though its viewer answers at once', async () => {
  phone.answers['PdfViewer.showPdf'] = 'shown'
  await open({ REF_ID: 'SO-09999' }, {})
  const button = viewer.getByRole('button', { name: 'Open' })
  await button.click()
  await expect.poll(opened).toHaveLength(1)
  // Falls within the second that openOnPhone waits even after an answer. Force skips the check
  // that nothing covers the button, as a waiting panel may.
  await button.click({ force: true })
  await expect.element(page.getByRole('status')).not.toBeInTheDocument()
  expect(opened()).toHaveLength(1)
  await press('Back')
})

test('a document opens as its own copy, never as a namesake or that of a colleague', async () => {
  const note = { ...prices, name: 'Note.pdf' }
  // Decoys under the names a careless search would accept. Were one of them taken, the document
  // would open below instead of being refused.
  for (const path of [copies, `${copies}/SINGLE`]) await saveFile(new Blob(['%PDF of another']), path, 'PRICES_Note.pdf')
  await saveFile(new Blob(['%PDF of another']), copies, note.name)
  const until = new AbortController()
  // One document beside itself, with a signal, in VIEW: that is what sends openDocument to
  // openAlone, without a dialog.
  const alone = { document: note, beside: [note], until: until.signal }
  for (const [what, says] of [
    ['error', 'No such document'],
    ['lost answer', 'Fail to download'],
  ] as const) {
    await letFail({ what, message: 'No such document', action: 'GET_DOCUMENT' })
    const refused = open({}, alone)
    await expect.element(message).toHaveTextContent(says)
    await message.getByRole('button').click()
    await refused
  }
  await open({ AUTO_DOWNLOAD: 'R' }, alone)
  // A single entry also shows that neither refused attempt reached the phone or left a copy to be
  // opened.
  expect(opened().map(([path]) => String(path).split('/').slice(-2))).toEqual([['DEMO', 'PRICES_Note.pdf']])
  // Where documents open by themselves, the server remembers them for their user.
  expect((await arrivals()).viewings).toMatchObject([{ DOC_NAME: 'Note.pdf' }])
  // With no viewer around the document, this signal alone says that its user has left, and the
  // usage is sent only now.
  until.abort()
  await expect.poll(async () => (await arrivals()).viewings.filter(({ USAGE_DETAIL_DATA }) => USAGE_DETAIL_DATA).length).toBe(1)
})

test('a list that comes late leaves its user where he has gone; what he deletes is his owner’s to delete', async () => {
  await open({}, { document: carton })
  // The server knows more of it than whoever opens it.
  await expect.element(page.getByRole('dialog', { name: 'Photos' })).toHaveTextContent('Corner crushed')
  await press('Back')
  // Holds the list back for 500 ms, so that the user has turned the page before it comes.
  await letFail({ what: 'late', ms: 500, action: 'DOCUMENT_GET_DATA' })
  const onDone = vi.fn()
  await open({}, { document: carton, mode: 'EDIT', onDone })
  await press('Next')
  await expect.element(viewer).toHaveTextContent('The pallet as it arrived')
  // 700 ms outlast the delay of 500, so the late list has arrived when the text is checked again.
  await new Promise((go) => setTimeout(go, 700))
  await expect.element(viewer).toHaveTextContent('The pallet as it arrived')
  await press('Option')
  await page.getByRole('button', { name: 'Delete' }).click()
  // Deleting concerns the document now shown, not the carton with which the viewer was opened.
  await expect.element(message).toHaveTextContent('IMG_2032.jpg')
  expect(onDone).not.toHaveBeenCalled()
  await message.getByRole('button', { name: 'Delete' }).click()
  await expect.poll(() => onDone.mock.calls).toMatchObject([[{ action: 'DELETE', document: { id: 'PALLET' } }]])
  await expect.element(viewer).not.toBeInTheDocument()
})

const hosted = { IS_HOSTED_MODE: true }
// With allow-scripts alone, the pages of a ZIP run their scripts but count as a foreign origin;
// the frame of a PDF has no sandbox attribute.
test.each([
  ['pdf', hosted, 'VIEW', '/ViewerJS/#../../../rest/stream/PRICES', null],
  ['zip', hosted, 'VIEW', '/vetra/extractedFiles/TOUR/index.html', 'allow-scripts'],
] as const)('in a browser a document "%s" is shown by pages of the server', async (type, metadata, mode, address, sandbox) => {
  await open(metadata, { document: { ...prices, id: type === 'zip' ? 'TOUR' : 'PRICES', type }, mode })
  const frame = viewer.element().querySelector('iframe')!
  expect([frame.src, frame.getAttribute('sandbox')]).toEqual([expect.stringContaining(address), sandbox])
  await press('Back')
})

test.each([
  ['pdf', '%PDF-1.4'],
  ['zip', 'PK\u0003\u0004'],
])('a browser saves a document "%s" of which the server makes no pages', async (type, message) => {
  // The server answers with the file itself instead of pages, so findPages has no address to give
  // and openDocument returns before drawing a viewer.
  await letFail({ what: 'text', action: 'GET_DOCUMENT', message })
  // Keeps the browser from really downloading; the contexts of the mock are the links on which
  // click was called.
  const saving = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockReturnValue()
  await open(hosted, { document: { ...prices, type } })
  expect(saving.mock.contexts).toMatchObject([{ download: prices.name, href: expect.stringContaining('DOC_ID=PRICES') }])
  expect(viewer.query()).toBeNull()
  saving.mockRestore()
})

test.each([
  ['docx', hosted, 'No preview available for docx'],
  ['TXT', {}, 'No preview available for txt'],
  ['docx', { LAYOUT: 'FULLVIEW' }, 'Preview not available for selected attachment.'],
])('nobody can look at a document "%s" %j; who may change it can still delete it', async (type, metadata, says) => {
  const document = { ...prices, type }
  const told = open(metadata, { document })
  await expect.element(message).toHaveTextContent(says)
  await message.getByRole('button').click()
  await told
  // EDIT passes over the refusal that VIEW meets, so the viewer opens even with nothing to show.
  await open(metadata, { document, mode: 'EDIT' })
  await expect.element(viewer.getByRole('button', { name: 'Option' })).toBeVisible()
  await press('Back')
})

test('a film goes to the device beside the phone as long as it is looked at; what gives access stands in no address', async () => {
  const film = makeDocument({ id: 'ROAST', name: 'Roast.mp4', type: 'mp4' })
  const link = (): unknown[] => phone.calls.filter(({ action }) => /connect/.test(action)).map(({ action, args }) => [action, ...args])
  phone.answers['VideoPlayer.connect'] = 'OpenFile'
  phone.answers['VideoPlayer.playfile'] = 'played'
  await open({ ENABLE_BTLE_ADVERTISING: true, USER_ID: 'DEMO', PASSWORD: 'digest' }, { document: film })
  await expect.poll(files).toEqual(['ROAST_Roast.mp4'])
  // Called as the phone would on a renewed connection: the film is announced a second time, hence
  // sent twice below.
  onPage('btle.reconnect')?.()
  await press('Back')
  // User and password travel as arguments of their own. The pattern ends at ENTERPRISE=, so an
  // address with anything after it fails.
  const sent = ['connect', 'ROAST', 'DEMO', 'digest', 'Roast.mp4', expect.stringMatching(/DOC_ID=ROAST&DOC_TYPE=mp4&ENTERPRISE=$/)]
  await expect.poll(link).toEqual([sent, sent, ['disconnect']])
  // Closing the viewer has aborted the signal given to sendOverBtle, so a reconnection adds no
  // fourth call.
  onPage('btle.reconnect')?.()
  expect(link().length).toBe(3)
})
