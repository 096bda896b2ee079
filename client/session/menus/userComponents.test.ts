import '../../../kit/theme.css'
import '../../../kit/parts.css'
import { afterEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { showDebugLines } from '../../../kit/log.ts'
import { forgetUser } from '../../../kit/ofUser.ts'
import { protectedStore } from '../../../kit/stores/protectedStore.ts'
import { session } from '../../core/session.ts'
import { addChangePasswordUI, showMyPlaces } from './userComponents.ts'

const load = vi.fn<(target: string, data: string, hear: (event: unknown) => void) => void>()
const [detach, destroy] = [vi.fn(), vi.fn()]
for (const [name, call] of Object.entries({ loadComponent: load, detachComponent: detach, destroyComponent: destroy }))
  vi.stubGlobal(name, call)
vi.stubGlobal('HostPlugin', { loadPlugin: load })
const isLoaded = (): Promise<void> => vi.waitFor(() => expect(load).toHaveBeenCalled())
let over = new AbortController()
afterEach(() => {
  over.abort()
  over = new AbortController()
  load.mockClear()
  forgetUser()
})

test.each([
  ['E', 'Renée'],
  ['A', undefined],
])('a user of type %s changes his password with what the component needs; nothing outlives him or is logged', async (userType, fname) => {
  const log = vi.spyOn(console, 'log')
  showDebugLines(true)
  Object.assign(session.user, { userID: 'DEMO', empName: 'Renée de Saint Martin', userType, currPwd: 'abc', minPwdLen: 6 })
  addChangePasswordUI(over.signal)
  await isLoaded()
  showDebugLines(false)
  expect(log.mock.calls.join()).toMatch(/^(?!.*abc).*change-password/s)
  log.mockRestore()
  const [target, data] = load.mock.lastCall!
  expect(document.getElementById(target)).toBeInTheDocument()
  expect(JSON.parse(data)).toMatchObject({ targetId: target, fname: 'Renée', mname: 'de Saint', lname: 'Martin', minPwdLen: '6', userType })
  expect(window).toMatchObject({ userCode: 'DEMO', currPwd: 'abc', userType })
  expect(Reflect.get(window, 'fname')).toBe(fname)
  forgetUser()
  expect(['userCode', 'currPwd', 'fname'].filter((name) => name in window)).toEqual([])
})

test('"My Places" fills the window until it is closed, and is kept for the next time', async () => {
  showMyPlaces(over.signal)
  await isLoaded()
  expect(load.mock.lastCall?.[0]).toBe('zynUserInfo-myPlacesPnl')
  expect(document.getElementById('zynUserInfo-myPlacesPopup')?.getBoundingClientRect().width).toBe(innerWidth)
  await page.getByRole('button', { name: 'Close' }).click()
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
  expect(detach).toHaveBeenCalledWith('place-time-entity')
})

test('where the component host was lost, its user can ask for it again', async () => {
  vi.stubGlobal('HostPlugin', undefined)
  showMyPlaces(over.signal)
  const again = page.getByRole('button', { name: 'Try again' })
  await again.click()
  await expect.element(again).toBeVisible()
  expect(load).not.toHaveBeenCalled()
  vi.stubGlobal('HostPlugin', { loadPlugin: load })
  await again.click()
  await isLoaded()
  await expect.element(again).not.toBeInTheDocument()
})

test('a changed password takes the old one from the device, and leaves other users theirs', async () => {
  session.user.userID = 'DEMO'
  const logins = ['demo_/vetra/AuthenticateServlet?USER=demo&conApplNm=SFA', 'demo_PASSWORD@']
  const others = ['demo2_/vetra/AuthenticateServlet?USER=demo2&conApplNm=SFA', 'demo2_PASSWORD@', 'demo_PASSWORD@elsewhere', 'iPin_DEMO']
  for (const key of [...logins, ...others]) await protectedStore.set(key, '{"server":""}')
  addChangePasswordUI(over.signal)
  await isLoaded()
  load.mock.lastCall![2]({ body: 'updated' })
  expect(page.getByRole('dialog').elements()).toHaveLength(1)
  load.mock.lastCall![2]({ body: 'UPDATED' })
  await expect.element(page.getByRole('alertdialog')).toHaveTextContent('Password Updated Successfully')
  expect(destroy).toHaveBeenCalledWith('change-password')
  const left = await protectedStore.keys()
  expect([...logins, ...others].filter((key) => left.includes(key))).toEqual(others)
})
