import { isSameName } from '../../../kit/texts/isSameName.ts'
import { session } from '../../core/session.ts'
import { ownName } from '../../core/storage/userServers.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'

/** Whether an object can be worked with on this device without a network. Its list names them whole, whatever stands between them. */
export const isOfflineObject = (name: string): boolean =>
  !session.hostedMode &&
  Boolean(
    ZynStorage.getLocalItem(`OFFLINE-OBJ-${ownName(session.user.userID)}`)
      ?.match(/[\p{L}\p{N}_]+/gu)
      ?.some((one) => isSameName(one, name)),
  )
