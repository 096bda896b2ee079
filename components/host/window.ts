import { keyValueStore } from '../../kit/stores/keyValueStore.ts'

/** How dates are written here: as the page around the components says, else as the last sign-in has found, else in a usual way. */
export function applDateFormat(usual = 'dd/MM/yy'): string {
  const { zynnavigator } = window as { zynnavigator?: { applDateFormat?: string } }
  return zynnavigator?.applDateFormat || keyValueStore.get('APPL_DATE_FORMAT') || usual
}

export interface PageUser {
  userCode?: string
  userType?: string
  fname?: string
  mname?: string
  lname?: string
  minPwdLen?: string
}

/** What a page has noted of its user, for components that it places without telling them. */
export function pageUser(): PageUser {
  const { userCode, userType, fname, mname, lname, minPwdLen } = window as PageUser
  return { userCode, userType, fname, mname, lname, minPwdLen }
}
