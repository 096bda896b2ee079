import { gzipSync } from 'node:zlib'
import { openLoginForm } from './loginForm.mjs'

export const name = 'Scripts that the login form needs, compressed'
export const unit = 'kB'
export const limit = 85

/** Of the scripts that come while a page does something. */
export async function sizesOf(page, work) {
  const scripts = []
  const note = (response) => {
    if (response.request().resourceType() === 'script') scripts.push(response.body())
  }
  page.on('response', note)
  await work()
  // What is for later begins to come at once.
  page.off('response', note)
  const sizes = (await Promise.all(scripts)).map((script) => gzipSync(script).length)
  return Math.round(sizes.reduce((sum, size) => sum + size, 0) / 1000)
}

export const measure = async (newPage) => {
  const page = await newPage()
  return sizesOf(page, () => openLoginForm(page))
}
