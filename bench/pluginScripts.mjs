/*
 * Weighs what a bare page outside the app loads before the document plugins report that they are
 * ready, by adding their module script to a stubbed order page.
 */
import { sizesOf } from './loginScripts.mjs'

export const name = 'What a page of others loads until the document plugins are there, compressed'
export const unit = 'kB'
export const limit = 100

export async function measure(newPage) {
  const page = await newPage()
  await page.route('**/order.html', (route) => route.fulfill({ contentType: 'text/html', body: '<!doctype html><p>An order</p>' }))
  await page.goto('/order.html')
  return sizesOf(page, () =>
    page.evaluate(
      () =>
        new Promise((onZynRIALoaded) => {
          // The promise's resolve function becomes a global under the name the plugins call, and
          // it has to be there before the script is added.
          Object.assign(globalThis, { onZynRIALoaded })
          document.body.append(Object.assign(document.createElement('script'), { type: 'module', src: '/zynpluginext/main.js' }))
        }),
    ),
  )
}
