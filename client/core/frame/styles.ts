import { logged } from '../../../kit/log.ts'
import { type DeviceName, deviceLook, type Look, type Surroundings, themeLook } from '../platform.ts'
import { session } from '../session.ts'
import { ZynStorage } from '../storage/ZynStorage.ts'

/** Screens that tint their own drawings read these colours; the red theme has none. */
const themeColors = { blue: '#4285f4', orange: '#f9a803' } as const

/** Each style sheet is put on the page once, however often it is asked for. It sets roles of the theme and nothing else. */
const sheets = {
  red: () => import('./styles/red.css'),
  small: () => import('./styles/small.css'),
}

/** Sheets and theme colour of this device, at the start. */
export function setThemeColors(name: DeviceName): void {
  const look = deviceLook(name, surroundings())
  const { theme, stored } = look
  if (theme && theme !== 'red') {
    session.device.themeColorName = theme
    session.device.themeColor = themeColors[theme]
    if (stored) void logged('MZ', 'setThemeColors', () => ZynStorage.setItem('themeColor', themeColors[theme]))
  }
  wear(look)
}

/** The theme that a hosting page asks for; the device's own where it names none. */
export function selectTheme(theme: string, name: DeviceName): void {
  wear(themeLook(theme, name, surroundings()))
}

function surroundings(): Surroundings {
  const { clientWidth: width, clientHeight: height } = document.documentElement
  return { platform: session.device.platform, userAgent: navigator.userAgent, width, height, hostedMode: session.hostedMode }
}

function wear({ platform, osVersion, theme, small }: Look): void {
  if (platform) session.device.platform = platform
  if (osVersion) session.device.osVersion = osVersion
  if (theme) document.documentElement.dataset.theme = theme
  if (theme === 'red') void logged('ZynRIA', 'injectDeviceStyles', sheets.red)
  if (small) void logged('ZynRIA', 'injectDeviceStyles', sheets.small)
}
