/*
 * Tests the password rules by themselves, then the whole component as a page mounts it, with a
 * page function and a `fetch` that the test controls. The last test leads one form through every
 * stage in order: broken rules, unequal entries, a refusal by the page, and three answers of the
 * server. Each step builds on what the boxes hold from the step before.
 */
import '../../../kit/theme.css'
import '../../../kit/parts.css'
import { afterEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { forgetUser } from '../../../kit/ofUser.ts'
import { offer } from '../../../kit/window.ts'
import { HostPlugin } from '../../host/mounting/HostPlugin.ts'
import '../../main.ts'
import { makeRules, NewPasswordValidator } from './NewPasswordValidator.ts'

/**
 * The middle name has one letter and so isn't forbidden: "Jolly;7=x" holds a J and passes.
 */
const employee = { userCode: 'demo', userType: 'E', fname: 'Renée', mname: 'J', lname: 'Martin' }
/**
 * Gives the numbers of the broken rules as one text: `{ error1: true, error4: true }` becomes
 * "14", and null becomes "".
 */
const broken = (value: string | undefined, owner = {}, rules = makeRules()): string =>
  Object.keys(new NewPasswordValidator(rules, { ...employee, ...owner }).validate({ value }) ?? {})
    .map((id) => id.replace('error', ''))
    .join('')

// An empty text breaks all four rules, undefined only the two with a pattern, because the rules
// about words pass over a missing value. "xMARTINx7" is refused to an employee but not to a
// customer, whose names don't count.
test.each([
  ['', {}, '1234'],
  [undefined, {}, '14'],
  ['Jolly;7=x', {}, ''],
  ['Jolly 77', {}, '1'],
  ['myDEMO77', {}, '2'],
  ['xMARTINx7', {}, '2'],
  ['xMARTINx7', { userType: 'C' }, ''],
  ['PassWord7', {}, '3'],
  ['jolly7', {}, '4'],
])('"%s" of %o breaks the rules "%s"', (value, owner, rules) => expect(broken(value, owner)).toBe(rules))

test('a server may ask for more characters; with other letters the signs are for it to judge', () => {
  // "Jolly77" has seven characters, one too few for 8.
  expect(broken('Jolly77', {}, makeRules(8))).toBe('1')
  expect(makeRules(8)[0]!.displayText).toContain('more than 8 characters')
  // Any seven characters satisfy the length here, the space too. Rule 4 is still reported as
  // broken, but as advice.
  expect(broken('вечер 7', {}, makeRules(6, false))).toBe('4')
  expect(makeRules(6, false).map(({ isAdvice = false }) => isAdvice)).toEqual([false, false, false, true])
})

const isPassVaild = vi.fn((current: string) => current === 'old')
offer({ isPassVaild })
afterEach(() => {
  forgetUser()
  vi.restoreAllMocks()
})

test('the page has the first word, then the server; what neither tells its user the component says', async () => {
  document.body.innerHTML = '<div class="componentPopup changePasswordPanel"><div id="here" class="changePasswordPanel"></div></div>'
  const told: unknown[] = []
  const emitter = new HostPlugin.pluginEvtEmitter()
  emitter.subscribe((event) => told.push(event))
  const data = { 'target-id': 'here', compData: { ...employee, minPwdLen: '4' }, cacheComp: false }
  HostPlugin.loadPlugin('change-password', data, HostPlugin.pluginMI, emitter)
  // One entry for each request: a refusal, a lost connection for undefined, and a success in small
  // letters with a line break.
  const replies = ['PWD_USES_EMP_DETAILS', undefined, 'updated\n']
  const fetched = vi.spyOn(globalThis, 'fetch').mockImplementation(async () => {
    const reply = replies.shift()
    // The wait keeps a request open long enough for the second click of a double click, and for
    // the form to be closed before its answer.
    await new Promise((go) => setTimeout(go, 200))
    if (reply === undefined) throw new TypeError('lost')
    return new Response(reply)
  })
  const enter = (label: string, value: string): Promise<void> => userEvent.fill(page.getByLabelText(label, { exact: true }), value)
  const change = page.getByRole('button', { name: 'Change' })
  const alert = page.getByRole('alert')

  await enter('New password', 'jolly7')
  await change.click()
  await expect.element(alert).toHaveTextContent('keep all rules')
  await enter('New password', 'Jolly7')
  await enter('New password again', 'Jolly8')
  await change.click()
  await expect.element(alert).toHaveTextContent('must be the same')
  await enter('New password again', 'Jolly7')
  await enter('Current password', 'other')
  await change.click()
  // The page's function was asked and refused "other", so no request has gone out.
  expect([fetched.mock.calls.length, isPassVaild.mock.lastCall]).toEqual([0, ['other', 'Jolly7', 'Jolly7']])

  await enter('Current password', 'old')
  await change.dblClick()
  await expect.element(alert).toHaveTextContent('must not contain your name')
  await change.click()
  await expect.element(alert).toHaveTextContent('may hold already')
  await change.click()
  // Its user closes the form before the answer has come.
  HostPlugin.destroyPlugin('change-password')
  // The lost answer causes no event. Had the double click sent twice, it would have used up a
  // reply and this list would differ.
  await expect.poll(() => told).toEqual([{ body: 'PWD_USES_EMP_DETAILS' }, { body: 'UPDATED' }])
  expect(String(fetched.mock.calls[0]![0])).not.toContain('Jolly7')
})
