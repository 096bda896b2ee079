import type { Application } from '../../../wire/signIn/applications.ts'
import { session } from '../../core/session.ts'
import { callNextProcess } from '../landing.ts'
import { signIn } from '../signIn.ts'
import { storedConnections, useConnection } from './connections.ts'
import { applicationOf, isSameUser, type StoredConnection } from './StoredConnection.ts'

/** The connections that this user has left on the device, each as the application to which it leads. */
export async function ownConnections(): Promise<Map<Application, StoredConnection>> {
  const own = [...(await storedConnections()).values()].filter((one) => isSameUser(one, signIn.record))
  return new Map(own.map((record) => [applicationOf(record), record]))
}

/** Application and site are those of the last time. `check` runs once what is kept on the device is this connection's. */
export async function resumeConnection(record: StoredConnection, check?: () => Promise<void>): Promise<void> {
  const { application, user } = session
  Object.assign(signIn.record, record)
  application.conApplNm = record.selectedAppName ?? ''
  application.siteCode = record.selectedSiteCode ?? ''
  user.profileID = record.selectedSiteProfileId || signIn.profileId
  await callNextProcess(async () => {
    await useConnection()
    await check?.()
  })
}
