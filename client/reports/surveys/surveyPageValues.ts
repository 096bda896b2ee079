import { isOnline } from '../../../bridges/phone/network.ts'
import { onPage } from '../../../kit/window.ts'
import { session } from '../../core/session.ts'
import { setPageValue } from '../window.ts'

/** What each value is called on the page. */
const names = {
  objName: 'global_obj_name',
  deviceType: 'deviceType',
  date_format: 'date_format',
  appl_date: 'appl_date',
  offline: 'offline',
  user_code: 'userCode',
}

/** Tells the scripts of a survey what they want to know. Names that none of them reads have no effect. */
export function setSurveyPageValue(name: string, value: string): void {
  if (name === 'hostUrl') onPage<(url: string) => void>('getHostUrl')?.(value)
  else if (Object.hasOwn(names, name)) setPageValue(names[name as keyof typeof names], value)
}

/** As scripts of surveys tell devices apart. */
export function getDeviceType({ platform, userAgent } = navigator): 'Mobile' | 'Tablet' {
  if (platform.includes('iPhone')) return 'Mobile'
  return !platform.includes('iPad') && userAgent.includes('Android') && userAgent.includes('Mobile') ? 'Mobile' : 'Tablet'
}

/** For the survey that comes to the user now: another one may have been open since. */
export function setSurveyPageValues(object: string): void {
  const { server, user } = session
  const values = {
    date_format: server.dispDate || server.applDateTime,
    appl_date: server.applDateTime,
    offline: String(!isOnline()),
    user_code: user.userID,
    deviceType: getDeviceType(),
    objName: object,
    hostUrl: server.hostUrl,
  }
  for (const [name, value] of Object.entries(values)) setSurveyPageValue(name, value)
}
