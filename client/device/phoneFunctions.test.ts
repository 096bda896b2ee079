/*
 * Tries functions that pages call on the phone: choosing and sending files, scanning, reporting
 * positions, GPS settings and the wording of alerts. Each test starts from a newly opened start
 * page. Plugins answer with what the test puts into `phone.answers`, either a value or a function
 * that throws, and the outcome is read from the result, the dialog or the request sent.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { device } from '../../bridges/phone/device.ts'
import { phone } from '../../standin/phone/phone.ts'
import { enter } from '../../standin/server/instructions.ts'
import { openStartPage } from '../../tools/openStartPage.ts'
import { sendChosenFile } from '../../wire/documents/chosenFile.ts'
import { ask } from '../core/requests/ask.ts'
import { session } from '../core/session.ts'
import { checkGpsShowSetting } from './checkGpsShowSetting.ts'
import { multipleImageSelect, pickFiles } from './files/chooseFiles.ts'
import { saveFile } from './files/files.ts'
import { getGeoFenceRecord } from './getGeoFenceRecord.ts'
import { alertText } from './nativeAlert.ts'
import { scanBarcode } from './scanBarcode.ts'

const dialog = page.getByRole('alertdialog')
const own = window as unknown as Record<string, unknown>

beforeEach(openStartPage)

test('chosen files come one by one, also with a comma in a name, and none when the user has changed his mind', async () => {
  // The comma would cut the first name in two if addresses were joined into one text and split
  // again.
  const addresses = [await saveFile(new Blob(['1']), 'chosen', 'jam, 3 kg.jpg'), await saveFile(new Blob(['2']), 'chosen', 'b.jpg')]
  phone.answers['ChooseFiles.select'] = addresses
  expect((await pickFiles()).map(({ name }) => name)).toEqual(['jam, 3 kg.jpg', 'b.jpg'])
  // What lies in a cloud can be chosen without being there.
  phone.answers['ChooseFiles.select'] = ['file:///cloud/a.jpg', ...addresses]
  // Both ways of choosing leave out the file that can't be read, name it in a dialog and still
  // return the others. The dialog is closed in each round, so that the next one can't pass by
  // finding the old one.
  for (const choose of [pickFiles, () => multipleImageSelect(5)]) {
    expect((await choose()).map(({ name }) => name)).toEqual(['jam, 3 kg.jpg', 'b.jpg'])
    await expect.element(dialog).toHaveTextContent('a.jpg')
    await dialog.getByRole('button').click()
  }
  phone.answers['ChooseFiles.select'] = []
  expect(await multipleImageSelect(5)).toEqual([])
  // iOS has a picker of its own.
  const getPictures = vi.fn((done: (chosen: string[]) => void) => done(addresses.slice(1)))
  // This picker hands its choice to a callback and takes its options as the last argument. It
  // gives only the second address, so the result can't have come from the plugin above.
  own.imagePicker = { getPictures }
  expect((await multipleImageSelect(5)).map(({ name }) => name)).toEqual(['b.jpg'])
  expect(getPictures.mock.lastCall?.at(-1)).toEqual({ maximumImagesCount: 5 })
})

test('a chosen file goes to the server under its name, and an empty one is refused', async () => {
  await enter('DEMO')
  const moved = vi.fn()
  const send = (content: string, name: string) => ask(sendChosenFile, { file: new File([content], name) }, { moved })
  expect(await send('x'.repeat(2000), 'archive.tar.gz')).toMatchObject({ kind: 'reply' })
  const [sent, of] = moved.mock.lastCall!
  // At the end as much has been sent as there is to send. The total is above the 2000 characters
  // of content because the form around them counts, too.
  expect([sent, of > 2000]).toEqual([of, true])
  expect(await send('', 'price list.pdf')).toMatchObject({ kind: 'refused', message: '"price list.pdf" is empty.' })
  // The form starts with the name and the extension, cut at the last dot; without a dot the whole
  // name serves as both.
  const names = (name: string) => [...(sendChosenFile.content!({ file: new File([], name) }) as FormData).values()].slice(0, 2)
  expect(['archive.tar.gz', 'README'].map(names)).toEqual([
    ['archive.tar', 'gz'],
    ['README', 'README'],
  ])
})

test.each(['ANDROID', 'IOS'] as const)('a code is read on %s, and a camera that fails says so', async (platform) => {
  session.device.platform = platform
  phone.answers['BarcodeScanner.scan'] = { text: 'LOT-17' }
  expect(await scanBarcode()).toBe('LOT-17')
  // The plugin fails with a plain text, not with an Error.
  const fail = (reason: string) => () => {
    throw reason
  }
  // A reason with "cancel" in it is the user's own choice: no result, and no alert.
  phone.answers['BarcodeScanner.scan'] = fail('cancelled')
  expect(await scanBarcode()).toBeUndefined()
  phone.answers['BarcodeScanner.scan'] = fail('No light')
  // Not awaited yet: the scan ends only when its alert is closed, so waiting here would never get
  // to the button.
  const end = scanBarcode()
  await expect.element(dialog).toHaveTextContent('Scanning failed: No light')
  await dialog.getByText('OK').click()
  expect(await end).toBeUndefined()
})

test('what the phone has noted of its way goes to the server once, unless there is nothing', async () => {
  device.uuid = 'phone-1'
  const sent = vi.spyOn(globalThis, 'fetch').mockImplementation(async () => new Response('true'))
  await getGeoFenceRecord('false', 'timer')
  // The ampersand would end RESULT early if the records went into the address unescaped. One
  // request in the list below also proves that 'false' sent none.
  await getGeoFenceRecord('[{"at":"Århus & more"}]', 'timer')
  const addresses = sent.mock.calls.map(([url]) => new URL(String(url), location.href).searchParams)
  // The real `fetch` is back before the comparison, so a failure there can't leave the replacement
  // to later tests.
  sent.mockRestore()
  expect(addresses.map((one) => [one.get('ACTION'), one.get('RESULT'), one.get('DEVICEID'), one.get('UPDATE_SOURCE')])).toEqual([
    ['STORE_GPSTRACKING_RECORDS', '[{"at":"Århus & more"}]', 'phone-1', 'timer'],
  ])
})

// The phone answers 'shown' in both cases, so the `true` for option 1 can't be its answer.
test.each([
  ['1', true],
  ['2', 'shown'],
])("position option %s: the phone's settings are %s", async (option, outcome) => {
  phone.answers['GpsTracking.showGPSSettings'] = 'shown'
  session.position.GEO_POS_OPTION = option
  expect(await checkGpsShowSetting()).toBe(outcome)
})

// A title with two colons or more gives what follows the second one; if that is empty, the message
// stands alone without "Description : ". With no title, the message is cut at its first colon
// only, which keeps 14:00 whole. The word "undefined" counts as no message.
test.each([
  ['Error : VTCHK1 : Not possible', 'Stocktaking until 14:00', 'Not possible\nStocktaking until 14:00'],
  ['Error : VTCHK1 :', 'Description : Stocktaking', 'Stocktaking'],
  [null, 'Description : Stocktaking until 14:00', 'Stocktaking until 14:00'],
  ['Error', 'undefined', ''],
])('an alert of a page with the title "%s" and the message "%s"', (title, message, shown) => {
  expect(alertText(title, message)).toBe(shown)
})
