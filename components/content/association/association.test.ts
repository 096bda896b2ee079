/*
 * Drives the linking screens in a browser against the test server, after three tables that check
 * page sequences by themselves. associate() opens the overlay on a document and enters an object,
 * book() reports a new record as the host page would, and linked() reads the rows as they are
 * drawn. The signal of leave ends the screens after each test, so a test that opens them twice has
 * to abort and replace it in between.
 */
import '../../../kit/theme.css'
import '../../../kit/parts.css'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { onPage } from '../../../kit/window.ts'
import { enter, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { readContents } from '../../../wire/fieldForce/contents.ts'
import { ContentLibraryComponent } from '../library/ContentLibraryComponent.ts'
import { ContentSandbox } from '../library/ContentSandbox.ts'
import { cutToPages, defaultPageInfo, getPageCountFromPageSequence, knownPages, readSequence, writeSequence } from '../pageView/pageInfo.ts'
import { AssociationOverlayDirective } from './AssociationOverlayDirective.ts'

// Only a pdf whose length is known begins with all its pages: 12 give "1-12". With 0 pages, or for
// another kind of file, the link begins empty.
test.each([
  ['pdf', 0, '', 0],
  ['pdf', 1, '1', 1],
  ['pdf', 12, '1-12', 12],
  ['zip', 2, '', 0],
  ['jpg', 0, '', 0],
])('a %s file with %i pages is linked with "%s"', (fileType, docPages, selectedPages, count) => {
  expect(defaultPageInfo({ fileType }, knownPages({ fileType, docPages }))).toEqual({ selectedPages, importantPages: '' })
  expect(getPageCountFromPageSequence({ fileType }, selectedPages)).toBe(count)
})

// Split at each comma, these three names would be four, and "1-3.html" could pass for a range of
// three pages.
test('pages without numbers are counted one by one, whatever stands in their names', () => {
  const names = ['a.html', '1-3.html', 'Salt, pepper.html']
  const sequence = writeSequence({ fileType: 'zip' }, names)
  expect([getPageCountFromPageSequence({ fileType: 'zip' }, sequence), readSequence({ fileType: 'zip' }, sequence)]).toEqual([3, names])
})

// The file has the pages 1 to 4, so 2-12 shrinks to 2-4 and nothing is left of 7,9. In the zip,
// "3" is a name and not a number.
test.each([
  ['pdf', '2-12', '2-4'],
  ['pdf', '7,9', ''],
  ['zip', 'gone.html,3', '3'],
])('of the pages of a %s file that were chosen, %s, those that there are stay: %s', (fileType, selectedPages, left) => {
  const info = { selectedPages, importantPages: selectedPages }
  expect(cutToPages({ fileType }, info, ['1', '2', '3', '4'])).toEqual({ selectedPages: left, importantPages: left })
})

let leave = new AbortController()
/**
 * Takes the place of invokeDashboardLink and so receives the request for the form of a new record.
 */
const opened = vi.fn<(request: { objName: string; row: Record<string, string>; feedData: string }) => void>()
const button = (name: string) => page.getByRole('button', { name, exact: true })
/**
 * White space is collapsed, so that the expected texts don't depend on the line breaks of the
 * templates.
 */
const linked = (): string[] => [...document.querySelectorAll('.counted')].map((row) => row.textContent!.replace(/\s+/g, ' ').trim())
/**
 * Does nothing where no new record is being waited for.
 */
const book = (id: string): void => onPage<(id: string) => void>('vetraHost.addNewTranfeed')?.(id)
/**
 * Waits for the message, checks its words and closes it, since it would cover the screens for the
 * next step.
 */
const read = async (words: string): Promise<void> => {
  const message = page.getByRole('alertdialog')
  await expect.element(message).toHaveTextContent(words)
  await message.getByRole('button').first().click()
}

beforeEach(async () => {
  leave = new AbortController()
  opened.mockClear()
  document.body.replaceChildren()
  await startAfresh()
  await enter('DEMO')
  vi.stubGlobal('invokeDashboardLink', opened)
})
afterEach(() => {
  leave.abort()
  vi.unstubAllGlobals()
})

/** How often links were sent. */
function countSent(): () => unknown[] {
  // Spying again on fetch gives back the same spy with its earlier calls; clearing it lets the
  // count begin here.
  const requests = vi.spyOn(globalThis, 'fetch').mockClear()
  // Address and body are searched together, so it doesn't matter which of them holds the action.
  return () => requests.mock.calls.filter(([address, request]) => `${address}${request?.body}`.includes('ServletACTION=UPDATE_PAGE_INFO'))
}

async function associate(object: string, docPages = 2): Promise<void> {
  const sandbox = new ContentSandbox()
  sandbox.until = leave.signal
  new AssociationOverlayDirective(sandbox)
  // The docId in here must lose against the document's own, and the quotes, commas and braces of
  // the note must arrive unchanged.
  const extractedData = { cust_code: 'C1', note: 'a, b: "c" {d}', docId: 'of another' }
  const [content] = readContents([{ docId: 'SALT', docName: 'Salt.pdf', docType: 'Leaflet', fileType: 'PDF', docPages, extractedData }])
  sandbox.associate(content!)
  await page.getByText(object).click()
  // Done is drawn only once the links are loaded, so this also waits for the server's answer.
  await expect.element(button('Done')).toBeVisible()
}

test('a new record begins with what the document says, and is linked once it is booked: to the document for which it was begun', async () => {
  await associate('Sales orders')
  await page.getByText('Link a new one').click()
  await expect.poll(() => opened.mock.calls).toHaveLength(1)
  const [{ objName, row }] = opened.mock.lastCall!
  const about = { '@fromHost': 'true', docId: 'SALT', docName: 'Salt.pdf', docType: 'Leaflet' }
  expect([objName, row]).toEqual(['sales_order', { cust_code: 'C1', note: 'a, b: "c" {d}', ...about }])
  await letFail({ what: 'error', message: 'Come back at noon.', action: 'GET_TRANSACTION_DETAILS' })
  book('SO-09990')
  await read('SO-09990 couldn’t be linked. Come back at noon.')
  // After a booking nobody waits any more, even though linking failed: another record has to be
  // begun anew.
  expect(onPage('vetraHost.addNewTranfeed')).toBe(undefined)

  await page.getByText('Link a new one').click()
  await expect.poll(() => opened.mock.calls).toHaveLength(2)
  // Until its user is back from its summary he may delete it.
  const layer = document.querySelector('.layer')!
  // While the layer is out of the page the booked key only waits, and no request goes out. Putting
  // it back lets the record be linked.
  layer.remove()
  const asked = vi.spyOn(globalThis, 'fetch')
  book('SO-09991')
  expect(asked).not.toHaveBeenCalled()
  document.body.append(layer)
  await expect.poll(linked).toEqual([expect.stringMatching(/^SO-09991.*2 of 2/)])
  await page.getByText('Link a new one').click()
  await expect.poll(() => opened.mock.calls).toHaveLength(3)
  book('SO-09991')
  await read('SO-09991 is linked already.')
  await page.getByText('Link a new one').click()
  await expect.poll(() => opened.mock.calls).toHaveLength(4)
  // Leaving with a record begun but not booked must take the handler away as well.
  leave.abort()
  expect(onPage('vetraHost.addNewTranfeed')).toBe(undefined)
})

test('no form opens where the server has no link; what isn’t saved is given up only when its user says so, and sent once', async () => {
  await associate('Tastings')
  await page.getByText('Link a new one').click()
  await read('Documents can’t be linked to new records of “Tastings”.')
  expect(opened).not.toHaveBeenCalled()
  const sent = countSent()
  // No record was linked, so Done goes back to the objects without a request.
  await button('Done').click()
  expect(sent()).toHaveLength(0)

  await page.getByText('Sales orders').click()
  await page.getByText('Link a new one').click()
  await expect.poll(() => opened.mock.calls).toHaveLength(1)
  book('SO-09992')
  await expect.poll(linked).toHaveLength(1)
  await button('Cancel').click()
  await page.getByRole('alertdialog').getByRole('button', { name: 'Keep editing' }).click()
  // The delay keeps the saving window open long enough for the second click and the one on the
  // row.
  await letFail({ what: 'late', ms: 300, action: 'UPDATE_PAGE_INFO' })
  // The second click must not send the links again.
  await button('Done').dblClick()
  // What he changed now would be gone with the answer.
  await page.getByText('SO-09992').click({ force: true })
  expect(document.querySelector('page-manager')).toBe(null)
  await expect.element(page.getByText('Tastings')).toBeVisible()
  expect(sent()).toHaveLength(1)
  // The links of one object are none of the next one.
  await page.getByText('Visit reports').click()
  await expect.element(page.getByText('Nothing is linked yet')).toBeVisible()
  await button('Done').click()
  expect(sent()).toHaveLength(1)
})

test('an existing record is linked by its key, whichever column comes first in the list', async () => {
  // The key is in ORDER_NO, the second column. Taking the first would link "S2" instead of
  // "SO-09991".
  const orders = [
    { site: 'S1', ORDER_NO: 'SO-09990', cust_name: 'Café Grünwald' },
    { site: 'S2', ORDER_NO: 'SO-09991', cust_name: 'Fish & Co' },
  ]
  vi.stubGlobal('callDataModel', (_: unknown, done: (name: string, reply: object) => void) => done('', orders))
  await associate('Sales orders')
  await page.getByText('Link an existing one').click()
  await page.getByRole('option', { name: 'Fish & Co' }).click()
  await page.getByRole('dialog').getByRole('button', { name: 'Done' }).last().click()
  await expect.poll(linked).toEqual([expect.stringContaining('SO-09991')])
})

test.each([
  ['at once', 0],
  ['later', 2],
])(
  'a link whose answer was lost can’t be taken back; once the server says, %s, that it is there, nothing is sent again',
  async (_, times) => {
    await associate('Sales orders')
    await page.getByText('Link a new one').click()
    await expect.poll(() => opened.mock.calls).toHaveLength(1)
    book('SO-09993')
    await expect.element(button('Remove')).toBeVisible()
    const sent = countSent()
    await letFail({ what: 'lost answer', action: 'UPDATE_PAGE_INFO' })
    // Both failures get used: one by the question right after the lost answer, one by the next
    // press of Done.
    if (times) await letFail({ what: 'status 500', action: 'GET_LINKED_TRANSACTIONS', times })
    await button('Done').click()
    // The first press ends unsure, the second asks in vain and sends nothing, and the third learns
    // that the link is there and leaves. With 0 failures the first press does all of this by
    // itself.
    if (times) {
      await expect.element(page.getByText('may have been saved')).toBeVisible()
      await button('Done').click()
      await expect.element(button('Remove')).not.toBeInTheDocument()
      await button('Done').click()
    }
    await expect.element(page.getByText('Tastings')).toBeVisible()
    expect(sent()).toHaveLength(1)
  },
)

test('the library knows to what a document belongs as soon as it was linked', async () => {
  const library = Object.assign(new ContentLibraryComponent(), { pluginMetadata: { compData: {}, cacheComp: false } })
  document.body.append(library)
  // Looked up anew at each call, because the library replaces its list when it loads again.
  const salt = () => library.sandbox.contentList$.value?.userDocContents.find(({ docId }) => docId === 'SALT')
  await expect.poll(salt).toMatchObject({ REFERENCES: [] })
  library.sandbox.associate(salt()!)
  await page.getByRole('dialog', { name: 'Associate' }).getByText('Sales orders').click()
  await page.getByText('Link a new one').click()
  await expect.poll(() => opened.mock.calls).toHaveLength(1)
  book('SO-09990')
  await expect.poll(linked).toHaveLength(1)
  await button('Done').click()
  await button('Close').click()
  // Closing is what makes the library ask again, as links were sent.
  await expect.poll(salt).toMatchObject({ REFERENCES: [{ refSerDescr: 'Sales orders' }] })
  // This library doesn't hang on the signal of leave, so it has to be ended here.
  library.destroy()
})

test('pages that are being chosen are given up only when their user says so', async () => {
  await associate('Sales orders')
  await page.getByText('Link a new one').click()
  await expect.poll(() => opened.mock.calls).toHaveLength(1)
  book('SO-09995')
  await expect.poll(linked).toHaveLength(1)
  // Once saved and entered again, the link has no action of its own. The choice of pages alone
  // must then be enough for the question.
  await button('Done').click()
  await page.getByText('Sales orders').click()
  await page.getByText('SO-09995').click()
  await page.getByRole('checkbox', { name: 'Page 1' }).click({ force: true })
  // Escape dismisses the popup, which goes through the same question as Close.
  await userEvent.keyboard('{Escape}')
  await page.getByRole('alertdialog').getByRole('button', { name: 'Keep editing' }).click()
  await button('Done').click()
  // Page 1 was taken out of two, so one is left, and it is kept in the list before anything is
  // sent.
  await expect.poll(linked).toEqual([expect.stringMatching(/1 of 2/)])
})

test.each([
  ['comes late', 'late', /2 of 2/],
  ['can’t be had', 'status 500', /0 of 2/],
] as const)('the pages of a new link that only the file knows are waited for; where it %s', async (_, what, pages) => {
  // Two failures cover both attempts to read the file: when the screen opens and again before
  // sending. The link is then saved without pages, hence "0 of 2" later.
  await letFail({ what, ms: 1000, path: 'DocumentHandlerServlet', times: 2 })
  // With 0 pages in its row, the length of the pdf is unknown until the file is read.
  await associate('Sales orders', 0)
  await page.getByText('Link a new one').click()
  await expect.poll(() => opened.mock.calls).toHaveLength(1)
  book('SO-09994')
  await expect.element(button('Remove')).toBeVisible()
  await button('Done').click()
  await expect.element(page.getByText('Tastings')).toBeVisible()
  // The next time the library's row is older than the file.
  leave.abort()
  // An aborted controller can't be used again, and associate() takes its signal from this
  // variable.
  leave = new AbortController()
  // The row now says 1 page where the file has 2, so "0 of 2" can only come from reading the file.
  await associate('Sales orders', 1)
  await expect.poll(linked).toEqual([expect.stringMatching(pages)])
})
