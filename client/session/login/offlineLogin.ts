import { protectedStore } from '../../../kit/stores/protectedStore.ts'
import type { ServerInfo } from '../../../wire/signIn/serverInfo.ts'
import { serverName } from '../../core/serverName.ts'
import { session } from '../../core/session.ts'
import { type SignIn, signIn } from '../signIn.ts'

/** The last accepted login of a user, by which he comes in without a network. */
interface KeptLogin {
  /** The name of the server that has let the user in: he comes in by this login at no other one. */
  server: string
  digest: string
  /** Empty while a device that was verified meanwhile hasn't signed in again. */
  reply: string
  /** How this server writes dates. Older versions haven't kept it with the login. */
  formats?: ServerInfo
}

/**
 * One entry for each user, server and application. The digest opens the door as the password does: it lies encrypted in the entry, not in its
 * key.
 */
function userKey(): string {
  const user = signIn.userId.toLowerCase() // the server doesn't mind the case either
  const at = `${user}@${serverName(signIn.serverUrl)}`
  return `${at}_/vetra/AuthenticateServlet?USER=${user}&conApplNm=${session.application.conApplNm}`
}

/** At all servers: older versions kept one for all of them. What stands before the path tells nobody apart, for a code may be a mail address. */
async function keysOf(userId: string): Promise<string[]> {
  const own = `_/vetra/AuthenticateServlet?USER=${userId.toLowerCase()}&`
  return (await protectedStore.keys()).filter((key) => key.includes(own))
}

/** By their keys. */
async function loginsAt(serverUrl: string, userId: string): Promise<Map<string, KeptLogin>> {
  const read = async (key: string): Promise<[string, KeptLogin]> => [key, JSON.parse((await protectedStore.get(key)) ?? '{}')]
  const logins = await Promise.all((await keysOf(userId)).map(read))
  return new Map(logins.filter(([, { server }]) => server === serverName(serverUrl)))
}

const keep = (key: string, login: KeptLogin): Promise<boolean> => protectedStore.set(key, JSON.stringify(login))

/** Keeps the reply to an accepted login. From now on only this password opens the user's applications without a network. */
export async function keepReply(reply: string): Promise<void> {
  const { userId, serverUrl, digest } = signIn
  const { applDateTime, applDateTimeFormat } = session.server
  const formats = { APPL_DATE_FORMAT: applDateTime, APPL_DATETIME_FORMAT: applDateTimeFormat }
  await moveLogins(userId, serverUrl, digest)
  await keep(userKey(), { server: serverName(serverUrl), digest, reply, formats })
}

/** The kept reply for this user and password; `unknown` when this user never signed in here. */
export async function keptReply(): Promise<
  { kind: 'unknown' } | { kind: 'other password' } | { kind: 'reply'; text: string; formats?: ServerInfo }
> {
  const all = await loginsAt(signIn.serverUrl, signIn.userId)
  const own = all.get(userKey())
  // An application that he chose after the sign-in has none yet. What the server says of him is the same in all of them.
  const logins = own ? [own] : [...all.values()]
  const login = logins.find(({ digest }) => digest === signIn.digest)
  if (login) return { kind: 'reply', text: login.reply, formats: login.formats }
  return { kind: logins.length ? 'other password' : 'unknown' }
}

/** From now on the new password lets him in without a network, in every application, and the old one doesn't. */
export async function moveLogins(userId: string, serverUrl: string, digest: string): Promise<void> {
  for (const [key, login] of await loginsAt(serverUrl, userId)) await keep(key, { ...login, digest })
}

/** A password that the server has refused lets nobody in without a network either. Logins with another password stay. */
export async function closeLogins({ userId, serverUrl, digest }: Pick<SignIn, 'userId' | 'serverUrl' | 'digest'> = signIn): Promise<void> {
  for (const [key, login] of await loginsAt(serverUrl, userId)) if (login.digest === digest) await protectedStore.remove(key)
}

export async function forgetLogins(userId: string, serverUrl: string): Promise<void> {
  for (const key of (await loginsAt(serverUrl, userId)).keys()) await protectedStore.remove(key)
}
