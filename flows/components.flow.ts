/*
 * Checks both directions between the client and the components in its page: the client opens and
 * ends components through a global HostPlugin, and components call global functions of the client.
 * playHost and askClient are sent into the browser as source text, so they can use nothing from
 * this module and hand back only values that can be serialised. The menu and the host must be in
 * place before sign-in, while askClient has to wait until the client has published its functions.
 */
import { expect, type Page, test } from 'playwright/test'
import { letFail } from '../standin/server/instructions.ts'
import { button, message, startWork } from './goToWork.ts'

/** The explorer, which comes after the sign-in, has two screens of the component host. */
async function openExplorer(page: Page): Promise<void> {
  const entry = (line: number, title: string, name: string): string =>
    `<entry><id>SFA.${line}.0.0.0.0</id><title>${title}</title><objName>${name}</objName><objType>A</objType><lineNo>${line}</lineNo></entry>`
  const menu = `<Menu>${entry(1, 'Stock on the map', 'stock-map')}${entry(2, 'My assistant', 'assistant')}</Menu>`
  // Nothing fails here: the answer to EXPLORER is replaced by this text. Ordering it before
  // startWork makes sure it is there whenever the client asks.
  await letFail({ what: 'text', message: menu, action: 'EXPLORER' }, page.request)
  await startWork(page)
  await page.getByText('Explorer', { exact: true }).tap()
}

/** Puts a component host on the page that has one screen. */
function playHost(): void {
  // The list lives inside the function because an init script can't reach variables of the test.
  // It is published on HostPlugin so that the test can read it later.
  const ended: string[] = []
  const HostPlugin = {
    pluginEvtEmitter: class {
      subscribe(): void {}
    },
    // Only stock-map is known, so the entry for assistant takes the way of a component that does
    // not exist.
    has: (name: string) => name === 'stock-map',
    loadPlugin(name: string, config: { 'target-id': string; compData: { userID: string } }) {
      // The label joins the component's name and the user from the client's data. Finding
      // "stock-map of DEMO" therefore proves that the right user was handed over.
      const field = Object.assign(document.createElement('input'), { ariaLabel: `${name} of ${config.compData.userID}` })
      // The element with the target id must already be in the document, otherwise this throws.
      document.getElementById(config['target-id'])!.append(field)
      return { instance: field }
    },
    destroyPlugin: (name: string) => ended.push(name),
    ended,
  }
  Object.assign(globalThis, { HostPlugin })
}

for (const [device, viewport] of Object.entries({ phone: { width: 390, height: 844 }, tablet: { width: 1024, height: 768 } }))
  test(`on a ${device} a menu entry opens its component, and one that does not exist is told`, async ({ page }) => {
    await page.setViewportSize(viewport)
    await page.addInitScript(playHost)
    await openExplorer(page)
    await page.getByText('My assistant').tap()
    await expect(message(page)).toContainText('This app can\'t open "My assistant" yet.')
    await message(page).getByRole('button').tap()

    await page.getByText('Stock on the map').tap()
    const component = page.getByLabel('stock-map of DEMO')
    await expect(component).toBeVisible()
    await button(page, 'Back').last().tap()
    await expect(component).toBeHidden()
    // One entry means that leaving the screen ended the component exactly once, and that assistant
    // was not ended without having been opened.
    expect(await page.evaluate(() => Reflect.get(globalThis, 'HostPlugin').ended)).toEqual(['stock-map'])
  })

/** What a component asks of the client, as a script of the page does. */
async function askClient(): Promise<Record<string, unknown>> {
  type Call = (...given: unknown[]) => unknown
  const client = globalThis as unknown as Record<string, Call>
  // Turns a function with callbacks into a promise by adding a success and a failure callback
  // after the given arguments. Success yields the last answer, failure yields 'none', so a refusal
  // shows up as a wrong value. If neither is called, the promise stays open until the test times
  // out.
  const heard = (name: string, ...given: unknown[]): Promise<unknown> =>
    new Promise((done) =>
      client[name]!(
        ...given,
        (...answers: unknown[]) => done(answers.at(-1)),
        () => done('none'),
      ),
    )
  const request = { dataModelName: 'customer', datasourceKey: 'customer', scopeParams: 'ZONE=1', scopeKey: 'ZONE' }
  const documents = ['PRICES', 'CARTON', 'PALLET'].map((DOC_ID) => ({ DOC_ID, FILE_NAME: DOC_ID, DOC_TYPE: 'pdf' }))
  // The properties are worked out in this order, so left is read after the batch has finished:
  // three documents go in, and 0 are left if the client takes them out of the array that it was
  // given.
  return {
    customers: (JSON.parse(String(await heard('callDataModel', request))) as { DETAILS: unknown[] }).DETAILS.length > 0,
    batch: await heard('downloadInBatch', documents),
    left: documents.length,
    position: await heard('getCurrentLatLongPosition'),
    network: await heard('checkNetwork'),
    tile: client.getAutoSyncStatus!('PENDING'),
    groups: (
      client.groupArrayMain!(
        [
          { region: 'N', calls: 1 },
          { region: 'N', calls: 2 },
        ],
        ['', 'region'],
        true,
      ) as unknown[]
    ).length,
    server: client.getQVHostURL!(),
  }
}

test('once somebody has signed in, components get data, documents, the position and more from the client', async ({
  page,
  context,
  baseURL,
}) => {
  // Without the permission the browser would refuse the position, and the answer would be 'none'.
  await context.grantPermissions(['geolocation'])
  await context.setGeolocation({ latitude: 56.15, longitude: 10.2 })
  await startWork(page)
  await page.waitForFunction(() => 'callDataModel' in globalThis)
  // batch isn't listed because toEqual passes over properties that are undefined, which is what a
  // success callback without arguments gives. A failed batch would be 'none' and break the
  // comparison. The two rows of region N make one group.
  expect(await page.evaluate(askClient)).toEqual({
    customers: true,
    left: 0,
    position: { latitude: 56.15, longitude: 10.2 },
    network: true,
    tile: 'No Pending Transaction',
    groups: 1,
    server: baseURL,
  })
})
