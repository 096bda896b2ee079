import { endingWith } from '../../../kit/endingWith.ts'
import type { ServletReply, ServletRequest } from '../../../kit/requests/transport.ts'
import { type UploadManner, upload } from '../../../kit/requests/upload.ts'
import { heldRequests } from './heldRequests.ts'
import { isReplaced } from './sessionMark.ts'

/**
 * A file may be on its way for long. It is stopped as soon as another user signs in, here or in another page: the server would take what
 * arrives after that for a file of the new user.
 */
export async function sendFile(request: ServletRequest, { signal, moved }: UploadManner): Promise<ServletReply> {
  const end = endingWith(signal)
  const check = (): void => {
    if (heldRequests.areHeld || isReplaced()) end.abort()
  }
  // Hears when another page notes that the session belongs to another user.
  addEventListener('storage', check, { signal: end.signal })
  const follow = (sent: number, of: number): void => {
    check()
    moved?.(sent, of)
  }
  try {
    return await upload(request, { signal: end.signal, moved: follow })
  } finally {
    end.abort()
  }
}
