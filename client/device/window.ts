import { offer } from '../../kit/window.ts'
import { encodeQrCode } from './employeeQr.ts'
import { nativeAlert } from './nativeAlert.ts'

/** For pages and components. */
export const offerDeviceFunctions = (): void => offer({ nativeAlert, getEncodedQr: () => encodeQrCode() }, { scriptsOnly: true })

/** What pages and the phone's viewers have in common with the client. */
interface Page {
  /** For the next file that is opened, and only for that: what its viewer needs to reach the server by itself. */
  npdata?: { data?: unknown }
  /** The path of the file that was opened last. */
  _copp?: string
}

/** Gives out the credentials for the next file, once. They must never get into a log. */
export function takeCredentials(): unknown {
  const page = window as Page
  const { data = [] } = page.npdata ?? {}
  delete page.npdata
  return data
}

export const nameOpenFile = (path: string): void => void Object.assign(window, { _copp: path } satisfies Page)
