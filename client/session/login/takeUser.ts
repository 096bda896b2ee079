import { forgetUser } from '../../../kit/ofUser.ts'
import type { LoginReply } from '../../../wire/signIn/login.ts'
import { beginSession } from '../../core/requests/sessionCheck.ts'
import { joinSession } from '../../core/requests/sessionMark.ts'
import { serverName } from '../../core/serverName.ts'
import { session } from '../../core/session.ts'
import { bringOwnValues } from '../../core/storage/keptForUser.ts'
import { noteServers } from '../../core/storage/userServers.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { noteCorrection, usualName } from '../connections/connections.ts'
import { signIn } from '../signIn.ts'
import { workplace } from '../workplace/formerWorkplace.ts'

/** The session of an accepted user, from what the server says of him. */
export async function takeUser(reply: LoginReply): Promise<void> {
  const userID = reply.USER_CODE || (await usualName())
  // What is known for him holds for one server only.
  if (session.user.userID !== userID || workplace().server !== serverName(signIn.serverUrl)) forgetUser()
  const users = [...new Set([userID, signIn.userId])]
  await noteCorrection(users)
  noteServers(users.map((user) => [user, signIn.serverUrl]))
  beginSession()
  if (signIn.offline) joinSession([userID, signIn.userId], signIn.serverUrl)
  session.user.userID = userID
  // Phones begin a name with a capital as they like, but what a user has on the device lies under one spelling.
  if (userID.toLowerCase() === signIn.userId.toLowerCase()) signIn.userId = userID
  Object.assign(signIn.record, {
    curUser: signIn.userId,
    currhostUrl: signIn.serverUrl,
    curServerIP: signIn.serverUrl.replace(/^\w+:\/\//, ''),
    curUserName: reply.USER_NAME,
    selectedDeviceType: session.device.deviceType,
  })
  await ZynStorage.setItem('userName', signIn.userId)
  bringOwnValues()
  await noteUser(reply)
}

/** What the user may do, and how the client is to work for him. */
export async function noteUser(reply: LoginReply): Promise<void> {
  Object.assign(session.user, {
    userName: reply.USER_NAME,
    empCode: reply.EMP_CODE,
    empName: reply.EMP_NAME,
    designation: reply.EMP_DESIGNATION,
    division: reply.EMP_DIVISION,
    headQuarter: reply.EMP_HEAD_QUARTER,
    dateOfJoin: reply.EMP_DATE_OF_JOIN,
    deptCode: reply.DEPT_CODE,
    userType: reply.USER_TYPE,
    userLanguage: reply.USER_LANG,
    userLevel: reply.USER_LEVEL,
    profileID: signIn.record.selectedSiteProfileId || reply.PROFILE_ID,
    features: reply.features,
    minPwdLen: Number(reply.MIN_PWD_LENGTH) || 0,
    currPwd: signIn.digest,
    buildNo: reply.buildNo,
  })
  signIn.profileId = reply.PROFILE_ID
  session.server.PAGE_SIZE = Number(reply.pageSize) || session.server.PAGE_SIZE
  session.position.GEO_POS_OPTION = reply.GEO_POS_OPTION || '0'
  await ZynStorage.setItem('GEO_POS_OPTION', session.position.GEO_POS_OPTION)
}
