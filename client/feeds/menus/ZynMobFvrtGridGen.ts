import { isOnline } from '../../../bridges/phone/network.ts'
import { debug } from '../../../kit/log.ts'
import type { ExplorerMenuEntry } from '../../../wire/menus/explorer.ts'
import { favourites } from '../../../wire/menus/favourites.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { ask } from '../../core/requests/ask.ts'
import { session } from '../../core/session.ts'
import { connectionKey } from '../../core/storage/connectionKey.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { isFolder, toMenuEntry } from './openObject.ts'

export const ZynMobFvrtGridGen = {
  /** The user's short list, from the device where it is kept. `unattended`: nobody waits for it, and nobody is told what is wrong. */
  async getFavourites({ unattended = false } = {}): Promise<ExplorerMenuEntry[] | undefined> {
    // Taken before the wait: after it another user may be signed in.
    const { hostedMode: hosted, loginMode = '', user, objects } = session
    const keep = connectionKey(`${user.userID}_FAVOURITE`)
    if (!isOnline() && !(await ZynStorage.getItem(keep))) return undefined
    const answer = await ask(favourites, { hosted, loginMode }, { keep, gates: !unattended, unattended, busy: false })
    if (answer.kind === 'refused' && !unattended) void ZynAlert.showAlert(answer.message)
    if (answer.kind === 'failed') debug(`RequestException : ${answer.message}`)
    if (answer.kind !== 'reply') return undefined
    // Many never open the explorer, and their records would bear the names that only the server uses.
    const isKnown = (name: string): boolean => objects.some((known) => known.name === name)
    objects.push(...answer.reply.filter((entry) => !isFolder(entry) && !isKnown(entry.objName)).map(toMenuEntry))
    return answer.reply
  },
}
