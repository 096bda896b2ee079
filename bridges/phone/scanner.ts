import { onPage } from '../../kit/window.ts'
import { callPhone, hasPhone } from './bridge.ts'

type Heard = (answer: unknown) => void
type Scan = (options: { flash: 'off' }, read: Heard, failed: Heard) => void

/** Android's scanner is an object of the page. */
const onAndroid = (): Scan | undefined => onPage('cloudSky.zBar.scan')

const options = {
  showFlipCameraButton: true,
  showTorchButton: true,
  formats: 'QR_CODE,PDF_417',
  orientation: 'landscape',
  disableAnimations: true,
  disableSuccessBeep: false,
}

export const hasScanner = (isIos: boolean): boolean => (isIos ? hasPhone() : onAndroid() !== undefined)

/** What the camera has read; empty when its user has closed it before. */
export async function scan(isIos: boolean): Promise<string> {
  if (isIos) return String(((await callPhone('BarcodeScanner', 'scan', [options])) as { text?: string }).text ?? '')
  return new Promise((read, failed) => {
    const scanner = onAndroid()
    if (scanner) scanner({ flash: 'off' }, (text) => read(String(text ?? '')), failed)
    else failed(new Error('No scanner.'))
  })
}
