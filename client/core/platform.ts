import { logged } from '../../kit/log.ts'
import { type DeviceType, type OsVersion, type Platform, session } from './session.ts'

export type DeviceName = 'iPhone' | 'iPad' | 'Mobile' | 'Tablet' | 'Other'
type Orientation = 'LANDSCAPE' | 'PORTRAIT'
type ThemeName = 'blue' | 'orange' | 'red'

interface Reported {
  platform?: Platform
  deviceType?: DeviceType
  osVersion?: OsVersion
}

/** From what the web view says of itself. */
export function deviceName({ platform, userAgent }: Pick<Navigator, 'platform' | 'userAgent'> = navigator): DeviceName {
  if (platform.includes('iPhone')) return 'iPhone'
  if (platform.includes('iPad')) return 'iPad'
  if (!userAgent.includes('Android')) return 'Other'
  return userAgent.includes('Mobile') ? 'Mobile' : 'Tablet'
}

/** The device as login requests name it. */
export function getDeviceName(): string {
  const name = deviceName()
  if (name === 'Other') return 'Browser'
  return name === 'Mobile' || name === 'Tablet' ? `Android ${name}` : name
}

/** Equal sides count as landscape. */
export const getOrientation = (page: Pick<Element, 'clientWidth' | 'clientHeight'> = document.documentElement): Orientation =>
  page.clientWidth < page.clientHeight ? 'PORTRAIT' : 'LANDSCAPE'

/** What the phone reports, for the session; nothing for a platform that isn't known. Only the version's first character counts. */
export function readPlatform(platform: string, model: string, version: string): Reported {
  const [first = ''] = version
  const kind = model.toLowerCase()
  if (platform.toLowerCase() === 'ios') {
    const deviceType = ({ iphone: 'Mobile', ipad: 'Tablet' } as const)[kind]
    return { platform: 'IOS', osVersion: '6789'.includes(first || ' ') ? 'IOS_NEW' : 'IOS_OLD', ...(deviceType && { deviceType }) }
  }
  if (platform.toLowerCase() !== 'android') return {}
  const osVersion = (['ANDROID_3', 'ANDROID_4', 'ANDROID_5', 'ANDROID_6'] as const).find((band) => band.endsWith(`_${first}`))
  return { platform: 'ANDROID', osVersion: osVersion ?? 'ANDROID_OLD', deviceType: kind === 'mobile' ? 'Mobile' : 'Tablet' }
}

export const setPlatFormInformation = (platform: string, model: string, version: string): void =>
  logged('ZynRIA', 'setPlatFormInformation', () => void Object.assign(session.device, readPlatform(platform, model, version)))

export interface Surroundings {
  /** As the phone reported it. */
  platform?: Platform
  userAgent: string
  width: number
  height: number
  hostedMode: boolean
}

export interface Look extends Reported {
  /** None leaves the theme of the page as it is. */
  theme?: ThemeName
  /** Smaller bars, for windows in which the usual ones would leave no room. */
  small?: boolean
  /** Later pages and the next start read the colour. */
  stored?: boolean
}

/** What the client looks like on a device. The layout is whole on all of them: only colours and the size of the bars differ. */
export function deviceLook(name: DeviceName, { platform, userAgent, width, height, hostedMode }: Surroundings): Look {
  const low = height <= 350
  if (platform === 'IOS' || platform === 'ANDROID') return { theme: 'blue', stored: true }
  if (userAgent.includes('Zetakey')) return { theme: 'orange', small: true, stored: true }
  if (name === 'iPhone' || name === 'iPad') return { platform: 'IOS', osVersion: 'IOS_NEW', theme: 'blue', stored: true }
  if (name === 'Mobile' || name === 'Tablet') return { platform: 'ANDROID', theme: 'blue', small: low, stored: true }
  if (!low) return { theme: 'orange' }
  return hostedMode && width < 300 ? { theme: 'orange', small: true } : { small: true }
}

/** The look that a hosting page asks for by name; on iOS "Orange" has always been red, and the device's own look orange. */
export function themeLook(theme: string, name: DeviceName, around: Surroundings): Look {
  const onIos = around.platform === 'IOS'
  if (theme === 'Red' || (theme === 'Orange' && onIos)) return { theme: 'red' }
  if (theme === 'Orange' || onIos) return { theme: 'orange' }
  return deviceLook(name, around)
}
