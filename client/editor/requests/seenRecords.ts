import { oneByOne } from '../../../kit/oneByOne.ts'
import { readList } from '../../../kit/texts/lists.ts'
import type { EditedForm } from '../../../wire/records/recordData.ts'
import { session } from '../../core/session.ts'
import { connectionKey } from '../../core/storage/connectionKey.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'

/** Seen records share the store of the phone with what waits to be sent, so only the last ones stay. */
const longest = 50
const separator = '\n'

/** Where the rows of a record lie on the device, once their user has seen them. Not every way to a record ends its key with a colon. */
export const seenKey = ({ object, keys }: Pick<EditedForm, 'object' | 'keys'>): string =>
  connectionKey(`SEEN_RECORD_${session.user.userID}_${object}_${keys.replace(/:?$/, ':')}`)

const inTurn = oneByOne()

/** Notes that a record has been seen. The one that was seen longest ago makes way. */
export const noteSeen = (key: string): Promise<void> =>
  inTurn(async () => {
    const listKey = connectionKey(`SEEN_RECORDS_${session.user.userID}`)
    const others = readList(await ZynStorage.getItem(listKey), separator).filter((one) => one !== key)
    await ZynStorage.setItem(listKey, [key, ...others].slice(0, longest).join(separator))
    for (const old of others.slice(longest - 1)) await ZynStorage.removeItem(old)
  })
