import { endingWith } from '../endingWith.ts'

/** A request as it leaves the client. */
export interface ServletRequest {
  method: 'GET' | 'POST'
  url: string
  headers?: Record<string, string>
  body?: string | Blob | FormData
  /** For a machine that isn't the suite's server: it gets no cookies. */
  foreign?: boolean
}

/** Status 0 stands for no reply at all: no network, no server, or none in time. */
export interface ServletReply {
  status: number
  text: string
  /** No reply has come, but the request has left: the server may have done what it asks for. */
  hasLeft?: boolean
  /** No reply has come by the time that its user had waited long enough. */
  isGivenUp?: boolean
}

/** A finish or a long report may take its time on the server; after three minutes nobody answers any more. */
export const longestWait = 180_000

export async function send(
  { url, foreign, ...request }: ServletRequest,
  until?: AbortSignal,
  longest = longestWait,
): Promise<ServletReply> {
  const end = endingWith(until)
  const timer = setTimeout(() => end.abort(), longest)
  // In a tunnel the phone has none any more by the time that the line breaks.
  const hasLeft = navigator.onLine && !end.signal.aborted
  try {
    const reply = await fetch(url, { ...request, credentials: foreign ? 'omit' : 'include', signal: end.signal })
    return { status: reply.status, text: await reply.text() }
  } catch {
    return { status: 0, text: '', hasLeft }
  } finally {
    clearTimeout(timer)
    end.abort()
  }
}
