/*
 * Plays a user who picks files, presses Done and then signs out, gives files up or meets an error,
 * in a browser against a test server. `choose` opens the form and `pick` fills its file input;
 * `letFail` makes the server slow or unwilling before Done is pressed. What is checked comes from
 * two sides: `arrivals` tells what the server got, and the stubbed `uploadStatus` collects in
 * `files` what the upload panel would hear.
 */
import '../../../../kit/parts.css'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { openEntries } from '../../../../kit/openEntries.ts'
import { arrivals, enter, letFail, startAfresh } from '../../../../standin/server/instructions.ts'
import { openStartPage } from '../../../../tools/openStartPage.ts'
import { type AttachedDocument, makeDocument } from '../../../../wire/documents/documentXml.ts'
import { readUploadStatus, type UploadEntry } from '../../../../wire/documents/uploadStatus.ts'
import { ContentPlugin } from '../ContentPlugin.ts'
import { mainEdition } from '../mainEdition/mainEdition.ts'
import { openForm } from '../openForm.ts'
import { drawAddForm } from './drawAddForm.ts'
import { abortUpload } from './uploadBeside.ts'

/** How each file fares, as the panel hears it last. */
const files = new Map<string, UploadEntry>()
const button = (name: string | RegExp) => page.getByRole('button', { name })
const photo = (name: string): File => new File(['x'.repeat(10)], name, { type: 'image/jpeg' })
const states = (): string[] =>
  [...files.values()].map(
    ({ name, uploadSuccessful, uploadingAborted }) => `${name} ${uploadSuccessful ? 'arrived' : uploadingAborted ? 'gone' : 'on its way'}`,
  )

beforeEach(async () => {
  openStartPage()
  await startAfresh()
  await enter('DEMO')
  vi.stubGlobal('uploadStatus', (status: string) => {
    const { file } = readUploadStatus(status)
    // Each report replaces the last one of the same name. Nothing empties the map between tests,
    // and a name that comes again keeps its place in it.
    files.set(file.name, file)
  })
})
afterEach(() => vi.unstubAllGlobals())

async function choose(names: string[], replaced?: AttachedDocument): Promise<ContentPlugin> {
  const plugin = new ContentPlugin(mainEdition)
  plugin.init({
    OBJ_NAME: 'content_library',
    REF_SERIES: 'COLPST',
    REF_ID: 'TRD',
    DOC_TYPE: 'Leaflet',
    IS_HOSTED_MODE: true,
    IS_CLM: true,
    CACHE_OPT: 'Y',
  })
  openForm(drawAddForm(plugin, replaced))
  await pick(names)
  return plugin
}

async function pick(names: string[]): Promise<void> {
  await expect.element(button(/Select File/).first()).toBeVisible()
  const input = document.querySelector<HTMLInputElement>('#fileInput')!
  // A real click would open the browser's file chooser, which the page can't fill. Assigning
  // `files` fires no event either, so `change` is dispatched by hand.
  vi.spyOn(input, 'click').mockImplementation(() => {
    const given = new DataTransfer()
    for (const name of names) given.items.add(photo(name))
    input.files = given.files
    input.dispatchEvent(new Event('change'))
  })
  await button(/Select File/)
    .first()
    .click()
}

test('who signs out while documents leave is asked, and none goes in the name of the next one', async () => {
  await choose(['a.jpg', 'b.jpg'])
  await letFail({ what: 'late', ms: 600, action: 'UPLOAD_D0CMENT' })
  await button('Done').click()
  await expect.poll(async () => (await arrivals()).uploads.length).toBe(1)
  expect(openEntries()).toHaveLength(1)
  await openEntries()[0]?.abort?.()
  await enter('SINGLE')
  // `left` stops only files whose turn hasn't come: a.jpg runs on to its late answer, and the
  // entry is released after that. So this has to poll, and b.jpg is never sent.
  await expect.poll(() => openEntries()).toEqual([])
  expect((await arrivals()).uploads.map(({ name, by }) => `${name} ${by.user}`)).toEqual(['a.jpg DEMO'])
  expect(document.querySelector('.addDocuments')).toBe(null)
})

test('new documents of the library leave beside the work; one is given up, and with one that fails the form comes back', async () => {
  await choose(['a.jpg', 'b.jpg', 'c.jpg', 'd.jpg'])
  await letFail({ what: 'late', ms: 600, action: 'UPLOAD_D0CMENT' })
  // `after: 2` lets two uploads through. b.jpg is given up before its turn and never counts, so
  // these are a.jpg and c.jpg, and d.jpg meets the error.
  await letFail({ what: 'error', action: 'UPLOAD_D0CMENT', message: 'No room today', after: 2 })
  await button('Done').click()
  expect(document.querySelector('.addDocuments')).toBe(null)
  expect(states()).toEqual(['a.jpg on its way', 'b.jpg on its way', 'c.jpg on its way', 'd.jpg on its way'])
  abortUpload(files.get('b.jpg')!.id)
  // The server has been told of the first one already: that one arrives all the same.
  await expect.poll(() => files.get('a.jpg')?.completed).toBeGreaterThan(0)
  abortUpload(files.get('a.jpg')!.id)
  await expect.element(page.getByRole('alertdialog')).toHaveTextContent('1 file(s) failed to upload ! No room today')
  await page.getByRole('alertdialog').getByRole('button').first().click()
  expect([...document.querySelectorAll('.fileInfo strong')].map((name) => name.textContent)).toEqual(['d.jpg'])
  expect((await arrivals()).uploads.map(({ name }) => name)).toEqual(['a.jpg', 'c.jpg'])
  // b.jpg was skipped in the loop, which reports neither arrival nor failure for a file given up,
  // so its last news is still the first. d.jpg is among the failures and gets `uploadingAborted:
  // 1`.
  expect(states()).toEqual(['a.jpg arrived', 'b.jpg on its way', 'c.jpg arrived', 'd.jpg gone'])
  await button('Add').click()
  await pick(['e.jpg'])
  for (const place of [0, 1]) await button('Advanced options').nth(place).click()
  await page.getByText('Allow download').last().click()
  // The switches belong to one file each: turning on that of e.jpg leaves the one of d.jpg off.
  expect(
    page
      .getByRole('switch')
      .elements()
      .map((one) => (one as HTMLInputElement).checked),
  ).toEqual([false, true])
  await button('Done').click()
  await expect.poll(() => files.get('e.jpg')?.uploadSuccessful).toBe(true)
})

test('of two documents that take the place of one the second is new, also when it has to be sent again', async () => {
  const done = vi.fn()
  const plugin = await choose(['a.jpg', 'b.jpg'], makeDocument({ id: 'OLD', name: 'old.jpg', type: 'jpg' }))
  plugin.onDone = ({ action, document }) => done(`${action} ${document?.name}`)
  // a.jpg arrives and uses up the replacement; b.jpg fails and goes back to the form. Sent again,
  // it must be an ADD, or it would claim the place that a.jpg has already taken.
  await letFail({ what: 'error', action: 'UPLOAD_D0CMENT', message: 'No room today', after: 1 })
  await button('Done').click()
  await page.getByRole('alertdialog').getByRole('button').first().click()
  await button('Done').click()
  await expect.poll(() => done.mock.calls.flat()).toEqual(['REPLACE a.jpg', 'ADD b.jpg'])
})
