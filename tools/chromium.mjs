import { execFileSync } from 'node:child_process'
import { accessSync, constants } from 'node:fs'
import { delimiter, join } from 'node:path'

const names = ['chromium', 'chromium-browser', 'google-chrome-stable', 'google-chrome']

/** The browser that tests run in: the one that CHROMIUM names, else the first on PATH. */
export function findChromium() {
  if (process.env.CHROMIUM) return process.env.CHROMIUM
  const folders = (process.env.PATH ?? '').split(delimiter)
  return names.flatMap((name) => folders.map((folder) => join(folder, name))).find(canRun)
}

function canRun(path) {
  try {
    accessSync(path, constants.X_OK)
    return true
  } catch {
    return false
  }
}

/** Installs Debian's where there is none and root may; otherwise says what to do. */
export function needChromium() {
  if (findChromium()) return
  if (process.getuid?.() === 0 && process.platform === 'linux') {
    console.log('Installing Chromium for the tests ...')
    const run = (...words) =>
      execFileSync('apt-get', words, { stdio: ['ignore', 'ignore', 'inherit'], env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' } })
    try {
      run('update')
      run('install', '-y', 'chromium')
    } catch {}
  }
  if (!findChromium()) throw new Error('The tests need Chromium: install the package "chromium", or name the program in CHROMIUM.')
}
