import { gzipSync } from 'node:zlib'
import { openLoginForm } from './loginForm.mjs'

export const name = 'Scripts that the login form needs, compressed'
export const unit = 'kB'
export const limit = 100

export async function measure(newPage) {
  const page = await newPage()
  const scripts = []
  const note = (response) => {
    if (response.request().resourceType() === 'script') scripts.push(response.body())
  }
  page.on('response', note)
  await openLoginForm(page)
  // What is for later begins to come at once.
  page.off('response', note)
  const sizes = (await Promise.all(scripts)).map((script) => gzipSync(script).length)
  return Math.round(sizes.reduce((sum, size) => sum + size, 0) / 1000)
}
