/*
 * Follows documents from the moment they have to wait on the phone until they are with their
 * record, deleted or given up. Uploads go through a ContentPlugin to a test server that can lose
 * answers or fail on demand, and autoSync sends what is on the list of waiting attachments. The
 * tests then compare three places: that list, the documents found for the order, and the uploads
 * that arrived. The last ones put files straight into ContentCache, to get the states a phone is
 * left in when it goes off halfway.
 */
import '../../../../kit/theme.css'
import '../../../../kit/parts.css'
import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { phone } from '../../../../standin/phone/phone.ts'
import { arrivals, enter, type Fault, letFail, startAfresh } from '../../../../standin/server/instructions.ts'
import { openStartPage } from '../../../../tools/openStartPage.ts'
import { session } from '../../../core/session.ts'
import { ContentCache } from '../../../device/caches/ContentCache.ts'
import { waitingAttachments } from '../../../offline/queue/attachments.ts'
import { autoSync } from '../../../offline/sending/autoSync.ts'
import { noteAttachments } from '../../../offline/sending/keepAttachments.ts'
import { makeChosenFile } from '../adding/ChosenFile.ts'
import { uploadDocuments } from '../adding/uploadDocuments.ts'
import { ContentPlugin } from '../ContentPlugin.ts'
import { findDocuments } from '../recordDocuments.ts'
import { removeAttached } from '../removeAttached.ts'
import { AttachmentsPlugin } from '../strip/AttachmentsPlugin.ts'
import type { DoneEvent } from '../ZynPlugin.ts'
import { settleForgotten } from './keepDocument.ts'
import { mainEdition } from './mainEdition.ts'

// The tests skip the first three documents of SO-10000, which the server has from the start, and
// count uploads from zero. What one test leaves on the server must therefore not reach the next.
beforeEach(async () => {
  openStartPage()
  session.sessionCheckBypassed = true
  session.user.userID = 'DEMO'
  phone.answers['AppNetworkBandwidth.checkBandwidth'] = 'Good'
  await startAfresh()
  await enter('DEMO')
})

/**
 * The angle brackets are there on purpose: a description has to come back unchanged after its way
 * through the phone's store, the request and the XML of the list.
 */
const described = ['a.jpg At the gate <b>', 'b.jpg At the gate <b>']

// The last column says how often a.jpg reaches the server. When the answer is lost, the server
// already has the file but the phone can't know, so it is sent once more: 2. When the plugin is
// offline, nothing goes out before the sync: 1. b.jpg arrives once in both cases, and even the
// file that came twice must stand among the documents once.
test.each<[string, Fault[], boolean, number]>([
  ['the answer is lost', [{ what: 'lost answer', action: 'UPLOAD_D0CMENT' }], false, 2],
  ['its owner wants them to wait', [], true, 1],
])(
  '%s: documents wait on the phone with all that was said of them, and are with their record once',
  async (_, faults, isOffline, times) => {
    const plugin = new ContentPlugin(mainEdition)
    plugin.init({ OBJ_NAME: 'sales_order', REF_SERIES: 'S-ORD', REF_ID: 'SO-10000', CACHE_OPT: 'Y' })
    plugin.setOffline(isOffline)
    const done = vi.fn<(event: DoneEvent) => void>()
    plugin.onDone = done
    const files = ['a.jpg', 'b.jpg'].map((name, index) => {
      const content = new File([name], name)
      return { ...makeChosenFile(index, { name, size: content.size, content }, 'At the gate <b>'), mayDownload: '2' as const }
    })
    const sent = vi.spyOn(XMLHttpRequest.prototype, 'open')
    await letFail(faults)
    expect(await uploadDocuments(plugin, files, { documentType: 'Photos' })).toEqual([])
    // An id that starts with # is that of a document on the phone, so both files wait, also the
    // one whose upload did reach the server.
    expect(done.mock.calls.map(([{ document }]) => document?.id)).toEqual(files.map(({ localId }) => `#${localId}`))

    await autoSync()
    // keepDocument starts a sync of its own without awaiting it, so the list is polled until it is
    // empty.
    await expect.poll(waitingAttachments).toEqual([])
    // Only the later upload from the phone has DOC_TYPE in its address; the first try,
    // UPLOAD_D0CMENT, is passed over by this filter. The expected CACHE_OPT of 2 is the file's own
    // mayDownload, which goes before the Y of the plugin.
    const [upload] = sent.mock.calls.map(([, address]) => new URL(address, location.href).searchParams).filter((one) => one.has('DOC_TYPE'))
    sent.mockRestore()
    expect(Object.fromEntries(upload!)).toMatchObject({ ACTION: 'UPLOAD_FILE_BYTES', DOC_TYPE: 'Photos', CACHE_OPT: '2' })
    const found = await findDocuments(plugin)
    expect('message' in found || found.slice(3).map(({ name, description }) => `${name} ${description}`)).toEqual(described)
    // The strip that has shown it all the while still has its first id.
    expect(await removeAttached(plugin, done.mock.calls[0]![0].document!)).toMatchObject({ isGone: true })
    // The three that the order had, and b.jpg.
    expect(await findDocuments(plugin)).toHaveLength(4)
    expect((await arrivals()).uploads.map((one) => one.times)).toEqual([times, 1])
  },
)

test('what was waiting on the phone no longer says so once it has been sent, while its user looks at it; it keeps its tile, whatever it is, until he deletes it', async () => {
  const strip = new AttachmentsPlugin(mainEdition)
  strip.init({ OBJ_NAME: 'sales_order', REF_SERIES: 'S-ORD', REF_ID: 'SO-10000', LAYOUT: 'THUMBNAIL' })
  const plugin = order()
  plugin.setOffline(true)
  const content = new File(['gate'], 'gate.dwg')
  await uploadDocuments(plugin, [makeChosenFile(1, { name: content.name, size: content.size, content }, '')], { documentType: 'Photos' })
  document.body.append(strip.getEditUI())
  const tile = () => document.querySelector('[title="gate.dwg"]')
  // The first character tells where a document is: # on the phone, D on the server.
  const ids = () => strip.documents.slice(3).map(({ id }) => id[0])
  await expect.poll(ids).toEqual(['#'])
  // A full phone couldn't keep what else the server has of the order.
  localStorage.removeItem('attachments_list_<S-ORD><SO-10000>')
  expect(tile()).not.toBeNull()
  await page.getByTitle('gate.dwg').click()
  await autoSync()
  // Nobody has drawn the strip again: it must learn of the sending by itself and swap the id.
  await expect.poll(ids).toEqual(['D'])
  expect(tile()).not.toBeNull()
  // He has opened it while it was still waiting.
  await page.getByRole('button', { name: 'Option' }).click()
  await page.getByRole('button', { name: 'Delete' }).click()
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click()
  await expect.poll(ids).toEqual([])
  strip.dispose()
})

/**
 * A const, though tests further up call it: they run only after the whole module has been
 * evaluated. A call outside a test, above this line, would throw.
 */
const order = (): ContentPlugin => {
  const plugin = new ContentPlugin(mainEdition)
  plugin.init({ OBJ_NAME: 'sales_order', REF_SERIES: 'S-ORD', REF_ID: 'SO-10000' })
  return plugin
}
const namesOf = async (plugin: ContentPlugin): Promise<unknown> => {
  const found = await findDocuments(plugin)
  // A refusal is returned as it is, so that a failed comparison shows its message.
  return 'message' in found ? found : found.slice(3).map(({ name }) => name)
}

test('a document that the server may have can only be deleted there, once it answers', async () => {
  const plugin = order()
  const done = vi.fn<(event: DoneEvent) => void>()
  plugin.onDone = done
  const content = new File(['gate'], 'gate.jpg')
  // The upload loses its answer, so the document waits as one the server may have. The next two
  // UPLOAD_FILE_BYTES lose theirs too and the third gets status 500. The sync uses up the first of
  // these, and the two vain tries to delete the others; the third try to delete goes through.
  await letFail([
    { what: 'lost answer', action: 'UPLOAD_D0CMENT' },
    { what: 'lost answer', action: 'UPLOAD_FILE_BYTES', times: 2 },
    { what: 'status 500', action: 'UPLOAD_FILE_BYTES', after: 2 },
  ])
  await uploadDocuments(plugin, [makeChosenFile(1, { name: content.name, size: content.size, content }, '')], { documentType: 'Photos' })
  const [{ document }] = done.mock.lastCall!
  await autoSync()
  const notYet = { isGone: false, message: expect.stringContaining('may have this document') }
  for (const _ of ['no answer', 'a failure']) expect(await removeAttached(plugin, document!)).toMatchObject(notYet)
  expect(await removeAttached(plugin, document!)).toMatchObject({ isGone: true })
  // However often it was sent, the server counts one upload, and deleting it there also clears it
  // from the phone's list.
  expect([await namesOf(plugin), waitingAttachments(), (await arrivals()).uploads.length]).toEqual([[], [], 1])
})

test('a document whose phone went off before it stood on a list is sent after the next sign-in', async () => {
  const file = { obj_name: 'sales_order', ref_ser: 'S-ORD', ref_id: 'SO-10000', doc_type: 'Photos', file_type: 'jpg' }
  // Only the cache gets the file, without noteAttachments: this is the state between the two steps
  // of keepDocument. The sync goes by the list and so sends nothing until settleForgotten has
  // added it.
  await ContentCache.addFileRecord({ ...file, file_name: 'gate.jpg', content: new Blob(['gate']) })
  await autoSync()
  expect((await arrivals()).uploads).toEqual([])
  await settleForgotten()
  await autoSync()
  await expect.poll(waitingAttachments).toEqual([])
  expect(await namesOf(order())).toEqual(['gate.jpg'])
})

test('the photo of an entry that was open when the phone went off goes after some days, if the entry doesn’t wait here', async () => {
  const taken = { obj_name: 'sales_order', ref_ser: 'S-ORD', file_type: 'jpg', content: new Blob(['gate']) }
  const [now, lastWeek] = [Date.now(), vi.spyOn(Date, 'now')]
  // The cache stamps records with the time of adding. Eight days is past the limit of seven, which
  // is measured back from the loading of the page, not from now.
  lastWeek.mockReturnValue(now - 8 * 24 * 3_600_000)
  const [kept, lost] = [
    await ContentCache.addFileRecord({ ...taken, file_name: 'kept.jpg' }),
    await ContentCache.addFileRecord({ ...taken, file_name: 'lost.jpg' }),
  ]
  lastWeek.mockRestore()
  // Added after the clock is right again, so it is as young as the photo of an entry still being
  // filled in.
  const open = await ContentCache.addFileRecord({ ...taken, file_name: 'open.jpg' })
  // The empty reference means that E1 has no record yet. Being listed is what saves this photo; it
  // is as old as the lost one.
  await noteAttachments('sales_order', 'E1', '', [kept])
  await settleForgotten()
  expect((await ContentCache.recordsOf([kept, lost, open])).map(({ file_name }) => file_name)).toEqual(['kept.jpg', 'open.jpg'])
})

test('the photo of a record that was just booked stands among its documents, also as long as the network is too poor for it', async () => {
  const taken = { obj_name: 'sales_order', ref_ser: 'S-ORD', file_type: 'jpg', file_name: 'gate.jpg', content: new Blob(['gate']) }
  // The file itself names no order; only this note ties it to SO-10000. No sync is run, so it is
  // found while it still waits.
  await noteAttachments('sales_order', 'E2', 'SO-10000', [await ContentCache.addFileRecord(taken)])
  expect(await namesOf(order())).toEqual(['gate.jpg'])
})
