/*
 * Tries the places in a browser against a test server, mostly through MyPlaces without a screen,
 * once through the whole component, and once through the fences alone. A test signs in and loads
 * with begin, then uses letFail to say how the server shall answer a certain action, and checks
 * what has become of the records. Calls that lead to a message are started without await, so that
 * the test can go on to close it. Many checks rely on records keeping their identity: a place held
 * from the start shows what later happens to it.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { enter, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { allPlaces, type GeofenceEntry, type PlaceRecord } from '../../../wire/fieldForce/places.ts'
import { mapGeofenceListReply, mapGeofenceReply } from './geofences.ts'
import { MyPlaces } from './MyPlaces.ts'
import { PlaceTimeEntityComponent } from './PlaceTimeEntityComponent.ts'

afterEach(async () => {
  // Stubbed globals and the spy on fetch would reach into the next test. They go first, so the
  // server is reset without them.
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
  await startAfresh()
})

/**
 * Without a dialog this is an empty text, which lets a test check that no message stands.
 */
const message = (): string => document.querySelector('[role=alertdialog]')?.textContent?.trim() ?? ''
async function closeMessage(says: string): Promise<void> {
  // The dialog comes some time after the call that causes it, so it is waited for. A part of its
  // text is enough.
  await expect.poll(message).toContain(says)
  document.querySelector<HTMLElement>('[role=alertdialog] button')!.click()
}

/**
 * Each call makes a list of its own and loads it, so a second one in the same test shows what the
 * server really has, not what the first remembers.
 */
async function begin(user = 'DEMO'): Promise<MyPlaces> {
  await enter(user)
  const my = new MyPlaces(() => {}, new AbortController().signal)
  await my.load()
  return my
}
/**
 * Looks for the present name: after a change a place is found under its new one, even before it is
 * saved.
 */
const named = (my: MyPlaces, name: string): PlaceRecord => my.list.ptes.find(({ descr }) => descr === name)!
/**
 * There is no position in it on purpose of the first save, which has to stop for want of one.
 */
const customer = { entityCode: 'C1008', entityDescr: 'Épicerie', descr: 'Ramp' }

test('places come in the order of their keys; a time without a zone is UTC, one without a description is listed, and one that can’t be read costs only itself', () => {
  const place = (descr?: string | null, pteId?: string): string =>
    JSON.stringify({ pteId, descr, addDate: '2019-05-10 12:30:00', chgDate: '2019-05-10T12:30:00Z' })
  // The keys are out of order here, and 2, 5, 10, 11, b are expected. Of the five, 11 with its
  // null description is the one that can't be read, while 5 has no description at all and is
  // listed with an empty one. The last loses its outer spaces and keeps the two inside.
  const reply = { status: { b: place('  the  last '), 10: place('second'), 5: place(), 11: place(null, 'P-11'), 2: place('first') } }
  const { places } = allPlaces.read(JSON.stringify(reply))
  expect(places.map(({ descr }) => descr)).toEqual(['first', 'second', '', 'the  last'])
  expect(places.map(({ addDate }) => addDate.toISOString())).toEqual(Array(4).fill('2019-05-10T12:30:00.000Z'))
  // An answer without content is an empty list, not an error.
  for (const nothing of ['', 'null']) expect(allPlaces.read(nothing).places).toEqual([])
})

test('a new place is saved once, also where the answer was lost; until then it stays, whatever happens to others', async () => {
  const my = await begin()
  const count = my.list.ptes.length
  const place = my.addNewEntry()!
  // The first new place is still unsaved, so there is no second.
  expect(my.addNewEntry()).toBe(undefined)
  await closeMessage('Please save previously added entry first...')
  my.change(place, customer)
  void my.savePteData(place)
  await closeMessage('on the map first')
  my.change(place, { geoPos: '45.764,4.836' })
  my.change(named(my, 'Office'), { descr: 'Ramp 2' })
  await my.deletePteData(named(my, 'Back door'))
  // One place was added and one deleted, so the count is as before. The new place is still the
  // same object, and the renamed one has kept its customer.
  expect([my.list.ptes.length, named(my, 'Ramp'), named(my, 'Ramp 2').entityCode]).toEqual([count, place, 'C1001'])

  // Neither the answer comes nor the list: whether the server has it is found out before it is sent again.
  await letFail({ what: 'lost answer', action: 'SAVE_PLACE' })
  await letFail({ what: 'status 500', action: 'GET_PLACES' })
  void my.savePteData(place)
  await closeMessage('it may have worked all the same')
  // No key has come back, so the place still counts as new here, whatever the server did.
  expect(place.pteId).toBe(undefined)
  // Name and position now differ from what was sent, the position by a ten-millionth of a degree.
  // The next save must not make a second place of it all the same.
  my.change(place, { descr: 'New ramp', geoPos: '45.7640001,4.836' })
  // Two saves at once, as from a double click, must also end in one place.
  await Promise.all([my.savePteData(place), my.savePteData(place)])
  const again = await begin()
  // The pattern fits both "Ramp" and "New ramp", so a leftover from the first attempt would show
  // up. "Ramp 2" doesn't end that way and stays out.
  expect(again.list.ptes.filter(({ descr }) => /ramp$/i.test(descr)).map(({ descr }) => descr)).toEqual(['New ramp'])
})

test('a saved place keeps what the answer doesn’t repeat, and a changed one its change where the list comes without it', async () => {
  const my = await begin()
  const count = my.list.ptes.length
  const [office, door] = [named(my, 'Office'), named(my, 'Back door')]
  const { pteId, entityCode, geoPos } = office
  my.change(office, { descr: 'Office 2' })
  // The status is itself a JSON text inside the JSON answer. It leaves out customer code and
  // position and has null for the customer's name; readSaved must fill these from what was sent.
  const status = JSON.stringify({ pteId, descr: 'Office 2', entityDescr: null })
  await letFail({ what: 'text', action: 'SAVE_PLACE', message: JSON.stringify({ status, geofence: [] }) })
  await my.savePteData(office)
  expect([office, my.list.isChanged(office)]).toEqual([expect.objectContaining({ descr: 'Office 2', entityCode, geoPos }), false])
  my.change(door, { descr: 'Rear door' })
  // This list is blank. Unchanged places go, but the door has an unsaved change and must stay.
  await letFail({ what: 'text', action: 'GET_PLACES', message: ' ' })
  await my.load()
  expect(my.list.ptes).toEqual([door])
  // A list that was asked for before the save is older than that.
  await letFail({ what: 'late', ms: 500, action: 'GET_PLACES' })
  const fetched = vi.spyOn(globalThis, 'fetch')
  const loading = my.load()
  // Only when the request for the list is on its way may the save begin; otherwise the list
  // wouldn't be the older of the two.
  await expect.poll(() => fetched.mock.calls.length).toBe(1)
  await my.savePteData(door)
  await loading
  // The late list doesn't bring back the old name, and all other places are there again after the
  // blank one.
  expect([door.descr, my.list.ptes.length]).toEqual(['Rear door', count])
})

// With a lost answer the server has done the work and nobody hears of it; with an error page it
// hasn't. The client sees no result in either case, so the list has to decide.
test.each([
  ['was saved', 'lost answer', 'Office 2'],
  ['wasn’t saved', 'error page', 'Office'],
] as const)('where nobody knows what has become of a place, the server is asked: it %s', async (_, what, known) => {
  const my = await begin()
  const [office, door] = [named(my, 'Office'), named(my, 'Back door')]
  my.change(office, { descr: 'Office 2' })
  await letFail([
    { what, action: 'SAVE_PLACE' },
    { what, action: 'DELETE_PLACE' },
  ])
  const isSaved = known === 'Office 2'
  void my.savePteData(office)
  await closeMessage('it may have worked all the same')
  // If the list shows the new name, the change is settled; if not, it is still open and can be
  // saved again.
  await expect.poll(() => my.list.isChanged(office)).toBe(!isSaved)
  void my.deletePteData(door)
  await closeMessage('it may have worked all the same')
  await expect.poll(() => my.list.ptes.includes(door)).toBe(!isSaved)
  // Dropping changes returns to what the server has: "Office 2" where the save had worked,
  // "Office" where it hadn't.
  my.dropChanges()
  expect(office.descr).toBe(known)
})

test('a place that the server doesn’t know any more leaves the list once the server has said so', async () => {
  const my = await begin()
  const door = named(my, 'Back door')
  // The place is deleted, but neither the answer nor the list says so, and it stays in sight.
  await letFail([
    { what: 'lost answer', action: 'DELETE_PLACE' },
    { what: 'status 500', action: 'GET_PLACES' },
  ])
  void my.deletePteData(door)
  await closeMessage('it may have worked all the same')
  await letFail({ what: 'error', message: 'There is no such place.', action: 'DELETE_PLACE' })
  void my.deletePteData(door)
  await closeMessage('There is no such place.')
  // The refusal is the proof that it is gone, so now it leaves the list.
  await expect.poll(() => my.list.ptes.includes(door)).toBe(false)
})

test('who may only look opens nothing and adds nothing; a lost session leaves all places in sight', async () => {
  const looking = await begin('NEWER')
  void looking.setOpenExpansionId(named(looking, 'Office'))
  await closeMessage('Not authorized to edit')
  expect([looking.selectedPte, looking.list.mayAdd]).toEqual([undefined, false])

  const my = await begin()
  const count = my.list.ptes.length
  const lose = async (): Promise<void> => {
    // This status is how the server says that the session is over. It must not be taken for an
    // empty list.
    await letFail({ what: 'text', message: '{"status":"error"}', action: 'GET_PLACES' })
    await my.load()
  }
  void lose()
  await closeMessage('Session timeout...')
  // Around the component the client tells its user, and leads him to the login.
  const signedOut = vi.fn()
  // With this function on the page MyPlaces shows no message of its own: it is called once, and
  // the dialog stays away.
  vi.stubGlobal('componentSignedOut', signedOut)
  await lose()
  expect([signedOut.mock.calls.length, message(), my.list.ptes.length]).toEqual([1, '', count])
  vi.stubGlobal('askedBy', async () => ({ user: 'DEMO', standing: 'turned away' }))
  await my.load()
  expect([message(), my.list.ptes.length]).toEqual(['', count])
})

test('a place that is a customer’s again by the time the user’s own name comes stays the customer’s', async () => {
  const my = await begin()
  const place = my.addNewEntry()!
  my.change(place, { entityType: 'H' })
  // The promise is kept instead of awaited, so that the type can change back while the name is
  // still being fetched.
  const late = my.entityChange(place)
  my.change(place, { entityType: 'C', ...customer })
  await late
  expect(place).toMatchObject({ entityCode: 'C1008', descr: 'Ramp' })
  // The position is given here so that the save below isn't stopped for lack of one.
  my.change(place, { entityType: 'H', geoPos: '45.764,4.836' })
  await letFail({ what: 'status 500', action: 'GET_USER_INFO' })
  void my.entityChange(place)
  await closeMessage('The connection to the server failed.')
  // Saving asks for his name once more.
  await my.savePteData(place)
  expect(place).toMatchObject({ pteId: expect.any(String), entityDescr: 'Renée Martin', descr: 'Ramp', locationType: 'H' })
})

test('customers that couldn’t be had are asked for again; a screen that is shown again has what is new since', async () => {
  await enter('DEMO')
  // Fails at once at first; later the same mock is given rows, so the component itself is never
  // rebuilt.
  const customers = vi.fn((_: object, _done: (name: string, rows: object) => void, failed: () => void) => failed())
  vi.stubGlobal('callDataModel', customers)
  const screen = Object.assign(new PlaceTimeEntityComponent(), { pluginMetadata: { compData: {}, cacheComp: false } })
  document.body.replaceChildren(screen)
  // The banner with "Try again" is part of the form, so a place must be open before it can be
  // clicked.
  await page.getByRole('button', { name: 'Add New' }).click()
  customers.mockImplementation((_, done) => done('', [{ strg_code: 'C1', strg_name: 'Fish & Co', locality_descr: 'Esbjerg' }]))
  await page.getByRole('button', { name: 'Try again' }).click()
  await page.getByLabelText('Entity Name').fill('fish')
  await expect.element(page.getByRole('option', { name: 'Fish & Co' })).toBeVisible()
  // The client keeps the screen, and shows it again.
  screen.remove()
  // A second list changes the server while the screen is away, and the screen can learn of it only
  // by loading again.
  const elsewhere = await begin()
  elsewhere.change(named(elsewhere, 'Office'), { descr: 'Head office' })
  await elsewhere.savePteData(named(elsewhere, 'Head office'))
  customers.mockImplementation((_, done) => done('', [{ strg_code: 'C2', strg_name: 'Fish & Daughters', locality_descr: 'Esbjerg' }]))
  // New metadata is what makes the screen load; putting the element back into the page wouldn't do
  // it.
  screen.setPluginMetadata({ compData: {}, cacheComp: true })
  document.body.append(screen)
  await expect.element(page.getByText('Head office')).toBeVisible()
  await page.getByLabelText('Entity Name').fill('fish')
  await expect.element(page.getByRole('option', { name: 'Fish & Daughters' })).toBeVisible()
  // Removing it isn't enough: as shown above, a removed screen can come back.
  screen.destroy()
  screen.remove()
})

// A list needs the images of all its entries, a saved place that of its first alone. The name
// "none" has no picture, and one such entry keeps the whole list from the phone.
test.each([
  { what: 'all of a list', read: mapGeofenceListReply, images: ['place', 'tag'], expected: [true, true] },
  { what: 'the first of a saved place', read: mapGeofenceReply, images: ['place', 'tag'], expected: [true, false] },
  { what: 'none, where one fails', read: mapGeofenceListReply, images: ['place', 'none', 'tag'], expected: undefined },
])('fences go to the phone with their images: $what', async ({ read, images, expected }) => {
  const taken = vi.fn()
  // The host address and the plugin together make findPhone find a device. Without them the answer
  // would be that this device can't do it.
  vi.stubGlobal('getQVHostURL', () => location.origin)
  vi.stubGlobal('plugins', { syncgeofence: { syncgeofence: taken } })
  const geofence = images.map((name): GeofenceEntry => ({ XMLData: { imgURL: `/vetra/images/menuImages/mob/${name}.png`, title: name } }))
  const registered = vi.fn()
  read({ status: 'success', geofence }, registered)
  if (!expected) {
    // First the problem has to be reported; only then does it mean something that the phone was
    // not called.
    await expect.poll(() => registered.mock.calls).toEqual([[expect.stringContaining('doesn’t know these places')]])
    return expect(taken).not.toHaveBeenCalled()
  }
  await expect.poll(() => taken.mock.calls).toHaveLength(1)
  const [action, entries] = taken.mock.calls[0] as [string, GeofenceEntry[]]
  // An image that was put in is plain Base64 and decodes to text starting with "<svg". One left as
  // an address, such as "/vetra/images/menuImages/mob/tag.png", fails the pattern by its dot and
  // gives false before atob could throw on it.
  expect([action, ...entries.map(({ XMLData }) => /^[\w+/]+=*$/.test(XMLData.imgURL) && atob(XMLData.imgURL).startsWith('<svg'))]).toEqual([
    'syncgeofence',
    ...expected,
  ])
})
