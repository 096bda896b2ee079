import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { foundFile, makeChosenFile } from '../client/collab/documents/adding/ChosenFile.ts'
import { croppedFile } from '../client/collab/documents/adding/croppedFile.ts'
import { uploadDocuments } from '../client/collab/documents/adding/uploadDocuments.ts'
import { ContentPlugin } from '../client/collab/documents/ContentPlugin.ts'
import type { Metadata } from '../client/collab/documents/metadataKeys.ts'
import { findDocuments } from '../client/collab/documents/recordDocuments.ts'
import { totalText } from '../client/collab/documents/usage/drawUsageLog.ts'
import { openDocument } from '../client/collab/documents/viewer/openDocument.ts'
import { arrivals, enter, letFail, startAfresh } from '../standin/server/instructions.ts'
import { makeDocument } from '../wire/documents/documentXml.ts'
import { usageLog } from '../wire/documents/usage.ts'
import { secondEdition } from './secondEdition.ts'
import { getDocUsageLogDetailsWidget } from './usageLogWidget.ts'

beforeEach(async () => {
  localStorage.clear()
  await startAfresh()
  await enter('DEMO')
})

function plugin(metadata: Metadata = {}): ContentPlugin {
  const made = new ContentPlugin(secondEdition)
  // `metadata` comes last, so a test can replace these defaults as well as add to them.
  made.init({ OBJ_NAME: 'sales_order', REF_SERIES: 'S-ORD', REF_ID: 'SO-10000', IS_HOSTED_MODE: true, ...metadata })
  return made
}
const chosen = (name: string, content: string) => makeChosenFile(1, foundFile(new File([content], name, { type: 'image/jpeg' })), '')

test('a profile image and a document that leave at the same time don’t mix; nobody changes the picture of somebody else', async () => {
  // The handler throws on purpose: the uploads below still end with empty lists of failures, so a
  // fault of the page doesn't count as a failed upload.
  const done = vi.fn((_: unknown) => {
    throw new Error('A fault of the page.')
  })
  const picture = plugin({ IS_PROFILE_IMAGE: true, USER_ID: 'DEMO' })
  picture.addHandler(done, 'DONE_HANDLER')
  const run = { documentType: 'Photos' }
  // Both start before either is awaited, so that their handlers and their answers could get mixed
  // up.
  const ends = [uploadDocuments(picture, [chosen('me.jpg', 'face')], run), uploadDocuments(plugin(), [chosen('gate.jpg', 'a gate')], run)]
  expect(await Promise.all(ends)).toEqual([[], []])
  const [[told]] = done.mock.calls as [[{ FILE_URL: string }]]
  expect(Object.keys(told)).toEqual(['FILE_URL'])
  expect(await (await fetch(told.FILE_URL)).text()).toBe('face')
  // The document that arrived has to hold the gate; the face went the way of the profile image and
  // was checked through its own address above.
  const [{ document } = { document: '' }] = (await arrivals()).uploads
  expect(await (await fetch(`/vetra/WebWXPAttachmentServlet?ACTION=GET_DOCUMENT&DOC_ID=${document}`)).text()).toBe('a gate')

  // The session is that of DEMO. The refusal comes back as an entry in the list of failures; the
  // promise itself doesn't reject.
  const other = plugin({ IS_PROFILE_IMAGE: true, USER_ID: 'SINGLE' })
  expect(await uploadDocuments(other, [chosen('me.jpg', 'face')], run)).toMatchObject([{ error: expect.stringContaining('his own') }])
})

test('a document whose server says no more than its id keeps the name of its file', async () => {
  const done = vi.fn()
  const made = plugin()
  made.addHandler(done, 'DONE_HANDLER')
  // The answer has an id and nothing else, so the name and the ending "jpg" that the handler hears
  // can only come from the chosen file.
  await letFail({ what: 'text', action: 'UPLOAD_D0CMENT', message: '<ID Document_Id="D5"/>' })
  await uploadDocuments(made, [chosen('gate.jpg', 'a gate')], { documentType: 'Photos' })
  expect(done).toHaveBeenCalledWith(expect.objectContaining({ DOC_ID: 'D5', FILE_NAME: 'gate.jpg', FILE_TYPE: 'jpg' }))
})

/**
 * Not a string, but an object that turns into one; what reads the metadata has to convert it
 * first.
 */
const constant = (name: string) => ({ toString: () => name })
// In the second row " pdf" is trimmed and put in capitals, and AUDIO falls out because `known.ts`
// leaves it out of this edition's kinds; sorted, IMAGE and PDF remain. In the last row the broken
// list gives no kinds, and the number that isn't one is told in a message.
test.each<[Metadata, string[], string?]>([
  [{ CONTENT_TYPE: constant('IMAGE') }, ['IMAGE']],
  [{ CONTENT_TYPE: ' pdf, IMAGE,AUDIO' }, ['IMAGE', 'PDF']],
  [{ CONTENT_TYPE: '' }, ['IMAGE']],
  [{ CONTENT_TYPE: '["ZIP"]', CONTENTS: undefined, EXTRA_PARAMS: 'null' }, ['ZIP']],
  [{ CONTENT_TYPE: '[PDF', MAX_ALLOWED: 'three' }, [], 'MAX_ALLOWED : "three" is no whole number.'],
])('a document reaches its record, whatever stands before that: %j', async (before, contentTypes, fault) => {
  const made = new ContentPlugin(secondEdition)
  // `before` is spread first, so the keys that name the record are read after the odd ones and
  // can't be replaced by them. The text "null" as link option ends up as an empty one.
  made.init({ ...before, OBJ_NAME: 'sales_order', REF_SERIES: 'S-ORD', REF_ID: 'SO-10000', DOC_LINK_OPT: 'null', IS_HOSTED_MODE: true })
  expect([[...made.settings.contentTypes].sort(), made.settings.linkOption]).toEqual([contentTypes, ''])
  const message = page.getByRole('alertdialog')
  if (fault) await expect.element(message).toHaveTextContent(fault)
  expect(message.elements().length).toBe(fault ? 1 : 0)
  // The message has to go before the upload starts; after that the document arrives under its
  // record in the rows with a fault too.
  if (fault) await message.getByRole('button').click()
  await uploadDocuments(made, [chosen('gate.jpg', 'a gate')], { documentType: 'Photos' })
  expect((await arrivals()).uploads).toMatchObject([{ name: 'gate.jpg', key: 'SO-10000' }])
})

test('several requests that meet a lost session tell it once, and the next one asks again', async () => {
  await letFail({ what: 'session over' })
  // The three requests are under way together when the session is lost. One click on OK has to
  // release them all, and no second dialog may be left behind it.
  const answers = Promise.all([1, 2, 3].map(() => findDocuments(plugin())))
  await page.getByRole('button', { name: 'OK' }).click()
  expect((await answers).length).toBe(3)
  expect(document.querySelector('[role="alertdialog"]')).toBeNull()
  await enter('DEMO')
  expect(await findDocuments(plugin())).toHaveLength(3)
})

test('lists and pictures outlive the page only while the client says whose they are', async () => {
  const kept = (): string[] => Object.keys(localStorage).filter((key) => key.startsWith('attachments_list_'))
  await findDocuments(plugin())
  // No user is noted yet, so the list was fetched but nothing of it was written to the browser's
  // storage.
  expect(kept()).toEqual([])
  localStorage.setItem('userName', 'DEMO')
  await findDocuments(plugin())
  expect(kept()).toContain('attachments_list_<S-ORD><SO-10000>')
  const { store, pictures } = secondEdition
  store.set('attch_data_7', 'photos')
  await pictures.keep('D1', new Blob(['x']), 'IMAGE')
  const found = async (): Promise<unknown[]> => [store.get('attch_data_7'), (await pictures.find('D1'))?.size]
  expect(await found()).toEqual(['photos', 1])
  // From here `notedOwner` gives no user, and `store` and `pictures` read the maps of the page.
  // Those never got these entries, which were set while DEMO was known: the text comes back as
  // null, the picture as undefined.
  localStorage.setItem('signedOut', 'true')
  expect(await found()).toEqual([null, undefined])
})

test('pages that were written for this edition find its keys and kinds, and no others', () => {
  const { keys, contentTypes, fileTypes } = secondEdition
  // The keys end with AUTO_DOWNLOAD, the last one that `known.ts` takes over, so a key added after
  // it in the client's list doesn't change the 46. One put before it does.
  expect([keys.length, keys.at(-1), contentTypes.length, fileTypes.length]).toEqual([46, 'AUTO_DOWNLOAD', 12, 24])
})

test('a page whose own function fails has its documents all the same', async () => {
  Object.assign(window, {
    getGlobalHostUrl() {
      throw new Error('Not ready.')
    },
  })
  // `hostUrl` catches the error, shows it once and goes on with its usual answer, so the list
  // still comes.
  expect(await findDocuments(plugin())).toHaveLength(3)
  await page.getByRole('button', { name: 'OK' }).click()
  // The window outlasts the test; left there, the function would throw in the tests that follow.
  Reflect.deleteProperty(window, 'getGlobalHostUrl')
})

test('in a browser a film has no preview; who may change it can take it out all the same', async () => {
  const left = new AbortController()
  const film = makeDocument({ id: 'ROAST', name: 'From bean to cup.mp4', type: 'mp4' })
  await openDocument(plugin(), { document: film, beside: [film], mode: 'EDIT', until: left.signal })
  await expect.element(page.getByText('No preview available for mp4')).toBeVisible()
  await expect.element(page.getByRole('button', { name: 'Option' })).toBeVisible()
  expect(document.querySelector('video, .film')).toBeNull()
  // Closes the viewer, which is bound to this signal.
  left.abort()
})

test('who has forbidden to swipe has done so for good; the rest holds whatever a page says', () => {
  // `fixed` in the edition wins over the mode and the swiping that the page asks for, and required
  // descriptions are among the things that the edition can't do.
  const made = plugin({ PLUGIN_MODE: 'MANUAL', SWIPE_NAVIGATION: false, DESCRIPTION_REQUIRED: '2' })
  expect(made.settings).toMatchObject({ pluginMode: 'AUTO', canSwipe: true, description: 'optional' })
  made.disableSwipeNavigation()
  // Only `disableSwipeNavigation` turns swiping off, and a later `init` doesn't bring it back.
  made.init({ SWIPE_NAVIGATION: true })
  expect(made.settings.canSwipe).toBe(false)
})

/** A web view writes what it can: a picture, or nothing. */
const cropperOf = (width: number) => {
  // A canvas of width 0 has no pixels to write, which makes the row that expects no file at all.
  const canvas = Object.assign(document.createElement('canvas'), { width, height: width })
  return { getCroppedCanvas: () => canvas } as unknown as Parameters<typeof croppedFile>[0]
}
// Browsers write PNG where they can't write the type asked for. A GIF therefore comes out as
// image/png, and its name has to follow: "gate.gif" becomes "gate.png".
test.each([
  ['gate.jpg', 'image/jpeg', 2, 'gate.jpg image/jpeg'],
  ['gate.gif', 'image/gif', 2, 'gate.png image/png'],
  ['gate', '', 2, 'gate.png image/png'],
  ['gate.jpg', 'image/jpeg', 0, undefined],
])('what is cut out of %s (%s) has the ending of what it is', (name, type, width, expected) => {
  const cut = croppedFile(cropperOf(width), new File(['.'], name, { type }))
  expect(cut && `${cut.name} ${cut.type}`).toBe(expected)
})

test('the log of viewings: a caller hears why he doesn’t get it', async () => {
  // Collects the arguments as they come, so their number is checked too: null and the element when
  // it works, the error alone when it doesn't.
  const ask = (): Promise<unknown[]> =>
    new Promise((heard) => getDocUsageLogDetailsWidget(secondEdition, ['ROAST'], '', (...said) => heard(said)))
  const [, element] = (await ask()) as [null, HTMLElement]
  expect(element.textContent).toContain('From bean to cup.mp4')
  for (const what of ['status 500', 'data error'] as const) {
    await letFail({ what, action: 'GET_DOC_USAGE_DATA' })
    expect(await ask()).toEqual([expect.any(Error)])
  }
  // Times are in milliseconds. A second that has begun doesn't count: 59,999 gives 59, not 60.
  expect([59_999, 125_000].map(totalText)).toEqual(['59 sec', '2.5 min'])
  // A player that was killed leaves no end.
  const viewing = { USER_NAME: 'A', START_TIME: 1000, END_TIME: 5000, TOTAL_TIME: 4000 }
  // `JSON.stringify` leaves out a key that is undefined, so the first viewing arrives without
  // END_TIME and is dropped; one of the two remains.
  expect(usageLog.read(JSON.stringify({ DATA: [{ ...viewing, END_TIME: undefined }, viewing] }))).toHaveLength(1)
})
