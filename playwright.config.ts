import { join } from 'node:path'
import { defineConfig } from 'playwright/test'
import { findChromium } from './tools/chromium.mjs'

const port = process.env.PORT ?? '8090'

export default defineConfig({
  testDir: 'flows',
  testMatch: '*.flow.ts',
  outputDir: join(process.env.OUT ?? '.', 'test-results'),
  fullyParallel: true,
  // A machine that is busy with something else is late.
  timeout: 60_000,
  expect: { timeout: 10_000 },
  workers: 4,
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
    command: 'npx vite preview --bypass-lock',
    env: { PORT: port },
    url: `http://localhost:${port}/`,
    reuseExistingServer: false,
  },
})
