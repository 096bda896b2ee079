import { ofUser } from '../../kit/ofUser.ts'
import type { MenuEntry } from './screens.ts'
import type { Settings } from './settings.ts'

/** Closed sets, in the order that their numbers give. */
const connectionModes = ['ONLINE', 'AUTO'] as const
export const deviceTypes = ['Mobile', 'Tablet'] as const
export const platforms = ['IOS', 'ANDROID', 'OTHER'] as const
const osVersions = ['IOS_OLD', 'IOS_OTHER', 'IOS_NEW', 'ANDROID_OLD', 'ANDROID_3', 'ANDROID_4', 'ANDROID_5', 'ANDROID_6'] as const
const loginModes = ['MZ', 'OrelZyn'] as const

export type ConnectionMode = (typeof connectionModes)[number]
export type DeviceType = (typeof deviceTypes)[number]
export type Platform = (typeof platforms)[number]
export type OsVersion = (typeof osVersions)[number]
type LoginMode = (typeof loginModes)[number]

/** What the server says of the signed-in user. */
export interface User {
  userID: string
  userName: string
  empCode: string
  empName: string
  /** His place in the company, as people read it. */
  designation: string
  division: string
  headQuarter: string
  dateOfJoin: string
  deptCode: string
  userType: string
  userLanguage: string
  userLevel: string
  profileID: string
  /** Words that take a section from him, "~" between them: "W:NO". */
  features: string
  minPwdLen: number
  /** The digest of the password; the password itself is never kept. */
  currPwd: string
  /** The server's build number, kept with the stored connection. */
  buildNo: string
}

const user = ofUser<User>(() => ({
  userID: '',
  userName: '',
  empCode: '',
  empName: '',
  userType: '',
  userLanguage: '',
  userLevel: '',
  profileID: '',
  designation: '',
  division: '',
  headQuarter: '',
  dateOfJoin: '',
  deptCode: '',
  features: '',
  minPwdLen: 0,
  currPwd: '',
  buildNo: '',
}))

/** The explorer's entries: what the user may open in this application. */
const objects = ofUser<MenuEntry[]>(() => [])

/** The values that nearly every screen reads, grouped by who writes them. */
export interface Session {
  /** The start page. */
  page: Settings
  hostedMode: boolean
  /** The platform set-up, and the phone's answers. */
  device: {
    platform?: Platform
    deviceType?: DeviceType
    osVersion?: OsVersion
    themeColor: string
    themeColorName: '' | 'blue' | 'orange'
    imeiNumber: string
    batteryStatus: string
  }
  /** The login screen, and the server that it reached. */
  server: { hostUrl: string; applDateTime: string; applDateTimeFormat: string; dispDate: string; PAGE_SIZE: number }
  loginMode?: LoginMode
  connectionMode?: ConnectionMode
  /** "0": objects that aren't made for work offline can't be opened without a network. */
  offlineAccessFlag: string
  /** The choice of application and site. */
  application: { conApplNm: string; title: string; siteCode: string; siteName: string }
  /** Stored connections: the prefix of the current one's keys. */
  connectionKeyPrefix: string
  /** The position gate. */
  position: { GEO_POS_OPTION: string; currentGeoPos: string; currentGeoPosName: string; geoPosAccuracy: string; geoPosStatus: boolean }
  /** Stored transactions are being sent; pages read it under "isAutoSyncStarted". */
  autoSyncStarted: boolean
  /** "Y": users may delete what they have stored without a network. */
  deleteOfflineTransactions: string
  /** While set, an expired session leaves the open page alone. */
  sessionCheckBypassed: boolean
  /** The page that a tapped notification names, until the user has signed in. Up to four characters name no page. */
  redirectPath: string
  /** What that page has asked the assistant, and the answer as JSON. */
  redirectTopic?: { request: string; response: string }
  /** A page around the client shows one editor, and goes on when the editor is done. */
  entryFormComponent: boolean
  /** Where the user came from: "Dashboard", "My Stream". */
  currentContext: string
  readonly user: User
  /** What the user may open; the menus fill this list. */
  readonly objects: MenuEntry[]
}

export const session: Session = {
  page: undefined as unknown as Settings, // start/main.ts reads them before anything else runs
  hostedMode: false,
  device: { themeColor: '', themeColorName: '', imeiNumber: '', batteryStatus: '' },
  server: { hostUrl: '', applDateTime: '', applDateTimeFormat: '', dispDate: '', PAGE_SIZE: 30 },
  offlineAccessFlag: '0',
  application: { conApplNm: '', title: '', siteCode: '', siteName: '' },
  connectionKeyPrefix: '',
  position: { GEO_POS_OPTION: '0', currentGeoPos: '', currentGeoPosName: '', geoPosAccuracy: '', geoPosStatus: false },
  autoSyncStarted: false,
  deleteOfflineTransactions: 'Y',
  sessionCheckBypassed: false,
  redirectPath: '',
  entryFormComponent: false,
  currentContext: '',
  get user() {
    return user()
  },
  get objects() {
    return objects()
  },
}

/** False in a browser, which names neither of these platforms. */
export const onPhone = (): boolean => session.device.platform === 'IOS' || session.device.platform === 'ANDROID'
export const onTablet = (): boolean => session.device.deviceType === 'Tablet'
