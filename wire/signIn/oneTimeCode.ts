import { sha256Digest } from '../../kit/texts/digest.ts'
import type { Exchange } from '../exchange.ts'

const accepted = '1'
const refused = '0'
/** What is refused says why behind the "0" and one more character. */
const reason = (text: string): string => text.slice(2).trim()

type SentCode = { kind: 'sent' } | { kind: 'refused'; message: string }

/** Has a code sent to a mobile number that the company knows. By the hash, phones find the message that is meant for this app. */
export const sendOneTimeCode: Exchange<{ mobile: string; appHash: string }, SentCode> = {
  needs: 'proof',
  method: 'POST',
  path: '/vetra/AuthenticateServlet',
  body: 'form',
  parameters: ({ mobile, appHash }) => ({ action: 'SEND_OTP', MOBILE_NO: mobile, APP_HASH: appHash || undefined }),
  read(text) {
    if (text.trim() === accepted) return { kind: 'sent' }
    if (text.startsWith(refused)) return { kind: 'refused', message: reason(text) }
    throw new Error('Neither sent nor refused.')
  },
}

/** The user who owns the number, and the digest of his password, under which his session goes on. */
interface OneTimeCodeUser {
  kind: 'accepted'
  /** The login reply, as after a password. */
  login: string
  user: string
  digest: string
}

/** What the server answers to a login request with the action "VERIFY_OTP". */
export function readVerifiedCode(text: string): OneTimeCodeUser | { kind: 'refused'; message: string } {
  if (text.startsWith(refused)) return { kind: 'refused', message: reason(text) }
  // Some servers end a reply with a new line, which is no part of the password.
  const [login = '', credentials = ''] = text.replace(/[\r\n]+$/, '').split('~SEP~')
  const [user = '', password = ''] = credentials.split('~SEPE~')
  if (!user || !password) throw new Error('No user for this code.')
  // Servers that have only the digest send that.
  const digest = /^[\da-f]{64}$/i.test(password) ? password : sha256Digest(password)
  return { kind: 'accepted', login, user, digest }
}
