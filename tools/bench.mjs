// How fast the built client is on a slow phone: "npm run bench". Each file in bench/ measures one thing.
import { readdirSync } from 'node:fs'
import { buildCommand } from './build.mjs'
import { findChromium, needChromium } from './chromium.mjs'
import { needPackages, run } from './packages.mjs'

needPackages()
needChromium()
run(...buildCommand.split(' '))

const { preview } = await import('vite')
const { chromium } = await import('playwright')
const server = await preview({ logLevel: 'warn', preview: { port: 0 } })
const browser = await chromium.launch({ executablePath: findChromium() })
const baseURL = `http://localhost:${server.httpServer.address().port}/`

/** A page in a browser that has never been here, on a processor that many times slower than this one. */
async function newPage(slowdown = 4) {
  const context = await browser.newContext({ baseURL, viewport: { width: 390, height: 844 }, isMobile: true, hasTouch: true })
  const page = await context.newPage()
  const control = await context.newCDPSession(page)
  await control.send('Emulation.setCPUThrottlingRate', { rate: slowdown })
  return page
}

const round = (value) => Number(value.toFixed(value < 10 ? 1 : 0))

for (const file of readdirSync('bench').sort()) {
  const { name, unit, limit, measure } = await import(`../bench/${file}`)
  const value = round(await measure(newPage))
  for (const context of browser.contexts()) await context.close() // what stays open slows the next
  if (value > limit) process.exitCode = 1
  console.log(`${value > limit ? 'over' : 'good'}  ${name}: ${value} ${unit} (at most ${limit} ${unit})`)
}

await browser.close()
await server.close()
