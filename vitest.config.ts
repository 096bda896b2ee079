import { join } from 'node:path'
import { playwright } from '@vitest/browser-playwright'
import { defineConfig } from 'vitest/config'
import { standinServer } from './standin/server/plugin.ts'
import { findChromium } from './tools/chromium.mjs'

export default defineConfig({
  // "npm test" empties this folder first. Libraries prepared for older files would be prepared anew in the middle, and the tests wait for ever.
  // It runs two halves beside each other.
  cacheDir: join(process.env.OUT ?? '.', `test-results/vite${process.env.HALF ?? ''}`),
  plugins: [standinServer()],
  // Loaded on first use: found only then, it would start the tests anew.
  optimizeDeps: {
    include: [
      ...['libxslt-wasm', 'leaflet', 'signature_pad', 'cropperjs', 'qrcode', 'sortablejs', '@svg-maps/india'],
      ...['echarts/core', 'echarts/charts', 'echarts/components', 'echarts/renderers', 'echarts/features'],
    ],
    exclude: ['@sqlite.org/sqlite-wasm', 'pdfjs-dist'],
  },
  test: {
    include: ['**/*.test.ts'],
    setupFiles: ['tools/freshDevice.ts', 'tools/leftBehind.ts', 'tools/patience.ts'],
    // All pages of the browser share one device.
    fileParallelism: false,
    // What a test waits for comes at once on a quiet machine only.
    testTimeout: 60_000,
    // As in playwright.config.ts.
    retry: process.env.CI ? 1 : 0,
    expect: { poll: { timeout: 10_000 } },
    browser: {
      enabled: true,
      headless: true,
      screenshotFailures: false,
      provider: playwright({ launchOptions: { executablePath: findChromium() } }),
      instances: [{ browser: 'chromium', viewport: { width: 390, height: 844 } }],
    },
  },
})
