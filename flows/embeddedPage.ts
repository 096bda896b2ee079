import type { Page } from 'playwright/test'

/** At its address the client opens as a page of the server has it that wants one thing of it. */
export const embeddedPage = '/embedded.html'

export async function offerEmbeddedPage(page: Page, hostUrl: string, wanted: Record<string, string>): Promise<void> {
  const values = {
    directAccess: 'true',
    user: 'DEMO',
    password: '',
    hostUrl,
    appTheme: '',
    reauthenticate: '',
    social: '',
    socialGroup: '',
    conApplNm: 'SFA',
    geo_position_option: '0',
    objectName: '',
    objectType: 'T',
    objectTitle: '',
    ...wanted,
  }
  const elements = Object.entries(values).map(([id, value]) => `<div id="${id}" hidden>${value}</div>`)
  await page.route(embeddedPage, async (route) => {
    const response = await route.fetch({ url: `${hostUrl}/` })
    await route.fulfill({ response, body: (await response.text()).replace('<noscript>', `${elements.join('')}$&`) })
  })
}
