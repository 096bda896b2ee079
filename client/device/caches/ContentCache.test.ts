/*
 * Takes cached files through adding, uploading, refusal and deletion, with a phone and a server
 * that fail as each test orders. Faults are set before the run that is to meet them. Results are
 * read from what sync reports, from the records afterwards, and from the requests that went out.
 * Where the store matters, a test chooses it first, because the cache looks it up anew for each
 * piece of work.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import '../../../standin/phone/phone.ts'
import { arrivals, enter, type Fault, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { session } from '../../core/session.ts'
import { noteServers } from '../../core/storage/userServers.ts'
import { deleteFile, saveFile } from '../files/files.ts'
import { ContentCache, spareListed } from './ContentCache.ts'

const sent = vi.spyOn(XMLHttpRequest.prototype, 'open')
/**
 * The local ids in the order in which their uploads were opened, failed ones included. Requests
 * without a LOCAL_ID drop out, as their null becomes an empty array.
 */
const uploads = (): string[] => sent.mock.calls.flatMap(([, url]) => new URL(url, location.href).searchParams.get('LOCAL_ID') ?? [])
const add = (name: string): Promise<string> =>
  ContentCache.addFileRecord({ content: new Blob([name]), file_name: name, obj_name: 'sales_order', file_type: 'jpg' })
const refusals = async (ids: string[]): Promise<unknown[]> => (await ContentCache.recordsOf(ids)).map(({ refusal }) => refusal)
const listed = (): string[] => JSON.parse(localStorage.LOCAL_ID_DATA).LOCAL_ID

beforeEach(async () => {
  openStartPage()
  localStorage.userName = `U${Math.random()}`
  await enter('DEMO')
  sent.mockClear()
})
afterEach(() => startAfresh())

/**
 * The cache reads these values by their places, so the shortened names do no harm. "Yes" in the
 * second puts the indexed store beside the phone's files; with "No" the files are used by
 * themselves.
 */
const lies = (inTable: 'Yes' | 'No'): void => localStorage.setItem('Preference', `isIDB=Yes&isTable=${inTable}&isBlob=Yes`)

test.each([
  { where: 'the indexed store', inTable: 'Yes' },
  { where: 'the files of the phone', inTable: 'No' },
] as const)('a file in $where goes up until it has arrived, and then never again', async ({ inTable }) => {
  lies(inTable)
  const both = [await add('one.jpg'), await add('other.jpg')]
  const [one, other] = both
  const action = 'UPLOAD_FILE_BYTES'
  const kept = (message: string): Fault => ({ what: 'text', action, message })
  await letFail({ what: 'lost answer', action })
  // Silence ends the run: the second file isn't even tried, and neither counts as settled.
  expect(await ContentCache.sync(both)).toEqual({ settled: [], isSilent: true })
  expect(uploads()).toEqual([one])
  // What is refused waits for its user, and doesn't hold up the others.
  await letFail([
    { what: 'error', action, message: 'Too large' },
    { ...kept('<Reply><doc_id>D1</doc_id></Reply>'), after: 1 },
  ])
  expect(await ContentCache.sync(both)).toEqual({ settled: [other], isSilent: false })
  expect(await refusals(both)).toEqual(['Too large', undefined])
  expect(await ContentCache.sync(both)).toMatchObject({ settled: [other] })
  await letFail(kept('true'))
  expect(await ContentCache.sync([...both, 'no more'], { again: true })).toMatchObject({ settled: both })
  // The first went out three times: unanswered, refused, and again on demand. The second went
  // once, for later runs report it as settled without sending it.
  expect(uploads()).toEqual([one, one, other, one])
  expect(await refusals(both)).toEqual([undefined, undefined])
  expect(await (await ContentCache.find(both, 'other.jpg'))?.text()).toBe('other.jpg')
  await ContentCache.remove(both)
  expect(await ContentCache.find(both, 'other.jpg')).toBeUndefined()
})

test.each(['Stocktaking until 14:00', ''])(
  'a photo that is answered by "%s" waits, and is never taken for an older one of its name',
  async (message) => {
    const photo = { file_name: 'image.jpg', obj_name: 'sales_order', ref_ser: 'S-ORD', ref_id: 'SO-09998', file_type: 'jpg' }
    const [older, newer] = [
      await ContentCache.addFileRecord({ ...photo, content: new Blob(['older']) }),
      await ContentCache.addFileRecord({ ...photo, content: new Blob(['newer']) }),
    ]
    await letFail({ what: 'text', action: 'UPLOAD_FILE_BYTES', message, after: 1 })
    expect(await ContentCache.sync([older, newer])).toMatchObject({ settled: [older] })
    expect(await ContentCache.sync([newer])).toMatchObject({ settled: [newer] })
    // Each record must hold the document id of its own upload; a mix-up by file name would give
    // the newer photo the older one's.
    const ids = (await ContentCache.recordsOf([older, newer])).map(({ doc_id }) => doc_id)
    expect(ids).toEqual((await arrivals()).uploads.map(({ document }) => document))
  },
)

test('a photo of a record whose key has several values is found among its documents', async () => {
  const photo = await add('shelf.jpg')
  await ContentCache.refer([photo], 'SO-09998:2')
  expect(await ContentCache.addedTo('sales_order', 'SO-09998')).toMatchObject([{ local_id: photo }])
})

test.each(['Yes', 'No'] as const)('a namesake at another server has files of his own, with a table "%s"', async (inTable) => {
  lies(inTable)
  const id = await add('one.jpg')
  noteServers([[localStorage.userName, session.server.hostUrl]])
  const { hostUrl } = session.server
  // The address is part of what makes an owner, so the same user name now leads to another set of
  // files.
  session.server.hostUrl = 'https://other.example'
  expect(await ContentCache.recordsOf([id])).toEqual([])
  session.server.hostUrl = hostUrl
  expect(await ContentCache.recordsOf([id])).toHaveLength(1)
})

test('tidying up spares what the server does not have yet, and what stands on the list for it', async () => {
  lies('Yes')
  const [sent, unheard] = [await add('sent.jpg'), await add('unheard.jpg')]
  // Until a check is set, every file counts as listed, and tidying would delete nothing.
  spareListed((id) => id === unheard)
  await letFail({ what: 'text', message: 'true', path: 'WebWXPDocumentHandlerServlet', action: 'UPLOAD_FILE_BYTES', times: 2 })
  await ContentCache.sync([sent, unheard])
  const waiting = []
  for (let count = 0; count < 101; count++) waiting.push(await add(`${count}.jpg`))
  // With the 99th waiting file there are 101 records, one too many, and the sent one goes. The
  // next two bring the count to 102, but nothing left may be deleted, so the limit of 100 gives
  // way.
  expect(listed()).toEqual([unheard, ...waiting])
  expect(await (await ContentCache.find(waiting, '0.jpg'))?.text()).toBe('0.jpg')
})

test('a file that the phone can not read holds up no other; its user hears of it, and can delete it', async () => {
  lies('No')
  const [lost, whole] = [await add('lost.jpg'), await add('whole.jpg')]
  // Takes away the content but leaves the record, so that the upload finds the file and can't read
  // it.
  await deleteFile('orel/cache/offline_data/files', `${lost}.du`)
  await letFail({ what: 'text', action: 'UPLOAD_FILE_BYTES', message: 'true' })
  expect(await ContentCache.sync([lost, whole])).toEqual({ settled: [whole], isSilent: false })
  expect(await refusals([lost])).toEqual(['Its content can’t be read on this phone.'])
  await ContentCache.remove([lost, whole])
  expect(await ContentCache.recordsOf([lost, whole])).toEqual([])
})

test('of half a record, as a phone leaves it that goes off, the others know nothing', async () => {
  lies('No')
  const whole = await add('whole.jpg')
  // The text breaks off inside a field name, so it is no valid JSON; reading all records has to
  // pass over it.
  await saveFile(new Blob(['{"local_id":"1","file_na']), 'orel/cache/offline_data/metadata', '1')
  expect((await ContentCache.unsent()).map(({ local_id }) => local_id)).toEqual([whole])
})
