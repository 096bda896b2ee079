/*
 * Answers what is asked before a session exists: server information, sign-in by password digest or
 * by code, approval of the device, and sign-out. Both ways of signing in end in letIn, which
 * checks the lock and then the device before it opens visitor.session and notes the account.
 * Changes to a device's status are kept on the visitor and come before the company's data.
 */
import { writeXml } from '../../../kit/texts/xml.ts'
import type { DeviceStatus, LoginReply, LoginStatus } from '../../../wire/signIn/login.ts'
import { serverInfoMark } from '../../../wire/signIn/serverInfo.ts'
import { type Answers, type Asked, done } from '../answers.ts'
import type { User } from '../company.ts'
import { company } from '../readCompany.ts'
import { endSession, type Visitor } from '../visitors.ts'
import { noteSignIn, noteSignOut } from './accounts.ts'
import { sendCode, takeCode } from './codes.ts'
import { digestOf, findUser, passwordOf } from './users.ts'

const about = company.company
/** By this the administrator knows the device that wants to come in. */
const REMOTE_HOST = '192.0.2.17'

/** Only what is known is written; readers take the rest as empty. */
const loginReply = (STATUS_CODE: LoginStatus, values: Partial<LoginReply> = {}): string => writeXml('Reply', { STATUS_CODE, ...values })

/**
 * SESSEXIST and the id of the other session are sent until the user's code is in visitor.moved,
 * which removing that session puts there.
 */
const userValues = (user: User, visitor: Visitor): Partial<LoginReply> => ({
  USER_CODE: user.code,
  USER_NAME: user.name,
  EMP_CODE: user.employee,
  EMP_NAME: user.name,
  EMP_DESIGNATION: user.designation ?? '',
  EMP_DIVISION: user.division ?? '',
  EMP_HEAD_QUARTER: user.headQuarter ?? '',
  EMP_DATE_OF_JOIN: user.joined ?? '',
  DEPT_CODE: user.department ?? '',
  USER_TYPE: user.type,
  USER_LANG: user.language,
  USER_LEVEL: user.level,
  PROFILE_ID: user.profile,
  GEO_POS_OPTION: user.position ?? '0',
  MIN_PWD_LENGTH: String(about.minPasswordLength),
  WORKFLOW_INVOKED: String(user.workflow ?? false),
  Message: user.message ?? '',
  ...(user.otherSession && !visitor.moved.has(user.code) ? { SESSEXIST: 'true', mobileSessionId: user.otherSession } : {}),
  buildNo: about.build,
  pageSize: String(about.pageSize),
  upgradeMessage: user.upgradeMessage ?? '',
  recommendedMessage: user.recommendedMessage ?? '',
})

/** The user whose password digest was sent. */
function checkUser({ visitor, values }: Asked): User | undefined {
  const user = findUser(values.USER)
  // The request must say that the password is a digest, and it is compared with the digest of the
  // newest password. Upper and lower case don't matter in what was sent.
  return user && values.isSHA256Appld === 'true' && values.PASSWORD?.toLowerCase() === digestOf(visitor, user) ? user : undefined
}

/**
 * What happened in this browser counts first, then the user's own entry; without either the device
 * is taken as registered.
 */
const deviceStatus = ({ devices }: Visitor, user: User): DeviceStatus => devices.get(user.code) ?? user.device ?? 'REGISTERED'

function login(asked: Asked): string {
  const user = checkUser(asked)
  return user ? letIn(user, asked) : loginReply('REJECTED')
}

/** For a page that knows its user: there is nothing to tell of him. */
function resume(asked: Asked): string {
  const user = checkUser(asked)
  // login has to run before the comparison below, as it is what opens the session.
  const reply = login(asked)
  // Without the check for a user, a wrong password with nobody signed in would compare undefined
  // with undefined and be answered as done.
  return user && asked.visitor.session?.user === user ? done : reply
}

function letIn(user: User, { visitor, values }: Asked): string {
  if (user.locked) return loginReply('FAILED')
  endSession(visitor)
  const DEVICE_STATUS = deviceStatus(visitor, user)
  // ACCEPTED here means that the password was right, but no session is opened. The host goes along
  // because requestApproval expects it back.
  if (DEVICE_STATUS !== 'REGISTERED') return loginReply('ACCEPTED', { DEVICE_STATUS, USER_CODE: user.code, REMOTE_HOST })
  // The site stays empty until the user selects one.
  visitor.session = { user, application: values.conApplNm ?? '', site: '' }
  noteSignIn(visitor, user, values.BATTERY_STATUS)
  return loginReply('ACCEPTED', { DEVICE_STATUS, ...userValues(user, visitor) })
}

function verifyDevice(asked: Asked): string {
  const { visitor, values } = asked
  const user = checkUser(asked)
  if (!user) return loginReply('REJECTED')
  if (deviceStatus(visitor, user) === 'VERIFY') {
    // A wrong code leaves the status at VERIFY, so the user can try again.
    if (values.DEVICE_VER_CODE !== user.deviceCode) return writeXml('DEVICE_STATUS', 'INVALID_OTP' satisfies DeviceStatus)
    // deviceStatus finds this first from now on, so the next login gets past the device check. No
    // session is opened here.
    visitor.devices.set(user.code, 'REGISTERED')
  }
  return ''
}

/** The administrator is asked; until he decides, and here he never does, the device waits. */
function requestApproval({ visitor, values }: Asked): string {
  const user = findUser(values.USER_CODE)
  // Only an unknown device can ask. A second request finds it PENDING and gets "false".
  if (!user || values.REMOTE_HOST !== REMOTE_HOST || deviceStatus(visitor, user) !== 'UNKNOWN') return 'false'
  visitor.devices.set(user.code, 'PENDING')
  return done
}

/** Numbers are typed with or without blanks and the code of the country. */
const digits = (text = ''): string => text.replace(/\D/g, '')

function sendOneTimeCode({ visitor, values }: Asked): string {
  // The stored number need only be the end of the typed one: "+91 555-0100" becomes 915550100 and
  // fits a stored 5550100. Users without a number are passed over first, as every text ends with
  // an empty one.
  const user = company.users.find(({ mobile }) => mobile && digits(values.MOBILE_NO).endsWith(digits(mobile)))
  if (!user) return '0:Nobody is registered with this mobile number.'
  sendCode(visitor, user, 'sign-in', values.APP_HASH)
  return '1'
}

/** His phone has been found by its number: the user goes on as if he had typed his password. */
function signInByCode(asked: Asked): string {
  // A code sent for a new password doesn't fit here, because takeCode compares the purpose too.
  const user = takeCode(asked.visitor, 'sign-in', asked.values.OTP)
  if (!user) return '0:This code is wrong, or has served already.'
  return `${letIn(user, asked)}~SEP~${user.code}~SEPE~${passwordOf(asked.visitor, user)}`
}

function logout({ visitor, values }: Asked): string {
  // Does nothing to the log if its newest entry is closed already; the answer is the same either
  // way.
  noteSignOut(visitor, values.BATTERY_STATUS)
  endSession(visitor)
  return done
}

/** What is answered before anybody has signed in. */
export const signIn: Answers = {
  'WelcomeMsgServlet GET_SERVER_INFO': () =>
    writeXml('Reply', writeXml(serverInfoMark, { APPL_DATE_FORMAT: about.dateFormat, APPL_DATETIME_FORMAT: about.dateTimeFormat })),
  'WelcomeMsgServlet WELCOMEMSG': () => `Welcome to ${about.name}`,
  'AuthenticateServlet MZLOGIN': login,
  'AuthenticateServlet RESUME_CONN': resume,
  'AuthenticateServlet VERIFY_USER_DEVICE': verifyDevice,
  'AuthenticateServlet SEND_OTP': sendOneTimeCode,
  'AuthenticateServlet VERIFY_OTP': signInByCode,
  'AuthenticateServlet UPDATE_ACTIVE_STATUS': ({ values }) => String(findUser(values.USER_ID) !== undefined),
  'AuthenticateServlet CANCEL_DEVICE_VREFN': (asked) => String(checkUser(asked) !== undefined),
  'InstanceRemoveServlet LOGOUT': logout,
  'jsp/UpdateUserDevice.jsp': requestApproval,
}
