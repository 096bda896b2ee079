/*
 * Checks how a record's list of documents is put together from the server's answer, the list last
 * kept on the phone, and the files that wait there or were sent from it. The tests let a chosen
 * request fail with letFail and then read the names through findDocuments or knownDocuments. Kept
 * lists belong to a user, so a test that wants one calls names() before the server fails. The last
 * tests check the XML and the count of free places by themselves.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { enter, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { uploadChosenDocument } from '../../../wire/documents/addDocument.ts'
import { sendChosenFile } from '../../../wire/documents/chosenFile.ts'
import { makeDocument, readDocuments, writeDocuments } from '../../../wire/documents/documentXml.ts'
import { removeDocument } from '../../../wire/documents/recordDocuments.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { ContentCache } from '../../device/caches/ContentCache.ts'
import { findDocumentTypes } from './documentTypes.ts'
import { freePlaces } from './freePlaces.ts'
import { mainEdition as edition } from './mainEdition/mainEdition.ts'
import { readMetadata } from './readMetadata.ts'
import { findDocuments, knownDocuments, noteDocument } from './recordDocuments.ts'
import type { Served } from './ZynPlugin.ts'

const order = { object: 'sales_order', refSeries: 'S-ORD', refId: 'SO-10000' }
/**
 * Blanks around REF_ID must not matter: the tests store files under the bare SO-10000 and expect
 * to find them through this plugin.
 */
const plugin: Served = {
  edition,
  settings: readMetadata(edition, { OBJ_NAME: order.object, REF_SERIES: order.refSeries, REF_ID: ` ${order.refId} ` }),
  isOffline: false,
}
const manner = { server: '' }
const names = async (): Promise<string[] | string> => {
  const found = await findDocuments(plugin)
  return 'message' in found ? found.message : found.map(({ name }) => name)
}

beforeEach(async () => {
  openStartPage()
  await startAfresh()
  await enter('DEMO')
  // A new user name keeps out lists that earlier tests left in the store; a leftover one would
  // pass for the server's last.
  await ZynStorage.setItem('userName', `U${Math.random()}`)
})

afterEach(() => void vi.useRealTimers())

test('a silent server holds up nobody for longer than ten seconds: then the documents are those that were seen last', async () => {
  const seen = await names()
  await letFail({ what: 'no answer', path: 'DocumentHandler' })
  // Just these two are faked; Date and promises go on as usual. It has to happen before names()
  // starts its timer, and names() isn't awaited until the clock has been moved, or the test would
  // hang.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const found = names()
  await vi.advanceTimersByTimeAsync(10_000)
  expect(await found).toEqual(seen)
})

test('in a browser a record takes any documents where the server knows no types of them', async () => {
  const ask = async () => ({ kind: 'failed', status: 404, message: '' }) as const
  const served = { ...plugin, settings: { ...plugin.settings, isHosted: true }, edition: { ...edition, ask } }
  expect(await findDocumentTypes(served, '')).toMatchObject({ kind: 'types', types: [] })
})

test('documents of an order: added, counted, removed; without a network as they were last, and gone for another user', async () => {
  const first = ['IMG_2031.jpg', 'IMG_2032.jpg', 'Delivery note SO-10000.pdf']
  expect(await names()).toEqual(first)
  const name = 'Note <b> & ]]> "2".pdf'
  const note = { ...order, name, type: 'pdf', documentType: 'Delivery note', description: 'a]]>b', linkOption: '', localId: 'n1' }
  await edition.ask(sendChosenFile, { file: new File(['%PDF'], name) }, manner)
  const added = await edition.ask(uploadChosenDocument, note, manner)
  expect(added).toMatchObject({ kind: 'reply', reply: { name, description: 'a]]>b', documentType: 'Delivery note' } })
  // One delivery note was there and one has come: 1 + 1 = 2 of 3. The two photos are untouched.
  expect(await findDocumentTypes(plugin, '')).toMatchObject({
    types: [
      { docType: 'Delivery note', attached: 2, maxAttachmentAllowed: 3 },
      { docType: 'Photos', attached: 2 },
      { docType: 'Sound' },
      { docType: 'Other' },
    ],
    limits: { largest: 10 * 1024 * 1024 },
  })
  expect(await names()).toEqual([...first, name])
  await letFail({ what: 'status 500', action: 'GET_ATT_CONFIG_DATA' })
  // The types must come from what was learnt for the first order, as this request fails, but its
  // count must not: 0 delivery notes here, not 2.
  const other = { ...plugin, settings: { ...plugin.settings, refId: 'SO-09999' } }
  expect(await findDocumentTypes(other, '')).toMatchObject({
    types: [{ docType: 'Delivery note', attached: 0 }, { docType: 'Photos' }, { docType: 'Sound' }, { docType: 'Other' }],
  })

  await ContentCache.addFileRecord({
    content: new Blob(['1']),
    file_name: 'gate.jpg',
    obj_name: order.object,
    ref_id: order.refId,
    file_type: 'jpg',
  })
  await letFail({ what: 'status 500', action: 'DOCUMENT_GET_DATA' })
  expect(await names()).toEqual([...first, name, 'gate.jpg'])
  expect(await edition.change(removeDocument, { ...order, id: 'CARTON' }, { ...manner, unsure: 'harmless' })).toMatchObject({
    reply: 'removed',
  })
  expect(await edition.change(removeDocument, { ...order, id: 'CARTON' }, { ...manner, unsure: 'harmless' })).toMatchObject({
    reply: 'kept',
  })
  expect(await names()).toEqual([...first.slice(1), name, 'gate.jpg'])

  // The kept list belongs to the user before. For SINGLE there is none, so findDocuments gives an
  // Unknown with its message instead of an empty list.
  await ZynStorage.setItem('userName', 'SINGLE')
  await letFail({ what: 'status 500', action: 'DOCUMENT_GET_DATA' })
  expect(await names()).toMatch(/connection/i)
})

test('what has arrived from this phone stays in the list that it knows, whatever is added or deleted after that', async () => {
  await names()
  const file = { obj_name: order.object, ref_ser: order.refSeries, ref_id: order.refId, doc_type: 'Photos', file_type: 'jpg' }
  const sent = await ContentCache.addFileRecord({ ...file, file_name: 'sent.jpg', content: new Blob(['1']) })
  await ContentCache.sync([sent])
  // An id with # is still waiting, so it does not go into the kept list; as ContentCache has no
  // such file either, the name must not turn up.
  noteDocument(plugin, { added: makeDocument({ id: '#1', name: 'waits here.jpg' }) })
  // Writes the kept list anew without CARTON but leaves its time alone. With a new time sent.jpg
  // would count as older than the list and vanish.
  noteDocument(plugin, { removed: makeDocument({ id: 'CARTON' }) })
  await letFail({ what: 'status 500', action: 'DOCUMENT_GET_DATA' })
  expect(await names()).toEqual(['IMG_2032.jpg', 'Delivery note SO-10000.pdf', 'sent.jpg'])
})

test('where the server has never told which documents there are, what was added here does not pass for all of them', async () => {
  const file = { obj_name: order.object, ref_ser: order.refSeries, ref_id: order.refId, file_type: 'jpg' }
  await ContentCache.addFileRecord({ ...file, file_name: 'waits.jpg', content: new Blob(['1']) })
  noteDocument(plugin, { added: makeDocument({ id: '998', name: 'sent.jpg' }) })
  await letFail({ what: 'status 500', action: 'DOCUMENT_GET_DATA' })
  // 998 was only noted, and without a kept list noteDocument stores nothing, so added has the
  // waiting file alone. A status 500 is no refusal.
  expect(await findDocuments(plugin)).toMatchObject({ isRefused: false, added: [{ name: 'waits.jpg' }] })
})

test('a document that reaches the server while the phone gathers what it has of its record is among them', async () => {
  const gate = makeDocument({ id: '#1', name: 'gate.jpg' })
  let hasArrived = false
  const waiting = {
    ...edition.waiting!,
    of: async () => (hasArrived ? [] : [gate]),
    async arrivedSince() {
      const arrived = hasArrived ? [{ ...gate, id: 'D1' }] : []
      // The first pass sees gate.jpg waiting, then nothing arrived, then nothing waiting.
      // knownDocuments must notice that #1 has left and start again; the second pass finds D1.
      hasArrived = true
      return arrived
    },
  }
  expect(await knownDocuments({ ...plugin, edition: { ...edition, waiting } })).toMatchObject([{ id: 'D1' }])
})

test('what was replaced keeps its place in the stored list', async () => {
  await names()
  const found = await findDocuments(plugin)
  const [carton, pallet] = 'message' in found ? [] : found
  // Numbers come first among the members of an object.
  noteDocument(plugin, { added: { ...carton!, id: '10023', name: 'new.jpg' }, removed: carton })
  // The place is 1 here, so newer.jpg goes between new.jpg and the delivery note. Kept in an
  // object by id, 998 would come before 10023 and swap the two.
  noteDocument(plugin, { added: { ...pallet!, id: '998', name: 'newer.jpg' }, removed: pallet })
  await letFail({ what: 'status 500', action: 'DOCUMENT_GET_DATA' })
  expect((await names()).slice(0, 2)).toEqual(['new.jpg', 'newer.jpg'])
})

test('a document comes back from its XML as it was written', () => {
  const xml = writeDocuments([{ ...readDocuments('<Document><ID Document_Id="7"/></Document>')[0]!, description: 'x ]]> <y>' }])
  expect(readDocuments(xml)).toMatchObject([{ id: '7', description: 'x ]]> <y>', documentType: '' }])
})

// A limit of 0 means none. With several limits the tightest counts: 3 - 2 = 1 and 10 - 6 = 4 give
// 1. A replaced document frees its own place, 1 - 1 + 1 = 1, and 2 - 4 is held at 0.
test.each([
  ['no limit', [{ most: 0, attached: 5 }], false, Infinity],
  [
    'the limit of a type counts this type only',
    [
      { most: 3, attached: 2 },
      { most: 10, attached: 6 },
    ],
    false,
    1,
  ],
  ['a single one can be replaced', [{ most: 1, attached: 1 }], true, 1],
  ['more than allowed', [{ most: 2, attached: 4 }], false, 0],
] as const)('free places: %s', (_, limits, isReplacing, free) => {
  expect(freePlaces(limits, isReplacing).free).toBe(free)
})
