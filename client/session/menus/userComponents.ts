import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { ComponentData } from '../../core/hosted/HostComponentLoader.ts'
import { showComponent } from '../../core/hosted/showComponent.ts'
import type { Screens } from '../../core/screens.ts'
import { session } from '../../core/session.ts'
import { forgetPassword } from '../credentials/keptPassword.ts'
import { forgetLogins } from '../login/offlineLogin.ts'
import { forgetPlainPassword } from '../login/plainLogin.ts'
import { signOut } from '../signOut.ts'
import { giveToPage } from '../window.ts'
import { signedInAs } from '../workplace/formerWorkplace.ts'
import { text } from './texts.ts'

const wholeWindow = { popup: 'zynUserInfo-myPlacesPopup', target: 'zynUserInfo-myPlacesPopup' }

export function showMyPlaces(until: AbortSignal): void {
  const data: ComponentData = { componentName: 'place-time-entity', cacheComp: 'true', targetId: 'zynUserInfo-myPlacesPnl' }
  const ids = { popup: 'zynUserInfo-myPlacesPopup', close: 'closeMyPlace' }
  showComponent({ title: text.myPlaces, ids, styles: wholeWindow, data, until })
}

export function showAssistant(until: AbortSignal, about: Screens['assistant'] = {}): void {
  const data: ComponentData = {
    componentName: 'vek-assistant',
    cacheComp: 'true',
    showHeader: 'true',
    targetId: `host-comp-${Math.floor(Math.random() * 1e9)}`,
    notificationRequest: about.request,
    notificationResponse: about.response,
    listens: about.listens,
    callFrom: 'Corvane_lumera',
  }
  const ids = { popup: 'zynUserInfo-assistantPopup', close: 'closeAssistant' }
  showComponent({ title: text.assistant, ids, styles: wholeWindow, data, until })
}

/** The component reads its values from what it is loaded with, or from the page. */
export function addChangePasswordUI(until: AbortSignal): void {
  const { hostUrl } = session.server
  const { empName, empCode, userID: userCode, userName, userType, userLanguage, currPwd, minPwdLen } = session.user
  const [fname = '', ...names] = (empName || userName).trim().split(/\s+/)
  const lname = names.pop() ?? ''
  const employee = { empCode, fname, mname: names.join(' '), lname }
  const user = { userCode, userName, currPwd, userLanguage, minPwdLen: String(minPwdLen) }
  giveToPage({ userType, ...(userType === 'E' && employee), ...user })

  const { mname } = employee
  const data = {
    componentName: 'change-password',
    targetId: 'changePasswordHostContainer',
    empName,
    empCode,
    userCode,
    currPwd,
    fname,
    mname,
    lname,
    userType,
    userName,
    userLanguage,
    minPwdLen: user.minPwdLen,
    statusHeight: '80',
  }
  const userId = signedInAs()
  const hear = (event: unknown): void => {
    const { body } = (event ?? {}) as { body?: unknown }
    if (body === 'PWD_EXIST') void ZynAlert.showAlert(text.passwordUsed)
    if (body !== 'UPDATED') return
    close()
    void passwordChanged(userId, hostUrl)
  }
  const close = showComponent({
    title: text.changePassword,
    styles: { popup: 'changePasswordPanel', target: 'changePasswordPanel' },
    data,
    hear,
    until,
  })
}

/** After a change of password: the old one must open nothing any more, also not without a network. The component alone knows the new one. */
async function passwordChanged(userId: string, hostUrl: string): Promise<void> {
  await forgetPassword(userId, hostUrl)
  await forgetPlainPassword(userId, hostUrl)
  await forgetLogins(userId, hostUrl)
  // The answer may have come so late that a colleague works here.
  if (signedInAs() !== userId) return
  await ZynAlert.showAlert(text.passwordUpdated)
  await signOut()
}
