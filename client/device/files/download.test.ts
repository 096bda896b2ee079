import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import '../../../standin/phone/phone.ts'
import { SignedOut } from '../../../kit/requests/fetchFile.ts'
import { enter, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { documentPath } from '../../../wire/documents/documentPath.ts'
import { invalidDocument } from '../../../wire/refusal.ts'
import { addScreens } from '../../core/screens.ts'
import { session } from '../../core/session.ts'
import { download } from './download.ts'
import { downloadDocument } from './downloadDocument.ts'
import { fileNames, getFileEntry, getFileURL, readFile, saveFile, unfinished } from './files.ts'

const open = vi.fn()
// A login screen that only counts its openings, for the test of a lost session.
addScreens({ login: async () => ({ open }) })

/**
 * The separators are mixed on purpose: names from the server may hold backslashes, and this has to
 * lead to the three folders orel, cache and downloads.
 */
const folder = 'orel/cache\\downloads'
/**
 * Ends before the plugin's error number, so that it matches whichever number follows.
 */
const notThere = 'Error while getting file. ERROR_CODE : '

beforeEach(async () => {
  openStartPage()
  session.loginMode = 'MZ'
  await enter('DEMO')
})
afterEach(() => startAfresh())

test('a document lies on the phone under its name, and tells while it comes how far it is', async () => {
  const moved = vi.fn()
  // Far longer than the document that replaces it: were that one written over it without cutting
  // the rest, x's would follow %%EOF and the pattern below would fail.
  await saveFile(new Blob(['x'.repeat(100_000)]), folder, 'price list.pdf')
  const address = await downloadDocument(documentPath('PRICES', 'pdf'), folder, 'price list.pdf', { moved })
  expect(await getFileURL(folder, 'price list.pdf')).toBe(address)
  const file = await readFile(folder, 'price list.pdf')
  // Nothing of the longer one from before.
  expect(await file.text()).toMatch(/^%PDF-.*%%EOF\s*$/s)
  expect(moved).toHaveBeenLastCalledWith(file.size, file.size)
})

const sent = (message: string) => ({ what: 'text', message }) as const
// Rows give only what differs from a good download of a.pdf into orel/new. The first two get a
// good answer and fail on saving, when the path or name is split; the others fail before anything
// is written.
test.each([
  { what: 'a path out of the app', path: 'orel/../../other', says: 'no path of the app' },
  { what: 'a name with a path in it', name: '../a.pdf', says: 'no path of the app' },
  { what: 'a document that the server does not have', id: 'NONE', says: 'There is no document' },
  { what: 'a page of a guest network', fault: sent('<html>Welcome</html>'), says: 'connection to the server failed' },
  { what: 'words in place of a document', fault: sent('Stocktaking until 14:00'), says: 'Stocktaking until 14:00' },
  { what: 'words in place of a film', name: 'a.mp4', fault: sent('{"status":"failure"}'), says: 'something else' },
  { what: 'an answer that breaks off', fault: { what: 'lost answer' } as const, says: 'connection to the server failed' },
  { what: 'an answer without a file in it', fault: { what: 'empty' } as const, says: 'empty file' },
  { what: 'an error of the server', fault: { what: 'status 500' } as const, says: 'ERROR_CODE : 500' },
])('nothing is saved for $what', async ({ path = 'orel/new', name = 'a.pdf', id = 'PRICES', fault, says }) => {
  if (fault) await letFail({ ...fault, action: 'GET_DOCUMENT' })
  await expect(downloadDocument(documentPath(id, 'pdf'), path, name)).rejects.toThrow(says)
  // Takes any message: the folder is made only once the content has passed, so here either the
  // folder or the file may be missing.
  await expect(getFileURL('orel/new', 'a.pdf')).rejects.toThrow()
})

const errors = '<Errors><error id="VT1" type="E"><a>Locked</a><b>Stocktaking</b></error></Errors>'
// The third column is the reason expected, or undefined where the text has to be saved unchanged.
// A bare "false" is a refusal, while a log line that ends in it is not; errors count only when the
// reply holds nothing else.
test.each([
  ['stock.csv', `<Root>${errors}</Root>`, 'Stocktaking'],
  ['stock.txt', `<?xml version="1.0"?>\n${errors}`, 'Stocktaking'],
  ['stock.xml', '<Exception>null</Exception>', 'data or application error'],
  ['stock.csv', '<html>Welcome to our guest network</html>', 'connection to the server failed'],
  ['stock.csv', 'false\n', 'refused'],
  ['replies.log', '09:14 isBooked: false', undefined],
  ['stock.html', '<html>Stock</html>', undefined],
  ['replies.log', `09:14 The server says: ${errors}`, undefined],
  ['replies.xml', `<Replies><At>09:14</At>${errors}</Replies>`, undefined],
])('a refusal is no file, whatever it is called; what only quotes one is: %s, %s', async (name, message, says) => {
  await letFail({ what: 'text', action: 'GET_DOCUMENT', message })
  // A failure becomes its text, so `end` is a string either way.
  const end = await downloadDocument(documentPath('PRICES', 'txt'), 'orel', name).catch(String)
  if (!says) return expect(await (await readFile('orel', name)).text()).toBe(message)
  expect(end).toContain(says)
  await expect(getFileURL('orel', name)).rejects.toThrow(notThere)
})

test('a device that is full keeps no half file, and what it had before', async () => {
  const before = await saveFile(new Blob(['old prices']), 'orel', 'prices.pdf')
  // Entries share their methods through the prototype, so the spy also reaches the unfinished file
  // that each download makes for itself.
  const kind = Object.getPrototypeOf(await getFileEntry('orel', 'prices.pdf'))
  // Fails as soon as writing begins, with code 22, which has to turn up at the end of the message.
  const writer = { error: { code: 22 }, onerror: () => {}, write: () => writer.onerror() }
  const full = vi.spyOn(kind, 'createWriter').mockImplementation((done) => (done as (found: typeof writer) => void)(writer))
  for (const name of ['prices.pdf', 'full.pdf'])
    await expect(downloadDocument(documentPath('PRICES', 'pdf'), 'orel', name)).rejects.toThrow(
      'Failed while writing file. Error Code : 22',
    )
  full.mockRestore()
  await expect(getFileURL('orel', 'full.pdf')).rejects.toThrow(notThere)
  // The old file is untouched because a new one is moved to its name only after it has been
  // written whole.
  expect([await getFileURL('orel', 'prices.pdf'), await (await readFile('orel', 'prices.pdf')).text()]).toEqual([before, 'old prices'])
  expect(await fileNames(unfinished)).toEqual([])
})

test('who has lost his session signs in again, and has no file with the words for that in it', async () => {
  await startAfresh()
  // Not awaited yet: the download may settle only after the dialog is answered, and waiting here
  // would keep the click from coming.
  const end = expect(downloadDocument(documentPath('PRICES', 'pdf'), 'orel', 'a.pdf')).rejects.toThrow(SignedOut)
  await expect.element(page.getByRole('alertdialog')).toHaveTextContent('Session timeout')
  await page.getByText('OK').click()
  await end
  expect(open).toHaveBeenCalledOnce()
  await expect(getFileURL('orel', 'a.pdf')).rejects.toThrow(notThere)
  // Goes to `download` directly, so no session is checked and no dialog opens. In a PDF's place
  // the words count anywhere near the beginning, in a text only at its very start.
  const instead = URL.createObjectURL(new Blob([`No file. ${invalidDocument}`]))
  await expect(download(instead, 'orel', 'prices.pdf')).rejects.toThrow(SignedOut)
  // A note may speak of it.
  const note = URL.createObjectURL(new Blob([`What is "${invalidDocument}"? Session Expired?`], { type: 'text/plain' }))
  await download(note, 'orel', 'note.txt')
  expect((await readFile('orel', 'note.txt')).size).toBeGreaterThan(0)
})
