import { keyValueStore } from '../../kit/stores/keyValueStore.ts'
import { type KeptReply, latestReplies } from '../../kit/stores/latestReplies.ts'
import { notedOwner, notedPlace } from '../../kit/stores/noted.ts'
import { onPage } from '../../kit/window.ts'

/** What components keep for their user. Texts lie under their names and his, where pages look for them. */
export interface OwnStore {
  getText(name: string): string
  setText(name: string, text: string): void
  getReply(name: string): Promise<KeptReply | undefined>
  setReply(name: string, reply: KeptReply): Promise<void>
}

const texts = new Map<string, string>()
const replies = new Map<string, KeptReply>()

const ofNobody: OwnStore = {
  getText: (name) => texts.get(name) ?? '',
  setText: (name, text) => void texts.set(name, text),
  getReply: async (name) => replies.get(name),
  setReply: async (name, reply) => void replies.set(name, reply),
}

const storeOf = (owner: string, place: string): OwnStore => ({
  getText: (name) => keyValueStore.get(name + owner) ?? '',
  setText: (name, text) => void keyValueStore.set(name + owner, text),
  getReply: (name) => latestReplies.get(place, name),
  setReply: (name, reply) => latestReplies.put(place, name, reply),
})

const storeFor = (owner: string, place = owner): OwnStore => (owner ? storeOf(owner, place) : ofNobody)

/** Under which name the device keeps what belongs to whoever works here now. */
export const presentOwner = (): string => onPage<() => string>('ownName')?.() ?? notedOwner()

/**
 * Of whoever works here now. Whoever waits for a reply takes it before he asks: another one may be here when that comes. Its replies lie under
 * "ANN()", apart from those of all his places: of each name only the latest are kept, and figures come by the dozen.
 */
export const ownStore = (): OwnStore => storeFor(presentOwner(), `${presentOwner()}()`)

const presentPlace = (): string => onPage<() => string>('ownPlace')?.() ?? notedPlace()

/** The same for what depends on his application and site. `isHere`: whether he still stands there. */
export function placeStore(): OwnStore & { isHere(): boolean } {
  const place = presentPlace()
  return { ...storeFor(place), isHere: () => place === presentPlace() }
}
