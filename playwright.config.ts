import { availableParallelism } from 'node:os'
import { join } from 'node:path'
import { defineConfig } from 'playwright/test'
import { buildCommand } from './tools/build.mjs'
import { findChromium } from './tools/chromium.mjs'
import { freePort } from './tools/freePort.ts'

// The processes that the flows run in read this file, too, and take the port that the first one has found.
if (!process.env.PORT) {
  process.env.PORT = String(await freePort())
  console.log(`The flows use port ${process.env.PORT}.`)
}
const port = process.env.PORT

export default defineConfig({
  testDir: 'flows',
  testMatch: '*.flow.ts',
  outputDir: join(process.env.OUT ?? '.', 'test-results/flows'),
  fullyParallel: true,
  // A machine that is busy with something else is late.
  timeout: 60_000,
  expect: { timeout: 10_000 },
  // The other tests run beside them.
  workers: Math.max(2, availableParallelism() - 2),
  // A change doesn't hang on one late moment of a busy machine; what needed a second try is listed.
  retries: process.env.CI ? 1 : 0,
  use: {
    baseURL: `http://localhost:${port}`,
    launchOptions: { executablePath: findChromium() },
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
    screenshot: 'only-on-failure',
  },
  webServer: {
    // "npm test" has built already.
    command: `${process.env.BUILT ? '' : `${buildCommand} && `}npx vite preview --bypass-lock`,
    env: { PORT: port },
    url: `http://localhost:${port}/`,
    reuseExistingServer: false,
  },
})
