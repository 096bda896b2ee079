import { endingWith } from '../endingWith.ts'
import { within } from '../within.ts'
import { longestWait } from './transport.ts'

export interface FetchManner {
  signal?: AbortSignal
  /** Hears how many bytes of how many have come; of 0 where the server doesn't say how large the file is. */
  moved?(come: number, of: number): void
  /** What the server makes the file of. */
  form?: URLSearchParams
}

/** The server doesn't know the user any more. */
export class SignedOut extends Error {}

/** Nobody has answered, or not to the end. */
export class NotReached extends Error {}

/** Status 0 stands for a file that hasn't come, or only in part. */
interface FetchedFile {
  status: number
  content: Blob
}

/** Fetches a file. A film may take long on a slow network, so it ends only when nothing has come for three minutes. */
export async function fetchFile(url: string, { signal, moved, form }: FetchManner = {}): Promise<FetchedFile> {
  const end = endingWith(signal)
  try {
    const reply = await within(
      longestWait,
      fetch(url, { credentials: 'include', signal: end.signal, ...(form && { method: 'POST', body: form }) }),
    )
    const size = Number(reply.headers.get('Content-Length'))
    const reader = reply.body!.getReader()
    // The web view keeps these where it likes: in the page's own memory a film would end the app.
    const parts: Blob[] = []
    let come = 0
    for (let next = await within(longestWait, reader.read()); !next.done; next = await within(longestWait, reader.read())) {
      parts.push(new Blob([next.value]))
      come += next.value.length
      moved?.(come, size)
    }
    return { status: reply.status, content: new Blob(parts, { type: reply.headers.get('Content-Type') ?? '' }) }
  } catch {
    return { status: 0, content: new Blob() }
  } finally {
    end.abort()
  }
}
