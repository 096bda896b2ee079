import { ZynAlert } from '../client/core/frame/popups/ZynAlert.ts'
import { errorText } from '../kit/log.ts'
import { onPage } from '../kit/window.ts'

interface Place {
  hostURL?: string
}

/**
 * The server's address for everything that names none: the page comes from there. Scripts find it on the page, and may hear of it; where the
 * client stands beside, what it has said there stays.
 */
export function hostUrl(): string {
  for (const place of [window, document] as Place[]) place.hostURL ??= ''
  try {
    onPage<(address: string) => void>('getGlobalHostUrl')?.('')
  } catch (error) {
    ZynAlert.showOnce(`Exception in getHostUrl: ${errorText(error)}`)
  }
  return ''
}
