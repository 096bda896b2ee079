import { beforeEach, expect, test, vi } from 'vitest'
import { ZynAlert } from '../../client/core/frame/popups/ZynAlert.ts'
import { tell } from '../../client/core/news.ts'
import { session } from '../../client/core/session.ts'
import { forgetUser } from '../../kit/ofUser.ts'
import { sha256Digest } from '../../kit/texts/digest.ts'
import { cleanMarkup } from '../../kit/texts/markup.ts'
import { phone } from '../../standin/phone/phone.ts'
import { openStartPage } from '../../tools/openStartPage.ts'
import { offerPageFunctions } from './pageFunctions.ts'
import '../entrances/signedInUser.ts'

offerPageFunctions()
const page = window as unknown as Record<string, (...given: unknown[]) => unknown>

beforeEach(() => {
  openStartPage()
  phone.calls.length = 0
})

const button = '<button type="button" id="verifyOTP" onclick="this.title = 1"></button>'
test.each([
  { shown: 'the code box', markup: `<input id="otpTxtBox">${button}`, pressed: ['1'] },
  { shown: 'the prompt to update, whose button bears the same id', markup: button, pressed: [''] },
  { shown: 'a dialog in front of such a page', markup: `${button}<form><input id="otpTxtBox">${button}</form>`, pressed: ['', '1'] },
])('a code from a message, while the user sees $shown', ({ markup, pressed }) => {
  document.body.innerHTML = markup
  page.loadOTP!('48151')
  expect([...document.querySelectorAll<HTMLElement>('#verifyOTP')].map(({ title }) => title)).toEqual(pressed)
  expect(document.querySelector('input')?.value).toBe(markup.includes('input') ? '48151' : undefined)
})

test.each(['setDefltMenuImg', 'displayMessageInCompact', 'displayNoneInCompact', 'captureImg', 'uploadImg', 'viewCapturedImg'])(
  'markup of the server may call %s',
  (name) => {
    const { firstElementChild } = cleanMarkup(`<i onclick="${name}(this, this.nextElementSibling)"></i>`)
    expect([firstElementChild?.hasAttribute('onclick'), typeof page[name]]).toEqual([true, 'function'])
  },
)

test('a picture that can’t be loaded gives way to one that is there without a network, and a mark shows its message', async () => {
  document.body.append(
    cleanMarkup(`<img src="/missing.png" onerror="setDefltMenuImg(this)">
      <i onmouseover="displayMessageInCompact(this, this.nextElementSibling)" onmouseout="displayNoneInCompact(this, this.nextElementSibling)">!</i>
      <p style="display: none">Too much</p>`),
  )
  const image = document.querySelector('img')!
  await expect.poll(() => image.naturalWidth).toBeGreaterThan(0)
  const { src } = image
  image.dispatchEvent(new Event('error'))
  expect(image.src).toBe(src)
  const message = document.querySelector('p')!
  const shown = ['mouseover', 'mouseout'].map((event) => {
    document.querySelector('i')!.dispatchEvent(new Event(event))
    return message.style.display
  })
  expect(shown).toEqual(['block', 'none'])
})

test('scripts find who works here in elements of the start page, until he signs out', () => {
  const ids = ['empName', 'userID', 'empCode', 'empDesignation', 'deptCode']
  document.body.innerHTML = ids.map((id) => `<div id="${id}" hidden></div>`).join('')
  const read = (): (string | null)[] => ids.map((id) => document.getElementById(id)!.textContent)
  Object.assign(session.user, {
    empName: 'Renée Martin',
    userID: 'DEMO',
    empCode: 'E1042',
    designation: 'Sales manager',
    deptCode: 'SALES',
  })
  tell('signed in', {})
  expect(read()).toEqual(['Renée Martin', 'DEMO', 'E1042', 'Sales manager', 'SALES'])
  forgetUser()
  tell('signed out', {})
  expect(read()).toEqual(['', '', '', '', ''])
})

test('a sheet is on the page once, and is taken off again', () => {
  const sheets = (): number => document.querySelectorAll('link[href$="Android.css"]').length
  page.injectCSSFile!()
  page.includeCSSfile!('../other/folder/Android.css')
  for (const nothing of [null, 'undefined', '  ']) page.includeCSSfile!(nothing)
  expect([sheets(), document.querySelectorAll('link[href*="undefined"]').length]).toEqual([1, 0])
  page.removeCSSFile!()
  page.removeCSSFile!()
  expect(sheets()).toBe(0)
})

test('the whole screen is for a page only while it is open', async () => {
  phone.answers['InAppBrowser.open'] = (url: string) => ({ type: 'exit', url })
  await page.inAppBrow!('https://a.example/price list', 'false')
  await expect
    .poll(() => phone.calls)
    .toEqual([
      { service: 'showhideStatusBarplugin', action: 'setStatusbarHidden', args: [1] },
      { service: 'InAppBrowser', action: 'open', args: ['https://a.example/price%20list', '_blank', 'location=no,toolbar=no'] },
      { service: 'showhideStatusBarplugin', action: 'setStatusbarHidden', args: [0] },
    ])
})

test('an address opens only where it leads to a page', async () => {
  const scripts = ['javascript:alert(1)', 'java\nscript:alert(1)', 'data:text/html,x', 'file:///data/other.html']
  const pages = ['https://a.example/', 'dcdetPresentation.html?productName=file:///films/7/index.html']
  for (const address of [...scripts, ...pages]) await page.inAppBrow!(address)
  const opened = phone.calls.filter(({ action }) => action === 'open')
  expect(opened.map(({ args }) => args[0])).toEqual(pages)
})

test('of a link that was tapped twice the second window stays, and ends with its presentation', async () => {
  const windows: ((event: object) => void)[] = []
  phone.answers['InAppBrowser.open'] = () => new Promise((tell) => void windows.push(tell))
  for (let taps = 0; taps < 2; taps++) await page.inAppBrow!('https://a.example/film')
  windows[0]?.({ type: 'exit' })
  windows[1]?.({ type: 'loadstart', url: 'https://a.example/ClosePresentation.html' })
  await expect.poll(() => phone.calls.map(({ action }) => action)).toEqual(['open', 'open', 'close'])
})

test('the filter of a page script keeps rows and runs nothing', async () => {
  const rows = JSON.stringify({
    DETAILS: [
      { region: 'N', qty: 4 },
      { region: 'N', qty: 10 },
      { region: 'S', qty: 12 },
    ],
  })
  const kept = vi.fn()
  await page.filterJSON!(rows, "region == 'N' && qty >= 5", kept)
  expect(kept).toHaveBeenCalledWith('[{"region":"N","qty":10}]')
  await expect(page.filterJSON!(rows, "alert('x')", kept)).rejects.toThrow()
})

test('the phone number stays out of the log, and no archive is touched without a password in the settings', async () => {
  const log = vi.spyOn(console, 'log')
  phone.answers['UserDetails.number'] = '+45 70 10 20 30'
  await page.getUserDetails!()
  await page.secure!()
  expect(log.mock.calls.flat().join()).not.toContain('70 10')
  expect(phone.calls.map(({ service }) => service)).toEqual(['UserDetails'])
})

const employee = { userType: 'E', fname: 'Renée', mname: '', lname: 'Martin', empCode: 'E1042' }
const user = { userType: 'A', userName: 'Renée Martin', userCode: 'DEMO', fname: 'Otto' }
test.each([
  ['Sesam, open 1', employee, 'Anker2027', 'Anker2027', 'Old Password is incorrect!'],
  ['old', employee, 'Anker2027', 'Anker2027 ', 'New Password and Confirm Password do not match'],
  ['old', employee, 'PassWord1', 'PassWord1', 'The word password cannot be used as password, select another password'],
  ['old', employee, 'Anker27', 'Anker27', 'Minimum password length is 8 characters !'],
  [
    'old',
    employee,
    'anker 2027',
    'anker 2027',
    'Password must contains atleast one Uppercase character, Lowercase character and a Digit !',
  ],
  ['old', employee, 'xMARTINx1', 'xMARTINx1', 'Last Name cannot be used as password, select another password'],
  ['old', employee, 'Ankere1042', 'Ankere1042', 'Employee code cannot be used in the password'],
  ['old', user, 'Demo20277', 'Demo20277', 'User code cannot be used in the password'],
  ['old', user, 'Otto20277', 'Otto20277', ''],
  ['old', employee, 'Anker2027', 'Anker2027', ''],
])('who changes "%s", as %o, to "%s" and "%s" is told: %s', async (current, context, next, repeated, told) => {
  Object.assign(page, { currPwd: sha256Digest('old'), minPwdLen: '8', ...context })
  const alert = vi.spyOn(ZynAlert, 'showAlert').mockResolvedValue()
  expect(page.isPassVaild!(current, next, repeated)).toBe(!told)
  expect(alert.mock.calls.flat()).toEqual(told ? [told] : [])
  alert.mockRestore()
})

test('where other letters are used, nothing is said against a password without Latin capitals', () => {
  Object.assign(page, { currPwd: sha256Digest('old'), minPwdLen: '8', ...employee, zynnavigator: { language: 'ru' } })
  expect(page.isPassVaild!('old', 'мартинка', 'мартинка')).toBe(true)
  Reflect.deleteProperty(page, 'zynnavigator')
})
