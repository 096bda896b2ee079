import { notedUser } from '../../kit/stores/noted.ts'
import { onPage } from '../../kit/window.ts'
import { readRefusal } from '../../wire/refusal.ts'
import { belowServer } from './serverAddress.ts'

/** For whom a component asks, and whether the server knows him. `turned away`: his session is over, as the client has told him. */
interface Asker {
  user: string
  standing: 'known' | 'no answer' | 'turned away'
}

export async function findUser(): Promise<Asker> {
  const askedBy = onPage<() => Promise<Asker>>('askedBy')
  return askedBy ? askedBy() : { user: notedUser(), standing: 'known' }
}

/**
 * The client leads its user to the login, once; behind it he finds the component again. `askedAt`: when the refused request left. False
 * where there is no client that would tell him.
 */
export function tellSignedOut(askedAt: number): boolean {
  const tell = onPage<(askedAt: number) => void>('componentSignedOut')
  tell?.(askedAt)
  return tell !== undefined
}

/** In milliseconds. The user has waited for the file itself before anybody looks why it doesn't come. */
const longestLook = 10_000

/** Whether a file of the server doesn't come because the session is over: then the server sends words in its place. */
export async function isSignedOut(path: string): Promise<boolean> {
  const askedAt = performance.now()
  const { standing } = await findUser()
  if (standing !== 'known') return standing === 'turned away'
  const stop = new AbortController()
  const timer = setTimeout(() => stop.abort(), longestLook)
  try {
    const reply = await fetch(belowServer(path), { credentials: 'include', signal: stop.signal })
    const isInWords = /text|xml|json/.test(reply.headers.get('Content-Type') ?? '')
    const isLost = isInWords && readRefusal(reply.status, await reply.text())?.kind === 'signed out'
    if (isLost) tellSignedOut(askedAt)
    return isLost
  } catch {
    return false
  } finally {
    clearTimeout(timer)
    stop.abort() // the rest of a film
  }
}
