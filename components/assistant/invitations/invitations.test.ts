/*
 * Runs the invitation screen in a real browser page against a `fetch` that the tests replace.
 * `place` puts the screen on the page, answers the lists from fixed data and notes every change in
 * `posted`, while `refusal` decides how changes are answered. The tests then work the screen as a
 * user would and check both what is shown and what was sent. `afterEach` clears what they share.
 */
import '../../../kit/theme.css'
import '../../../kit/parts.css'
import { afterEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { forgetUser } from '../../../kit/ofUser.ts'
import { HostPlugin } from '../../host/mounting/HostPlugin.ts'
import '../../main.ts'

const user = { userFirstName: 'Zoë', userLastName: "O'Neil", mobileNo: '1', profileId: 'P', siteCode: 'S', userLevel: '2', licType: 'MF' }
/**
 * Chosen for their edges: a code with a slash that has to be encoded in an address, a licence that
 * is no longer offered, and a row with a number as its code, a null, a type in small letters with
 * a blank behind it and several columns left out.
 */
const sent = [
  { ...user, code: 'A/1', emailId: 'a@b.example', userType: 'C', entityCode: 'C1', deptCode: '', grade: '', status: 'P' },
  { ...user, licType: 'OLD', code: 'A/2', emailId: 'b@b.example', userType: 'E', entityCode: 'E1', deptCode: '', grade: '', status: 'R' },
  { code: 3, emailId: 'c@b.example', userFirstName: 'Ida', userLastName: null, userType: 'e ', status: 'N' },
]
/**
 * The end of the address and the body of each change, in the order of sending.
 */
const posted: [string, Record<string, unknown>][] = []
/**
 * While this is empty, changes succeed. A test that fills it has to empty it again, as `afterEach`
 * doesn't.
 */
let refusal = ''

function place(): void {
  vi.spyOn(globalThis, 'fetch').mockImplementation(async (address, init) => {
    // What is left is the part behind 'userInvite': nothing for the list itself, '/A%2F1/status'
    // for a change of status.
    const path = String(address).replace(/.*userInvite/, '')
    // Any reading with something behind that name is taken for the licences.
    if (init?.method !== 'POST') return new Response(JSON.stringify(path ? [{ User_Lic_Type: 'MF', User_Lic_Descr: 'Full' }] : sent))
    posted.push([path, JSON.parse(await (init.body as Blob).text())])
    return new Response(refusal || 'true')
  })
  // A fresh page for each test, before the screen is mounted into it.
  document.body.innerHTML = '<div id="here"></div>'
  HostPlugin.loadPlugin('user-invitation', { 'target-id': 'here', compData: {}, cacheComp: false }, HostPlugin.pluginMI)
}
const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true })
/**
 * A locator is looked up each time it is used, so this one serves for every window that opens in
 * turn.
 */
const dialog = page.getByRole('dialog')
const enter = (label: string, value: string): Promise<void> => userEvent.fill(dialog.getByLabelText(label, { exact: true }), value)

// The spy on `fetch` and the stubbed global are undone separately, since restoring mocks doesn't
// remove stubs.
afterEach(() => {
  forgetUser()
  vi.restoreAllMocks()
  vi.unstubAllGlobals()
  posted.length = 0
})

test('a colleague is invited once, as soon as all is filled in that he needs; a refusal leaves the form as it is', async () => {
  place()
  await button('Invite').click()
  await dialog.getByRole('button', { name: 'Invite' }).click()
  // Six fields about the person and the entity code. Department and grade are shown as well, but
  // may stay empty.
  expect(document.querySelectorAll('[aria-invalid="true"]')).toHaveLength(7)
  // The mail address is incomplete on purpose, and the blanks in the phone number have to be gone
  // when it is sent.
  const values = { Mail: 'zoe@', 'First name': 'Zoë', 'Last name': "O'Neil", 'Mobile number': '70 10 20 30', Profile: 'SALES', Site: 'S1' }
  for (const [label, value] of Object.entries(values)) await enter(label, value)
  // Its column is known by its name.
  const people = [{ sp_name: 'Ida', SALES_PERS: 'P7' }]
  // Answers at once with a single row, whose SALES_PERS is the code that must end up in the field.
  vi.stubGlobal('callDataModel', (_: unknown, done: (name: string, reply: object) => void) => done('', people))
  await dialog.getByRole('button', { name: 'All values: SalesPerson' }).click()
  await page.getByRole('option', { name: 'Ida' }).dblClick()
  await expect.element(dialog.getByLabelText('SalesPerson code', { exact: true })).toHaveValue('P7')
  await enter('Department', 'NORTH')
  // The code P7 belonged to a sales person, so it has to go with the type.
  await userEvent.selectOptions(dialog.getByLabelText('User type'), 'Customer')
  await expect.element(dialog.getByLabelText('Customer code', { exact: true })).toHaveValue('')
  await dialog.getByLabelText('Create the Customer, too').click({ force: true })
  // With the record to be made along with the user, the empty customer code is no fault, and only
  // the mail address stands in the way.
  await dialog.getByRole('button', { name: 'Invite' }).click()
  await expect.element(dialog.getByText('This is no mail address.')).toBeVisible()
  expect(posted).toEqual([])

  await enter('Mail', `${'z'.repeat(70)}@b.example`)
  await dialog.getByRole('button', { name: 'Invite' }).click()
  await expect.element(dialog.getByText('Please use at most 75 characters.')).toBeVisible()
  await enter('Mail', 'zoe@b.example')
  refusal = '<Root><Errors><error id="X" type="E"><message>No</message><description>Invited already</description></error></Errors></Root>'
  // A double click that may count only once; the refusal then has to leave the form open with all
  // its values.
  await dialog.getByRole('button', { name: 'Invite' }).dblClick()
  await expect.element(page.getByRole('alertdialog')).toHaveTextContent('Invited already')
  await page.getByRole('alertdialog').getByRole('button').click()
  refusal = ''
  await dialog.getByRole('button', { name: 'Invite' }).click()
  await expect.poll(() => dialog.query()).toBeNull()
  // One for the double click that was refused and one for the attempt after it.
  expect(posted).toHaveLength(2)
  // NORTH was entered while the user was still staff and must not arrive. The licence was never
  // touched: it is the first on offer.
  expect(posted[1]).toEqual([
    '',
    expect.objectContaining({ mobileNo: '70102030', userType: 'C', entityCode: '', createEntity: true, deptCode: '', licType: 'MF' }),
  ])
})

test('where nobody knows whether somebody is invited, no older list says that he isn’t', async () => {
  place()
  await button(/Ida.*Employee/).click()
  // From here on every request fails, the change as well as the list that is asked for after it.
  vi.mocked(fetch).mockRejectedValue(new TypeError('The network is gone.'))
  await button('Send again').click()
  await page.getByRole('alertdialog').getByRole('button').click()
  await dialog.getByRole('button', { name: 'Cancel' }).click()
  // The old list has given way to the failure, so nobody can take Ida's row for the present state.
  await expect.element(button('Try again')).toBeVisible()
  expect(button(/Ida/).query()).toBeNull()
})

test('a list that was asked for before a change doesn’t take that back', async () => {
  place()
  await expect.element(button(/Ida/)).toBeVisible()
  let come = (): void => {}
  const late = new Promise<void>((done) => (come = done))
  // The first reload hangs until `come` is called and would bring the old rows; the second is
  // answered at once with nobody.
  const lists = [late.then(() => sent), []]
  vi.mocked(fetch).mockImplementation(async (address, init) => {
    // `shift` takes its list as soon as the request is made, so the waiting one goes to the
    // earlier request.
    const reply = init?.method === 'POST' ? true : /userInvite$/.test(String(address)) ? await lists.shift() : []
    return new Response(JSON.stringify(reply))
  })
  // Ida's row is still there for the second round, because the old list stays while the first
  // reload is waiting.
  for (const _ of ['once', 'twice']) {
    await button(/Ida/).click()
    await button('Send again').click()
    await expect.poll(() => dialog.query()).toBeNull()
  }
  await expect.element(page.getByText('Nobody has been invited yet.')).toBeVisible()
  come()
  // Nothing on the page tells that a late answer was ignored, so the test gives it time to do
  // harm.
  await new Promise((done) => setTimeout(done, 100))
  expect(button(/Ida/).query()).toBeNull()
})

test('what was entered goes only when its user says so', async () => {
  place()
  await button('Invite').click()
  // Nothing was entered yet, so the window goes without a question.
  await userEvent.keyboard('{Escape}')
  await expect.poll(() => dialog.query()).toBeNull()
  await button('Invite').click()
  await enter('Mail', 'zoe@b.example')
  // The same key now asks first, and keeping on leaves the entry as it was.
  await userEvent.keyboard('{Escape}')
  await button('Keep editing').click()
  await expect.element(dialog.getByLabelText('Mail')).toHaveValue('zoe@b.example')
  await dialog.getByRole('button', { name: 'Cancel' }).click()
  await button('Drop changes').click()
  await expect.poll(() => dialog.query()).toBeNull()
})

test('an invitation that was sent can be withdrawn, and one whose user has registered can only be read', async () => {
  place()
  await button(/Registered/).click()
  await expect.element(dialog.getByLabelText('Mail')).toHaveAttribute('readonly')
  // OLD isn't among the licences on offer, yet the form still has to show it.
  await expect.element(dialog.getByLabelText('Licence')).toHaveValue('OLD')
  // Neither sending again nor withdrawing is offered after registration.
  expect([...document.querySelectorAll('.sheet-foot .button')].map(({ textContent }) => textContent)).toEqual(['Cancel'])
  await dialog.getByRole('button', { name: 'Cancel' }).click()
  await button(/Invited.*a@b/).click()
  await button('Withdraw').click()
  // The slash in A/1 must be encoded, or it would split the path.
  await expect.poll(() => posted).toEqual([['/A%2F1/status', { status: 'C' }]])
  // The server has a letter of its own for it, and leaves out what is empty.
  await button(/Ida.*Employee/).click()
  refusal = '{"error":"She has registered meanwhile."}'
  const send = vi.mocked(fetch).getMockImplementation()!
  // The screen is taken away just as the change is sent, so that its answer finds the form gone.
  vi.mocked(fetch).mockImplementation(async (...asked) => {
    HostPlugin.destroyPlugin('user-invitation')
    return send(...asked)
  })
  await button('Send again').click()
  // Whoever has gone on learns it all the same.
  await expect.element(page.getByRole('alertdialog')).toHaveTextContent('She has registered meanwhile.')
  await page.getByRole('alertdialog').getByRole('button').click()
  refusal = ''
  // The numeric code 3 reaches the address as text, and sending again sets the status to P.
  expect(posted[1]).toEqual(['/3/status', { status: 'P' }])
})
