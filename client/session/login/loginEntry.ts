import { serverName } from '../../core/serverName.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import type { Stop } from '../signIn.ts'
import { text } from '../texts.ts'

/** What stands in the login form. */
export interface LoginEntry {
  userId: string
  password: string
  server: string
  protocol: 'http' | 'https'
  device: 'MZ' | 'TABPC'
  workOffline: boolean
  savePassword: boolean
}

const scheme = /^(https?):\/\//i

/** The protocol with which the text in the server's field begins, if any: it counts more than the list of protocols. */
export const namedProtocol = (server: string): LoginEntry['protocol'] | undefined =>
  scheme.exec(server.trim())?.[1]?.toLowerCase() as LoginEntry['protocol'] | undefined

/** The protocol of the last sign-in, if that went to this server. */
export function lastProtocol(server: string): LoginEntry['protocol'] | undefined {
  const last = ZynStorage.getLocalItem('hostUrl') ?? ''
  return serverName(last) === serverName(server) ? namedProtocol(last) : undefined
}

/** Protocol and server, to which every path is appended; empty for the page's own server. */
export function serverUrl({ server, protocol }: Pick<LoginEntry, 'server' | 'protocol'>): string {
  const name = server.trim().replace(/\/+$/, '')
  return !name || scheme.test(name) ? name : `${protocol}://${name}`
}

/** What is missing for a sign-in. */
export function missing({ userId, server, workOffline }: LoginEntry, digest: string, needsServer: boolean): Stop | undefined {
  if (!userId.trim() || !digest) return { message: text.credentialsMissing, field: userId.trim() ? 'password' : 'userId' }
  return needsServer && !workOffline && !server.trim() ? { message: text.serverMissing, field: 'server' } : undefined
}

/** Whoever gave out the phone has set its server; his own people may go to another. */
export const mayChangeServer = (userId: string, unlockPrefix: string): boolean =>
  unlockPrefix !== '' && userId.toLowerCase().startsWith(unlockPrefix.toLowerCase())
