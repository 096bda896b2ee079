import { longestWait, type ServletReply, type ServletRequest } from './transport.ts'

export interface UploadManner {
  signal?: AbortSignal
  /** Hears how many bytes of how many have left. */
  moved?(sent: number, of: number): void
}

/**
 * Sends a file: as the body itself, or as a part of a form. A large one may take long on a slow network, so the upload ends only when
 * nothing has moved for three minutes; `fetch` couldn't tell. Status 0 stands for no reply at all.
 */
export function upload({ method, url, headers = {}, body }: ServletRequest, { signal, moved }: UploadManner = {}): Promise<ServletReply> {
  if (signal?.aborted) return Promise.resolve({ status: 0, text: '' })
  const hasLeft = navigator.onLine
  const request = new XMLHttpRequest()
  const stop = (): void => request.abort()
  let timer = setTimeout(stop, longestWait)
  const follow = (): void => {
    clearTimeout(timer)
    timer = setTimeout(stop, longestWait)
  }
  return new Promise((resolve) => {
    // Comes after every end: the reply, a broken line, an abort.
    request.onloadend = () => {
      clearTimeout(timer)
      signal?.removeEventListener('abort', stop)
      resolve({ status: request.status, text: request.responseText, hasLeft: !request.status && hasLeft })
    }
    request.onprogress = follow
    request.upload.onprogress = ({ loaded, total }) => {
      follow()
      moved?.(loaded, total)
    }
    request.open(method, url)
    request.withCredentials = true
    for (const [name, value] of Object.entries(headers)) request.setRequestHeader(name, value)
    signal?.addEventListener('abort', stop)
    request.send(body)
  })
}
