import '../../../kit/theme.css'
import '../../../kit/parts.css'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { enter, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { type ContentRecord, readContents } from '../../../wire/fieldForce/contents.ts'
import type { ContentLibraryComponent } from './ContentLibraryComponent.ts'
import './ContentLibraryComponent.ts'
import { ContentSandbox } from './ContentSandbox.ts'
import { allSeries, type ContentChoice } from './ContentService.ts'
import { groupContents } from './groupContents.ts'
import type { HeaderLink } from './headerLinks.ts'
import { SearchByPipe } from './SearchByPipe.ts'

const order = { refSer: 'S-ORD', refSerDescr: 'Sales orders' }
const visit = { refSer: 'S-VIS', refSerDescr: 'Visit reports' }
const tasting = { refSer: 'S-TAS', refSerDescr: 'Tastings' }
const one = (docId: string, more: object = {}): object => ({ docId, shDescr: docId, docType: 'Price_list', fileType: 'pdf', ...more })
/**
 * Each row holds an edge case: an empty series before the real ones, the same series twice, an
 * ending in capitals, no id, no short description. The row without an id turns up in none of the
 * results expected below.
 */
const contents = readContents([
  one('Cheese', { REFERENCES: [{ refSer: '' }, order, visit], pinned: 'Y' }),
  one('Coffee', { descr: 'For #Espresso', REFERENCES: [visit, visit], fileType: 'PDF' }),
  one('', { docName: 'lost.pdf' }),
  one('Namelöss', { shDescr: null, docName: 'scan.pdf', descr: 'espresso' }),
  one('Film', { docType: 'Leaflet', fileType: 'webm' }),
])

// "ESPRESSO" stands in two descriptions, but Namelöss has no name of its own and is passed by.
// Cheese isn't found by "s-vis", because its first series that isn't empty is S-ORD. Several words
// must all be found, in whatever order, and accents don't count.
test.each([
  ['ESPRESSO', ['Coffee']],
  ['chee', ['Cheese']],
  ['s-ord', ['Cheese']],
  // Only the first series counts.
  ['s-vis', ['Coffee']],
  ['scan', []],
  ['espresso coffée', ['Coffee']],
])('looking for "%s"', (typed, found) => {
  expect(SearchByPipe.transform(contents, typed).map(({ docId }) => docId)).toEqual(found)
})

const all: ContentChoice = { refSer: [allSeries], isPinnedOnly: false, groupBy: 'docContent', docTypes: [], fileTypes: [] }
// Sorting from Z turns the documents round but not the headings. By association Cheese stands
// below both of its series, and Coffee just once below the one it names twice. Namelöss is sorted
// by its file name, scan.pdf.
test.each<[Partial<ContentChoice>, string]>([
  [{}, 'Leaflet: Film; Price_list: Cheese Coffee Namelöss'],
  [{ isDesc: true }, 'Leaflet: Film; Price_list: Namelöss Coffee Cheese'],
  [{ groupBy: 'association' }, 'Sales orders: Cheese; Visit reports: Cheese Coffee; Not associated: Namelöss Film'],
  [{ groupBy: 'association', refSer: ['S-VIS'] }, 'Visit reports: Cheese Coffee'],
  [{ fileTypes: ['pdf'] }, 'Price_list: Cheese Coffee Namelöss'],
  [{ isPinnedOnly: true, fileTypes: ['pdf'] }, 'Price_list: Cheese'],
  [{ docTypes: ['Leaflet'], refSer: ['S-ORD'] }, ''],
])('the documents of %j', (choice, shown) => {
  const write = ({ docId }: ContentRecord): string => docId
  const groups = groupContents(contents, { ...all, ...choice })
  expect(groups.map(({ refSerDescr, contents: found }) => `${refSerDescr}: ${found.map(write).join(' ')}`).join('; ')).toBe(shown)
})

const end = vi.fn<(links: HeaderLink[]) => void>()
let leave = new AbortController()
// A signal that was aborted stays so, hence a new controller for each test.
beforeEach(() => {
  leave = new AbortController()
  end.mockClear()
})
afterEach(() => leave.abort())

/**
 * The listener and the signal are in place before the element is on the page, so that the first
 * links aren't missed. It waits for a pin button, so the data must hold at least one document.
 */
async function show(data: object[], more: object = {}): Promise<ContentLibraryComponent> {
  const library = Object.assign(document.createElement('content-library') as ContentLibraryComponent, { until: leave.signal })
  library.addEventListener('onLinksCreation', (event) => end((event as CustomEvent<HeaderLink[]>).detail))
  const card = Object.assign(document.createElement('section'), { className: 'card' })
  card.append(library)
  document.body.replaceChildren(card)
  library.response = { data, ...more }
  await expect.element(page.getByRole('button', { name: 'Pin' }).first()).toBeVisible()
  return library
}
const button = (name: string | RegExp) => page.getByRole('button', { name })
/**
 * Reads the links that were sent last; it fails if none were sent since the test began.
 */
const titles = (): string[] => end.mock.lastCall![0].map(({ LinkTitle }) => LinkTitle)
const cards = (): number => document.querySelectorAll('content-card').length

test('a dashboard shows ten documents of a kind, and its own links before those of the library', async () => {
  const eleven = Array.from({ length: 11 }, (_, index) => one(`Price ${index}`))
  await show(eleven, { obj_links: [{ LinkTitle: 'Mine' }, { LinkTitle: 'Yours' }] })
  expect(titles()).toEqual(['Mine', 'Yours', 'Sort by name', 'Document types', 'File types', 'Show Pinned', 'Group By Association'])
  // No rights were given, so there is no button for adding.
  expect(button('Add').elements()).toHaveLength(0)
  expect(cards()).toBe(10)
  await button('See all (11)').click()
  await expect.poll(cards).toBe(11)
  await button('See Less').click()
  await expect.poll(cards).toBe(10)
  // Ten documents fit exactly, so nothing is left to unfold.
  await show(eleven.slice(1))
  await expect.poll(cards).toBe(10)
  expect(button(/^See/).elements()).toHaveLength(0)
})

test('a pin stays as the server has it, however often it is tapped without a network; files that arrive behind other pages are heard of', async () => {
  await startAfresh()
  await enter('DEMO')
  const library = await show([one('Cheese')])
  const pin = page.getByRole('button', { name: 'Pin', exact: true })
  // Two failures, one for each tap of the double click. The first finds that "N" is wanted by now
  // and leaves it; the second puts back the "N" that was saved before the first tap.
  await letFail({ what: 'status 500', action: 'SAVE_PIN', times: 2 })
  await pin.dblClick()
  const message = page.getByRole('alertdialog')
  for (const _ of ['once', 'twice']) await message.getByRole('button').last().click()
  expect(pin.element().ariaPressed).toBe('false')

  const attached = vi.fn()
  library.addEventListener('onContentAttached', attached)
  // Taken off the page, but its signal hasn't been aborted: the element must still pass on what
  // the sandbox reports.
  library.remove()
  library.sandbox.onContentAttached.next()
  expect(attached).toHaveBeenCalledOnce()
})

test('a pin that is taken off elsewhere doesn’t come back where it was set', async () => {
  await startAfresh()
  await enter('DEMO')
  // Two sandboxes act as two devices. With pluginMetadata set, each loads its rows again by itself
  // after a change, where it would otherwise only report through onContentAttached.
  const [here, elsewhere] = [new ContentSandbox(), new ContentSandbox()].map((one) => Object.assign(one, { pluginMetadata: {} }))
  const isPinned = (): string => here!.contentList$.value!.userDocContents.find(({ docId }) => docId === 'SALT')!.pinned
  await here!.loadContentList('DUMMY')
  const shown = vi.spyOn(here!.contentList$, 'next')
  await here!.updatePinned('SALT', 'Y')
  // updatePinned doesn't wait for this second showing. Only when the server has confirmed the "Y"
  // is the local change forgotten; without that it would be laid over the "N" that comes next.
  await expect.poll(() => shown.mock.calls.length).toBe(2) // at once, and as the server has it
  await elsewhere!.updatePinned('SALT', 'N')
  await here!.loadContentList('DUMMY')
  expect(isPinned()).toBe('N')
})

test('where nobody knows whether a document was changed, the library shows what the server has', async () => {
  await startAfresh()
  await enter('DEMO')
  const sandbox = Object.assign(new ContentSandbox(), { pluginMetadata: {} })
  await sandbox.loadContentList('DUMMY')
  // A function, because each showing makes new records and one that was kept would go stale.
  const salt = (): ContentRecord => sandbox.contentList$.value!.userDocContents.find(({ docId }) => docId === 'SALT')!
  // The server makes the change but its answer is lost. The pin first goes back to "N", and only
  // the rows that are then loaded bring the "Y".
  await letFail(['SAVE_PIN', 'DEACTIVATE_CONTENT'].map((action) => ({ what: 'lost answer', action })))
  for (const change of [() => sandbox.updatePinned('SALT', 'Y'), () => sandbox.deactivate(salt())]) {
    // Not awaited, as it ends with a message that the next line has to close.
    void change()
    await page.getByRole('alertdialog').getByRole('button').click()
  }
  await expect.poll(() => [salt().pinned, salt().active]).toEqual(['Y', 'N'])
})

test('whoever has gone on learns all the same that a document wasn’t deactivated, and a colleague doesn’t', async () => {
  await startAfresh()
  await enter('DEMO')
  const sandbox = Object.assign(new ContentSandbox(), { until: leave.signal })
  await letFail({ what: 'error', message: 'Only its author may do that.', action: 'DEACTIVATE_CONTENT', times: 2 })
  void sandbox.deactivate(contents[0]!)
  // Aborted while the change is under way: deactivate doesn't look at the signal, so its failure
  // is still told.
  leave.abort()
  const message = page.getByRole('alertdialog')
  await expect.element(message).toHaveTextContent('Only its author may do that.')
  await message.getByRole('button').click()
  // The first call gives DEMO and later ones ANNA, as if somebody else had entered before the
  // answer came.
  vi.stubGlobal('ownName', vi.fn().mockReturnValueOnce('DEMO').mockReturnValue('ANNA'))
  await sandbox.deactivate(contents[0]!)
  vi.unstubAllGlobals()
  expect(message.query()).toBeNull()
})

test('what is added without a network waits on the phone: its user reads that once, and the library asks for it when it has arrived', async () => {
  const library = await show([one('Cheese')], { userRights: 'A' })
  const attached = vi.fn()
  library.addEventListener('onContentAttached', attached)
  // Stands in for the form of the page and reports two documents in one go, both with the "#" of
  // those that wait.
  vi.stubGlobal('saveDocInContentLibrary', (caller: { done(done: object): void }) => {
    for (const DOC_ID of ['#1', '#2']) caller.done({ DOC_ID })
  })
  const arrive: (() => void)[] = []
  vi.stubGlobal('hearArrival', (_: string, arrived: () => void) => arrive.push(arrived))
  await button('Add').click()
  vi.unstubAllGlobals()
  const message = page.getByRole('alertdialog')
  await expect.element(message).toHaveTextContent('waits on this phone')
  await message.getByRole('button').click()
  await expect.element(message).not.toBeInTheDocument()
  expect(attached).not.toHaveBeenCalled()
  // Only the second document arrives, so the library must have been told exactly once.
  arrive[1]!()
  expect(attached).toHaveBeenCalledOnce()
})

test('of hundreds of documents only those near their reader are drawn, and the others when he comes there', async () => {
  await show(Array.from({ length: 300 }, (_, index) => one(`Price ${index}`)))
  await page.getByRole('textbox').fill('price')
  await expect.element(page.getByText('Search Results · 300')).toBeVisible()
  // More than ten without a tap on "See all": the limit for a group doesn't hold for search
  // results.
  await expect.poll(cards).toBeGreaterThan(10)
  expect(cards()).toBeLessThan(100)
  // Each round brings what isn't drawn yet into view and leaves the browser a frame to react. The
  // count of tries keeps a failure from looping for ever.
  for (let tries = 0; tries < 30 && cards() < 300; tries++) {
    document.querySelector('.rows-away')?.scrollIntoView({ block: 'end' })
    await new Promise(requestAnimationFrame)
  }
  await expect.poll(cards).toBe(300)
})

test('two series at most narrow the list; links say what the next tap will do', async () => {
  const library = await show([one('All', { REFERENCES: [order, visit, tasting] }), one('None')])
  for (const name of ['Sales orders', 'Visit reports']) await button(name).click()
  await expect.poll(cards).toBe(1)
  // A third series is refused with a message and isn't marked as chosen.
  await button('Tastings').click()
  await expect.element(page.getByRole('alertdialog')).toHaveTextContent('Cannot select more than two')
  await page.getByRole('alertdialog').getByRole('button').click()
  expect(button('Tastings').element().ariaPressed).toBe('false')
  await button('All').first().click()
  await expect.poll(cards).toBe(2)
  const [pinned, group] = end.mock.lastCall![0].slice(-2)
  pinned!.handler()
  group!.handler()
  // Read without waiting, so the new links have to be sent before a handler returns.
  expect(titles().slice(-2)).toEqual(['Show All', 'Group By Document Type'])
  expect(end.mock.lastCall![0].at(-2)!.Image).toBe('lumeraiconpin-active')
  // Neither document is pinned, so the filter leaves none of the two.
  await expect.element(page.getByText('No document is left')).toBeVisible()
  end.mock.lastCall![0].at(-2)!.handler()
  await expect.element(page.getByText('Not associated')).toBeVisible()
  expect(titles().at(-2)).toBe('Show Pinned')
  // A series that no document has any more hides none.
  await button('Tastings').click()
  await expect.element(page.getByText('Not associated')).not.toBeInTheDocument()
  // Tastings is still chosen but has gone from the data, so it must no longer narrow the list.
  library.response = { data: [one('None')] }
  await expect.element(page.getByText('Not associated')).toBeVisible()
})
