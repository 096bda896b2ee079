import { expect, test } from 'playwright/test'

for (const [address, field, go] of [
  ['/', 'User Id', 'Login'],
  ['/MobileZyn.html', 'Mobile number', 'Proceed'],
  ['/MobileZyn1.html', 'User Id', 'Login'],
  ['/OrelZyn.html', 'Mobile number', 'Proceed'],
  ['/Login.html', 'User Id', 'Login'],
] as const)
  test(`${address} leads to a form that takes input`, async ({ page }) => {
    await page.goto(address)
    await page.getByLabel(field).fill('70102030')
    await expect(page.getByRole('button', { name: go })).toBeEnabled()
    await expect(page.getByText('Loading Mobile Zyn')).toHaveCount(0)
  })

test('whoever gives out the phone says which server it works with', async ({ page }) => {
  await page.addInitScript(() =>
    Object.assign(globalThis, {
      standinPhone: { answers: { 'PrivateInfo.getPrivateInfo': '{"DETAILS":[{"url":"https://orders.tornholm.example"}]}' } },
    }),
  )
  await page.goto('/')
  await expect(page.getByLabel('Server')).toHaveValue('https://orders.tornholm.example')
  await expect(page.getByLabel('Server')).toHaveAttribute('readonly')
})
