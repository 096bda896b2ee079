import type { DeviceStatus, LoginReply, LoginStatus } from '../../../wire/signIn/login.ts'
import type { Stop } from '../signIn.ts'
import { text } from '../texts.ts'

/** What the server's answer to a login asks of the client. */
type LoginOutcome =
  ({ kind: 'stop'; message: string } & Stop) | { kind: 'ask for approval' } | { kind: 'verify by code' } | { kind: 'accepted' }

/** The user counts first, then his device. A state that this client doesn't know lets nobody in. */
export function loginOutcome({ STATUS_CODE, DEVICE_STATUS }: Pick<LoginReply, 'STATUS_CODE' | 'DEVICE_STATUS'>): LoginOutcome {
  const status = STATUS_CODE as LoginStatus
  if (status === 'REJECTED') return { kind: 'stop', message: text.credentialsRejected, field: 'password' }
  if (status !== 'ACCEPTED') return { kind: 'stop', message: text.authenticationFailed }
  switch (DEVICE_STATUS as DeviceStatus | '') {
    case 'REGISTERED':
    case '':
      return { kind: 'accepted' }
    case 'STRICTLY_ENFORCED':
      return { kind: 'stop', message: text.onlyRegisteredDevice }
    case 'PENDING':
      return { kind: 'stop', message: text.approvalPending }
    case 'UNKNOWN':
      return { kind: 'ask for approval' }
    case 'VERIFY':
      return { kind: 'verify by code' }
    default:
      return { kind: 'stop', message: text.authenticationFailed }
  }
}
