/*
 * Lays a visit into localStorage in the form of an older version and waits until the server has
 * booked it and the list of ids is gone.
 */
import { expect, test } from 'playwright/test'
import { arrivals } from '../standin/server/instructions.ts'
import { goToWork, signIn } from './goToWork.ts'

const visit = `<Detail1 dbID="" domID="1"><attribute selected="Y" updateFlag="A" IS_CHANGE="Y"/>
  <visit_date>04-Jan-2027</visit_date><cust_code>C1008</cust_code><result>Six cases of capers</result><status>D</status></Detail1>`

test('what an older version has left on the phone is sent by this one', async ({ page }) => {
  await page.goto('/')
  // Nothing but texts, as there were before there was a database.
  await page.evaluate((details) => {
    // The entry names the object, a separator and the key under which the record's text lies:
    // 'visit' and 'visitDEMO17'.
    localStorage.setItem('offlineDataIDList', 'visit@~SEP~visitDEMO17')
    localStorage.setItem('visitDEMO17', details)
  }, visit)
  // The texts could be written only once the page was open, as localStorage belongs to its
  // address. The reload lets the client start with them in place.
  await page.reload()
  await signIn(page)
  await goToWork(page)
  await expect
    .poll(async () => (await arrivals(page.request)).bookings)
    .toMatchObject([{ object: 'visit', row: { result: 'Six cases of capers' } }])
  await expect.poll(() => page.evaluate(() => localStorage.getItem('offlineDataIDList'))).toBeNull()
})
