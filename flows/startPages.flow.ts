/*
 * Checks the ways into the client and what its page offers around them: the addresses that show a
 * form, a server given by the phone, a text store for scripts, and the offer of a new build. What
 * a test wants to replace, be it an answer of the phone or the files of the server, is put in
 * place before the step that asks for it.
 */
import { expect, test } from 'playwright/test'
import { answer, button, followMenus, message, startWork } from './goToWork.ts'
import { hasFiles } from './waitingOrders.ts'

// The loop makes a test of its own for each address, so a failure names the one concerned.
for (const address of ['/', '/MobileZyn.html', '/MobileZyn1.html', '/OrelZyn.html', '/Login.html'])
  test(`${address} leads to a form that takes input`, async ({ page }) => {
    await page.goto(address)
    await page.getByLabel('User Id').fill('DEMO')
    await expect(page.getByRole('button', { name: 'Login' })).toBeEnabled()
    await expect(page.getByText('Loading Mobile Zyn')).toHaveCount(0)
  })

test('whoever gives out the phone says which server it works with', async ({ page }) => {
  // Init scripts run before those of the page, so the answer is there when the page first asks for
  // it.
  await page.addInitScript(() =>
    Object.assign(globalThis, {
      standinPhone: { answers: { 'PrivateInfo.getPrivateInfo': '{"DETAILS":[{"url":"https://orders.tornholm.example"}]}' } },
    }),
  )
  await page.goto('/')
  await expect(page.getByLabel('Server')).toHaveValue('https://orders.tornholm.example')
  await expect(page.getByLabel('Server')).toHaveAttribute('readonly')
})

test('the page keeps texts of scripts in an SQL store, which lasts', async ({ page }) => {
  await page.goto('/')
  await page.waitForFunction(() => 'zynstorage' in globalThis)
  const script = (text: string): Promise<unknown> => page.evaluate(text)
  // evaluate waits for the promise in which the script ends; otherwise the reload could cut the
  // chain short.
  expect(await script("init().then(() => setStorageItem('draft', 'capers')).then(() => zynstorage.webdb.db !== null)")).toBe(true)
  await page.reload()
  await page.waitForFunction(() => 'zynstorage' in globalThis)
  // The same function serves as both callbacks, so whichever is called settles the promise.
  expect(await script("new Promise((tell) => getStorageItem('draft', tell, tell))")).toBe('capers')
})

test('a page that stood open while the server got a new build offers it as soon as something is missing', async ({ page }) => {
  await startWork(page)
  await hasFiles(page) // the client's own; components come when they are opened
  // Many servers give a page in place of a missing file, unless only a script will do.
  await page.route('**/assets/*', (route) => {
    // A fetch that accepts anything gets a page with status 200, so the client cannot tell by the
    // status that a file is missing. Other requests, such as those of script elements, get 404.
    const takesPage = route.request().resourceType() === 'fetch' && route.request().headers().accept === '*/*'
    return route.fulfill(takesPage ? { contentType: 'text/html', body: '<p>Welcome</p>' } : { status: 404 })
  })
  await followMenus(page, 'Explorer', 'Field force', 'Content Library')
  await expect(message(page)).toContainText('There is a new version of this app')
  // The real files must be back before the reload is accepted, or the page would load without its
  // assets.
  await page.unroute('**/assets/*')
  await answer(page, 'Load it now')
  await followMenus(page, 'Explorer', 'Field force', 'Content Library')
  await expect(button(page, 'Add')).toBeVisible()
})
