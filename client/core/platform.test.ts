/*
 * Checks how a device is told apart and dressed: first by what its web view says, then by what the
 * phone reports, then by the look that follows from both and from the window. The functions get
 * everything as arguments, so no row depends on the browser that runs the tests.
 */
import { expect, test } from 'vitest'
import { deviceLook, deviceName, getOrientation, readPlatform, themeLook } from './platform.ts'

// The platform is asked before the user agent, and "Mobile" counts only beside "Android": the
// Windows row has the word and is still "Other".
test.each([
  ['iPhone', 'Mozilla/5.0 (iPhone; CPU iPhone OS 17_0)', 'iPhone'],
  ['iPad', 'Mozilla/5.0 (iPad)', 'iPad'],
  ['Linux armv8l', 'Mozilla/5.0 (Linux; Android 14; Pixel 8) Mobile Safari', 'Mobile'],
  ['Linux armv8l', 'Mozilla/5.0 (Linux; Android 13; SM-X200) Safari', 'Tablet'],
  ['Win32', 'Mozilla/5.0 (Windows NT 10.0) Mobile', 'Other'],
])('a web view on %s that calls itself %s is: %s', (platform, userAgent, name) => {
  expect(deviceName({ platform, userAgent })).toBe(name)
})

// Only the first character of the version is compared, so "10.0" and "14" are read as "1", which
// is in neither list, and come out as the OLD values. An empty version must end there too, and an
// iPod gets no device type at all.
test.each<[Parameters<typeof readPlatform>, object]>([
  [['IOS', 'IPAD', '9.3'], { platform: 'IOS', deviceType: 'Tablet', osVersion: 'IOS_NEW' }],
  [['iOS', 'iPhone', '10.0'], { platform: 'IOS', deviceType: 'Mobile', osVersion: 'IOS_OLD' }],
  [['iOS', 'iPod', ''], { platform: 'IOS', osVersion: 'IOS_OLD' }],
  [['Android', 'Android Tablet', '6.0.1'], { platform: 'ANDROID', deviceType: 'Tablet', osVersion: 'ANDROID_6' }],
  [['android', 'mobile', '14'], { platform: 'ANDROID', deviceType: 'Mobile', osVersion: 'ANDROID_OLD' }],
  [['browser', 'Mobile', 'none'], {}],
])('the phone reports %j', (reported, values) => {
  expect(readPlatform(...reported)).toEqual(values)
})

const around = { userAgent: '', width: 1200, height: 600, hostedMode: false }

// A platform that the phone has reported wins over the name, as in the first row. A height of 350
// still counts as low. In a low window of an "Other" device the theme is set only when it is
// hosted and narrower than 300; else the page keeps its own.
test.each([
  ['Other', { platform: 'ANDROID' }, { theme: 'blue', stored: true }],
  ['Other', {}, { theme: 'orange' }],
  ['Other', { userAgent: 'Zetakey/5' }, { theme: 'orange', small: true, stored: true }],
  ['Tablet', {}, { theme: 'blue', stored: true, platform: 'ANDROID', small: false }],
  ['Mobile', { height: 350 }, { theme: 'blue', stored: true, platform: 'ANDROID', small: true }],
  ['iPhone', { height: 300 }, { theme: 'blue', stored: true, platform: 'IOS', osVersion: 'IOS_NEW' }],
  ['Other', { height: 300, width: 250, hostedMode: true }, { theme: 'orange', small: true }],
  ['Other', { height: 300, width: 250 }, { small: true }],
] as const)('look of the device "%s" in %j', (name, given, look) => {
  expect(deviceLook(name, { ...around, ...given })).toEqual(look)
})

// Names are compared with their case: "orange" matches nothing and falls through to the look of an
// Android device, which is blue.
test.each([
  ['Red', 'ANDROID', 'red'],
  ['Orange', 'ANDROID', 'orange'],
  ['Orange', 'IOS', 'red'],
  ['orange', 'ANDROID', 'blue'],
  ['', 'IOS', 'orange'],
] as const)('a hosting page asks for "%s" on %s: %s', (theme, platform, worn) => {
  expect(themeLook(theme, 'Other', { ...around, platform }).theme).toBe(worn)
})

test('a square page lies across', () => {
  expect(getOrientation({ clientWidth: 500, clientHeight: 500 })).toBe('LANDSCAPE')
  expect(getOrientation({ clientWidth: 499, clientHeight: 500 })).toBe('PORTRAIT')
})
