import { protectedStore } from '../../kit/protectedStore.ts'
import { session } from '../core/session.ts'
import { signIn } from './signIn.ts'

/** The last accepted login of a user, by which he comes in without a network. */
interface KeptLogin {
  digest: string
  /** Empty while a device that was verified meanwhile hasn't signed in again. */
  reply: string
}

/** One entry for each user and application. The digest opens the door as the password does: it lies encrypted in the entry, not in its key. */
function userKey(): string {
  const user = signIn.userId.toLowerCase() // the server doesn't mind the case either
  return `${user}_/vetra/AuthenticateServlet?USER=${user}&conApplNm=${session.application.conApplNm}`
}

export const keepReply = (reply: string): Promise<boolean> =>
  protectedStore.set(userKey(), JSON.stringify({ digest: signIn.digest, reply } satisfies KeptLogin))

/** The kept reply for this user and password; `unknown` when this user never signed in here. */
export async function keptReply(): Promise<{ kind: 'unknown' } | { kind: 'other password' } | { kind: 'reply'; text: string }> {
  const kept = await protectedStore.get(userKey())
  if (kept === undefined) return { kind: 'unknown' }
  const { digest, reply }: KeptLogin = JSON.parse(kept)
  return digest === signIn.digest ? { kind: 'reply', text: reply } : { kind: 'other password' }
}
