/*
 * Puts three files into the app's folder, sets the installed and the stored version, runs
 * checkVersion and looks at which files remain.
 */
import { expect, test } from 'vitest'
import { phone } from '../../standin/phone/phone.ts'
import { openStartPage } from '../../tools/openStartPage.ts'
import { download } from './files/download.ts'
import { getFileEntry } from './files/files.ts'
import { checkVersion } from './versionCheck.ts'

openStartPage()

/**
 * Any rejection of the lookup counts as a missing file, whatever its reason.
 */
const kept = async (path: string, name: string): Promise<boolean> =>
  getFileEntry(path, name).then(
    () => true,
    () => false,
  )

// "v2.0.1" becomes "2-0-1", which differs from "2-0-0", so the folder is cleared; a stored "2.0.1"
// takes the same form and clears nothing.
test.each([
  { installed: 'v2.0.1', before: '2-0-0', clears: true },
  { installed: '2.0.1', before: '2-0-1', clears: false },
  { installed: '2.0.1', before: '2.0.1', clears: false },
  { installed: 'v2.0.1', before: null, clears: false },
])('$installed after $before: clears the old files: $clears, never those that wait to be sent', async ({ installed, before, clears }) => {
  const picture = new URL('../../start/public/images/ClientLogoTablet.png', import.meta.url).href
  await download(picture, 'orel/images', 'SFA.png')
  // Written with a backslash but looked up below with a slash: both must lead to the same folder.
  await download(picture, 'orel\\cache/downloads', 'old.png')
  await download(picture, 'orel/cache/offline_data/files', 'receipt.png')
  // Each run stores "2-0-1"; left in place, it would stand in the case without an earlier version.
  localStorage.clear()
  if (before) localStorage.setItem('apkVersion', before)
  phone.answers['AppVersion.getVersionNumber'] = installed

  await checkVersion()

  expect(await kept('orel/images', 'SFA.png')).toBe(!clears)
  expect(await kept('orel/cache/downloads', 'old.png')).toBe(!clears)
  expect(await kept('orel/cache/offline_data/files', 'receipt.png')).toBe(true)
  expect(localStorage.getItem('apkVersion')).toBe('2-0-1')
})
