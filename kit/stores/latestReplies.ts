import { Database } from './database.ts'
import { ownerOfPlace } from './noted.ts'

/** The text of a reply, and when the server gave it. */
export interface KeptReply {
  text: string
  at: number
}

interface Entry extends KeptReply {
  owner: string
  name: string
}

/** The key-value store is small, and what the client needs at once lies there. */
const most = 20

const database = new Database('LATEST_REPLIES', (opened) => {
  opened.createObjectStore('replies', { keyPath: ['owner', 'name'] }).createIndex('latest', ['owner', 'at'])
})

/** The oldest first. Whatever is said to come from the future was kept before the clock was put back. */
async function keysByAge(owner: string): Promise<IDBValidKey[]> {
  const now = [owner, Date.now()]
  const keysIn = (range: IDBKeyRange): Promise<IDBValidKey[]> =>
    database.run('replies', 'readonly', (store) => store.index('latest').getAllKeys(range))
  const [future, past] = [IDBKeyRange.bound(now, [owner, []], true), IDBKeyRange.bound([owner], now)]
  return [...(await keysIn(future)), ...(await keysIn(past))]
}
const removeAll = async (keys: readonly IDBValidKey[]): Promise<void> => {
  for (const key of keys) await database.run('replies', 'readwrite', (store) => store.delete(key))
}

/** The latest replies of each user, for when there is no network. A device that can't keep them does without. */
export const latestReplies = {
  get: (owner: string, name: string): Promise<KeptReply | undefined> =>
    database.run('replies', 'readonly', (store) => store.get([owner, name])).catch(() => undefined),

  async put(owner: string, name: string, { text, at }: KeptReply): Promise<void> {
    try {
      await database.run('replies', 'readwrite', (store) => store.put({ owner, name, text, at } satisfies Entry))
      await removeAll((await keysByAge(owner)).slice(0, -most))
    } catch (error) {
      console.error(`A reply isn't kept: ${error}`)
    }
  },

  /** With the user's last connection: those of all his places. */
  async forget(owner: string): Promise<void> {
    const keys = (await database.run('replies', 'readonly', (store) => store.getAllKeys())) as [place: string, name: string][]
    await removeAll(keys.filter(([place]) => ownerOfPlace(place) === owner))
  },
}
