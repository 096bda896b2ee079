import { elementOf, readXml, textOf, textsOf } from '../../kit/texts/xml.ts'
import type { Exchange } from '../exchange.ts'
import { isPlainYes, readYesOrNothing } from '../yesOrNo.ts'

/** What a login request tells of the device; each road into the client sends its part of it. */
export interface DeviceBlock {
  DEVICETYPE: string
  DEVICEUUID: string
  DEVICEID?: string
  ACTIVE?: 'Y' | 'N'
  DEVICEOS?: 'browser'
  BATTERY_STATUS?: string
  APP_NAME?: string
  CURRENTAPKVERSION?: string
  IMEI_NO?: string
}

export interface LoginRequest {
  action: 'MZLOGIN' | 'VERIFY_USER_DEVICE' | 'CANCEL_DEVICE_VREFN' | 'VERIFY_OTP'
  USER?: string
  /** The digest of the password, never the password. */
  PASSWORD?: string
  conApplNm: string
  device: Partial<DeviceBlock>
  DEVICE_VER_CODE?: string
  OTP?: string
}

/** How the server took the user and his password. */
export type LoginStatus = 'ACCEPTED' | 'REJECTED' | 'FAILED'
/** How it took the device. */
export type DeviceStatus = 'REGISTERED' | 'STRICTLY_ENFORCED' | 'PENDING' | 'UNKNOWN' | 'VERIFY' | 'INVALID_OTP'

const names = [
  ...(['STATUS_CODE', 'DEVICE_STATUS', 'USER_CODE', 'USER_NAME', 'EMP_CODE', 'EMP_NAME', 'USER_TYPE', 'USER_LANG', 'USER_LEVEL'] as const),
  ...(['PROFILE_ID', 'GEO_POS_OPTION', 'MIN_PWD_LENGTH', 'WORKFLOW_INVOKED', 'REMOTE_HOST', 'Message', 'SESSEXIST'] as const),
  ...(['EMP_DESIGNATION', 'EMP_DIVISION', 'EMP_HEAD_QUARTER', 'EMP_DATE_OF_JOIN', 'DEPT_CODE'] as const),
  ...(['mobileSessionId', 'features', 'buildNo', 'pageSize', 'upgradeMessage', 'recommendedMessage'] as const),
]

/** The reply: one element a value, empty where the server says nothing of it. */
export type LoginReply = Record<(typeof names)[number], string>

/**
 * Reads a login reply, also one that was stored for a sign-in without a network. What speaks neither of the user nor of his device is none: it
 * may come from a guest network, and must not be taken for a refusal.
 */
export function readLoginReply(text: string): LoginReply {
  const root = readXml(text)
  if (!elementOf(root, 'STATUS_CODE') && !elementOf(root, 'DEVICE_STATUS')) throw new Error('No login reply.')
  return textsOf(root!, names)
}

/**
 * What the server answers to the code of a device. It accepts one by a login reply, by any other yes or by nothing at all: then `login` is empty.
 * Throws at anything else.
 */
export function readDeviceCheck(text: string): { isWrong: boolean; login: string } {
  // Some servers say it in a bare word, or by an element of their own.
  const isWrong = text.includes('INVALID_OTP' satisfies DeviceStatus)
  if (!isWrong) readYesOrNothing(text)
  return { isWrong, login: !isWrong && elementOf(readXml(text), 'STATUS_CODE') ? text : '' }
}

/**
 * For pages of the server that show one thing of the client: their user goes on with the session that he has there, if the server says
 * yes.
 */
export const resumeSession: Exchange<{ user: string; password: string; application: string }, boolean> = {
  needs: 'proof',
  changes: 'once',
  method: 'POST',
  path: '/vetra/AuthenticateServlet',
  body: 'form',
  parameters: ({ user, password, application }) => ({
    USER: user,
    PASSWORD: password,
    action: 'RESUME_CONN',
    isSHA256Appld: 'true',
    conApplNm: application,
  }),
  read(text) {
    const root = readXml(text)
    const status = root ? textOf(root, 'STATUS_CODE').trim() : ''
    return status ? status === ('ACCEPTED' satisfies LoginStatus) : isPlainYes(text)
  },
}

export const login: Exchange<LoginRequest, string> = {
  needs: 'proof',
  method: 'POST',
  path: '/vetra/AuthenticateServlet',
  body: 'form',
  parameters: ({ device, USER, PASSWORD, ...rest }) => ({
    USER,
    PASSWORD,
    isSHA256Appld: PASSWORD === undefined ? undefined : 'true',
    ...rest,
    ...device,
  }),
  // The text is kept as it came: a sign-in without a network reads it again.
  read: (text) => text,
}
