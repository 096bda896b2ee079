/*
 * Pairs what a web view reports with the system expected: the user agent tells Android from Linux,
 * and an unknown platform gives null.
 */
import { expect, test } from 'vitest'
import { getCurrentOS } from './currentOS.ts'

test.each([
  ['MacIntel', 'Safari', 'Mac OS'],
  ['iPhone', 'Safari', 'iOS'],
  ['Win32', 'Edge', 'Windows'],
  ['Linux armv8l', 'Mozilla/5.0 (Linux; Android 14)', 'Android'],
  ['Linux x86_64', 'Mozilla/5.0 (X11)', 'Linux'],
  ['FreeBSD amd64', 'Mozilla/5.0 (X11)', null],
])('a web view on "%s" (%s) runs on %s', (platform, userAgent, name) => expect(getCurrentOS({ platform, userAgent })).toBe(name))
