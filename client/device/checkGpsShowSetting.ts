import { showGPSSettings } from '../../bridges/phone/position.ts'
import { session } from '../core/session.ts'

/** True where the server doesn't insist on a position; else what became of the phone's settings, which open for its user. */
export async function checkGpsShowSetting(): Promise<unknown> {
  const { GEO_POS_OPTION: option } = session.position
  const isDemanded = session.page.callerInterface === 'MOBILE' && !session.hostedMode && (option === '2' || option === '3')
  return isDemanded ? showGPSSettings(option) : true
}
