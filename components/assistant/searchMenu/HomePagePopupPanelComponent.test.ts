/*
 * Checks that a typed argument outlives a change to another object and back, a slow server, and a
 * look into its list of values.
 */
import '../../../kit/theme.css'
import '../../../kit/parts.css'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { enter, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { HomePagePopupPanelComponent } from './HomePagePopupPanelComponent.ts'

test('what was typed stays, also where its object was chosen twice, and where its values were only looked at', async () => {
  await startAfresh()
  await enter('DEMO')
  const details = { what: 'late', action: 'OBJ_DETAILS', object: 'invoice' } as const
  await letFail([
    { ...details, ms: 300 },
    { ...details, ms: 1500, after: 1 },
  ])
  const panel = Object.assign(new HomePagePopupPanelComponent(), { dateFormat: 'dd-MMM-yyyy' })
  document.body.replaceChildren(panel)
  // Comes back to the invoice while its first details are still on their way. A second request
  // would bring a new, empty `MenuSearch`.
  for (const objName of ['invoice', 'customer', 'invoice']) {
    panel.objName = objName
    await panel.updateComplete
  }
  const customer = page.getByLabelText('Customer', { exact: true })
  await customer.fill('c10')
  // Long enough for such a second reply, held back by 1500 ms, to arrive and wipe out "c10".
  await new Promise((done) => setTimeout(done, 1500))
  await page.getByRole('button', { name: 'Choose Customer' }).click()
  await expect.element(page.getByRole('option').first()).toBeVisible()
  await page.getByRole('button', { name: 'Done' }).click()
  await expect.element(customer).toHaveValue('c10')
})
