import { spawnSync } from 'node:child_process'
import { existsSync, lstatSync, statSync } from 'node:fs'

/** Installs what package-lock.json lists, unless the last installation is as new as the list. */
export function needPackages() {
  const installed = 'node_modules/.package-lock.json'
  if (existsSync(installed) && statSync(installed).mtimeMs >= statSync('package-lock.json').mtimeMs) return
  // The installation would empty the folder behind a link, with which another work tree is at work.
  if (lstatSync('node_modules', { throwIfNoEntry: false })?.isSymbolicLink()) return
  console.log('Installing packages ...')
  // Its warnings speak of packages that only browsers run.
  run('npm', 'ci', '--no-audit', '--no-fund', '--loglevel=error')
}

/** Runs a program in front of the user; ends this one when it fails. */
export function run(program, ...words) {
  const { status, error } = spawnSync(program, words, { stdio: 'inherit', shell: process.platform === 'win32' })
  if (error) console.error(error.message)
  if (status !== 0) process.exit(status ?? 1)
}
