import type { WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import type { Screens } from '../../core/screens.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { storedConnections } from '../connections/connections.ts'
import { prefixOf, type StoredConnection } from '../connections/StoredConnection.ts'
import { signInKept } from '../connections/signInKept.ts'
import { keptPassword } from './keptPassword.ts'
import { OTPLogin } from './OTPLogin.ts'
import { PinPage } from './PinPage.ts'
import { storedPin } from './pin.ts'

/** Who has a PIN on this device needs no code, and goes on where he was the last time. */
export async function open(from: WallToWallPanel | undefined, what: Screens['oneTimeCode']): Promise<WallToWallPanel> {
  const page = new OTPLogin(from, what)
  const record = what.mobile === undefined ? await lastConnection() : undefined
  const { curUser = '', currhostUrl } = record ?? {}
  const pin = (await keptPassword(curUser, currhostUrl)) && (await storedPin(curUser, currhostUrl))
  if (!record || !pin) return page
  return new PinPage(page, record, pin, (how) => {
    if (how === 'left') return
    page.enter()
    if (how === 'unlocked') void signInKept(record, page)
  })
}

async function lastConnection(): Promise<StoredConnection | undefined> {
  const user = ZynStorage.getLocalItem('userName')
  const last = ZynStorage.getLocalItem('curConnection')
  const own = [...(await storedConnections())].filter(([, { curUser }]) => curUser === user)
  const [, record] = own.find(([key]) => prefixOf(key) === last) ?? own[0] ?? []
  return record
}
