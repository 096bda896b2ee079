/*
 * Sends window messages as pages around the client would and checks which of them open an object
 * or save a file. A message passes only if its origin is that of the host address in the session,
 * which is set afresh before each test. Opening and saving go on after the event has been
 * dispatched, so the tests poll for the results.
 */
import { beforeEach, expect, test } from 'vitest'
import { offerNamespace } from '../../bridges/pages/window.ts'
import { heldRequests } from '../../client/core/requests/heldRequests.ts'
import { addScreens, type Screens } from '../../client/core/screens.ts'
import { session } from '../../client/core/session.ts'
import { getFileEntry } from '../../client/device/files/files.ts'
import { phone } from '../../standin/phone/phone.ts'
import { offerClientFunctions } from '../functions/clientFunctions.ts'
// Loaded on first use; a busy machine takes longer for that than the tests wait.
import '../functions/downloadFile.ts'
import '../functions/openObjects.ts'
import { hearWindowMessages } from './windowMessages.ts'

const server = 'https://orders.tornholm.example'
const opened: Screens['object'][] = []

addScreens({
  object: async () => ({
    open(_, what) {
      opened.push(what)
      return { enter() {} } as never
    },
  }),
})
offerClientFunctions()
offerNamespace()
hearWindowMessages()

beforeEach(() => {
  // The slash at the end does no harm, since only the origin of this address is compared.
  session.server.hostUrl = `${server}/`
  // Empties the list in place and leaves a single entry, against which the names in the messages
  // are looked up.
  session.objects.splice(0, Number.POSITIVE_INFINITY, { name: 'Sales_Order', type: 'T', title: 'Sales orders', id: 'menu' })
  opened.length = 0
})

const send = (data: unknown, origin = server): boolean => dispatchEvent(new MessageEvent('message', { data, origin }))

// The parts are values, id, name, type and title. "sales_order" with "t" finds the menu entry
// despite its small letters and takes over its name and title. With type W nothing fits, so the
// message's own name and title are used.
test.each([
  {
    what: 'an entry of the explorer',
    message: 'site=S1~~7~~sales_order~~t~~Order',
    name: 'Sales_Order',
    title: 'Sales orders',
    wizard: 'site=S1',
  },
  { what: 'another type', message: '~~7~~sales_order~~W~~Order', name: 'sales_order', title: 'Order', wizard: '' },
  { what: 'what has no type', message: 'site=S1~~7~~sales_order', name: 'Sales_Order', title: 'Sales orders', wizard: 'site=S1' },
])('a page of the server opens $what', async ({ message, name, title, wizard }) => {
  send(message)
  await expect.poll(() => opened).toMatchObject([{ object: { name, title }, wizard }])
})

// The scheme belongs to the origin, so http is refused where the server has https. "null" is what
// a sandboxed frame sends as its origin.
test.each(['https://elsewhere.example', 'http://orders.tornholm.example', 'null'])('nobody listens to %s', async (origin) => {
  send('~~1~~stolen~~T~~Order', origin)
  // Without a host address nobody is accepted, not even the server's own origin.
  session.server.hostUrl = ''
  send('~~1~~stolen~~T~~Order', server)
  session.server.hostUrl = server
  send('resized') // nor to what is no transaction
  // Messages are taken in their order.
  send('~~2~~invoice~~T~~Invoice')
  // The valid message was sent last, so once it has arrived alone, the earlier ones were dropped
  // and are not just late.
  await expect.poll(() => opened.map(({ object }) => object.name)).toEqual(['invoice'])
})

test('before anybody has signed in nothing covers the login', async () => {
  heldRequests.hold()
  send('~~1~~sales_order~~T~~Order')
  // A message that comes during the hold is dropped, not kept: after the release only the invoice
  // opens.
  heldRequests.release()
  send('~~2~~invoice~~T~~Invoice')
  await expect.poll(() => opened.map(({ object }) => object.name)).toEqual(['invoice'])
})

test('a page of the server has a file saved on the phone, any other page has not', async () => {
  // The file is fetched from the page that runs the test, so its origin has to count as the
  // server.
  session.server.hostUrl = location.origin
  const save = (name: string, origin: string): unknown =>
    send({ FILE_URL: '/vetra/images/ClientLogo.png', FILE_NAME: name, DOWNLOAD_DIR: 'orel/messages' }, origin)
  const isSaved = (name: string): Promise<boolean> => getFileEntry('orel/messages', name).then(Boolean, () => false)
  // The foreign request goes first, so that it has had its chance by the time the own file is
  // found.
  save('foreign.png', server)
  save('own.png', location.origin)
  await expect.poll(() => isSaved('own.png')).toBe(true)
  expect(await isSaved('foreign.png')).toBe(false)
})

test('the back button tells the phone who is signed in, and nothing of his password', async () => {
  Object.assign(session.user, { userID: 'DEMO', currPwd: 'digest' })
  ;(window as unknown as { checkIfAuthenticated(): void }).checkIfAuthenticated()
  // The arguments are compared as a whole, so a password digest added to them would fail here.
  await expect.poll(() => phone.calls).toContainEqual({ service: 'ExitApp', action: 'openView', args: [true, 'DEMO', `${server}/`] })
})
