import * as scanner from '../../bridges/phone/scanner.ts'
import { errorText } from '../../kit/log.ts'
import { ZynAlert } from '../core/frame/popups/ZynAlert.ts'
import { session } from '../core/session.ts'
import { text } from './texts.ts'

const isIos = (): boolean => session.device.platform === 'IOS'

/** Whether this phone can scan at all: without a scanner nobody should be offered one. */
export const hasScanner = (): boolean => scanner.hasScanner(isIos())

/** The code before the camera. Nothing when the user has closed the scanner, or knows why there is none. */
export async function scanBarcode(): Promise<string | undefined> {
  try {
    return (await scanner.scan(isIos())) || undefined
  } catch (error) {
    const reason = errorText(error)
    // Some scanners report a failure when the user has changed his mind.
    if (!/cancel/i.test(reason)) await ZynAlert.showAlert(text.scanningFailed + reason)
    return undefined
  }
}
