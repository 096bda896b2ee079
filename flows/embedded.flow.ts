/*
 * Opens the client inside a page of the server that wants one thing of it, a wizard or a group,
 * and checks that it keeps to that. The values in wanted replace the defaults of the offered page,
 * which the client finds when it starts.
 */
import { expect, type Page, test } from 'playwright/test'
import { enter } from '../standin/server/instructions.ts'
import { embeddedPage, offerEmbeddedPage } from './embeddedPage.ts'
import { answer, button, enterInto } from './goToWork.ts'

/** The user is signed in around it. */
async function embed(page: Page, baseURL: string, wanted: Record<string, string>): Promise<void> {
  // The session has to exist before the embedded page opens. page.request shares its cookies with
  // the page, so entering there signs in the browser too, and the route has to be in place before
  // its address is visited.
  await page.goto('/')
  await enter('DEMO', page.request)
  await offerEmbeddedPage(page, baseURL, wanted)
  await page.goto(embeddedPage)
}

test('a page of the server opens one wizard: it can be left from every page, and the server hears of its end once, after the last close', async ({
  page,
  baseURL,
}) => {
  let ends = 0
  // Counts in the test what the page calls in the browser. It is exposed before the first page
  // loads, so it is there whenever the client looks for it.
  await page.exposeFunction('isEntryFormComponent', () => void ends++)
  const editor = { component: 'CE', appDateFormat: 'dd-MMM-yyyy', dispDateFormat: 'dd-MMM-yyyy', pkValues: '', objAction: 'A' }
  await embed(page, baseURL!, { objectName: 'goods_return', objectType: 'W', objectTitle: 'Return of goods', ...editor })
  await enterInto(page, 'Customer', 'C1008')
  await button(page, 'Next').tap()
  await button(page, 'Add').tap()
  await enterInto(page, 'Item', '11037')
  await enterInto(page, 'Quantity', '2')
  await button(page, 'Done').tap()
  await button(page, 'Next').tap()
  await enterInto(page, 'What has happened', 'Torn')
  await button(page, 'Close').tap()
  await answer(page, 'Keep editing')
  await button(page, 'Finish').tap()
  await button(page, 'Edit').tap()
  // Edit leads back to the first of three pages, hence two times Next before Finish.
  for (const name of ['Next', 'Next', 'Finish']) await button(page, name).tap()
  await expect(page.getByText('Transaction Completed #ID RT-0041')).toBeVisible()
  expect(ends).toBe(0)
  await button(page, 'Close').tap()
  // The call comes over from the browser, so its arrival is waited for.
  await expect.poll(() => ends).toBe(1)
})

test('a page of the server opens a group: nothing else of the client is to be had there', async ({ page, baseURL }) => {
  await embed(page, baseURL!, { social: 'true', socialGroup: 'G17' })
  await expect(page.getByRole('heading', { name: 'Cold store Århus' })).toBeVisible()
  await expect(button(page, 'Back')).toBeHidden()
})
