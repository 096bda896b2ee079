// How fast the built client is on a slow phone: "npm run bench", or "npm run bench -- form100" for one file of bench/. Each measures one thing.
import { readdirSync } from 'node:fs'
import { buildCommand } from './build.mjs'
import { findChromium, needChromium } from './chromium.mjs'
import { needPackages, run } from './packages.mjs'

const all = readdirSync('bench').map((file) => file.replace(/\.mjs$/, ''))
const wanted = process.argv.slice(2)
const unknown = wanted.find((one) => !all.includes(one))
if (unknown) {
  console.error(`There is no "${unknown}" in bench/, but ${all.join(', ')}.`)
  process.exit(1)
}

needPackages()
needChromium()
run(...buildCommand.split(' '))

const { preview } = await import('vite')
const { chromium } = await import('playwright')
const server = await preview({ logLevel: 'warn', preview: { port: 0 } })
const baseURL = `http://localhost:${server.httpServer.address().port}/`
const round = (value) => Number(value.toFixed(value < 10 ? 1 : 0))

for (const file of all.sort().filter((one) => !wanted.length || wanted.includes(one))) {
  const { name, unit, limit, measure } = await import(`../bench/${file}.mjs`)
  const browser = await chromium.launch({ executablePath: findChromium() })
  /** A page in a browser that has never been here, on a processor that many times slower than this one. */
  const newPage = async (slowdown = 4) => {
    const context = await browser.newContext({ baseURL, viewport: { width: 390, height: 844 }, isMobile: true, hasTouch: true })
    const page = await context.newPage()
    const control = await context.newCDPSession(page)
    await control.send('Emulation.setCPUThrottlingRate', { rate: slowdown })
    return page
  }
  const value = round(await measure(newPage))
  await browser.close()
  if (value > limit) process.exitCode = 1
  console.log(`${value > limit ? 'over' : 'good'}  ${name}: ${value} ${unit} (at most ${limit} ${unit})`)
}

await server.close()
