import { type JsonObject, objectsIn } from '../../kit/texts/jsonValues.ts'
import { type Exchange, orNothing } from '../exchange.ts'
import { readReplyJson, writeReplyJson } from '../jsonReply.ts'

/** "1" Like, "2" Love, "3" HaHa, "4" Wow, "5" Sad, "6" Angry. */
export type ReactionId = '1' | '2' | '3' | '4' | '5' | '6'

/** The reactions of one kind, and who has given them. */
export interface Reactions {
  id: ReactionId
  count: number
  users: readonly { id: string; name: string; at: number }[]
}

/** In the order of the kinds; those that nobody has given aren't there. */
function readReactions(text: string): Reactions[] {
  return Object.entries((readReplyJson(text, ...'123456') ?? {}) as Record<string, JsonObject | null>)
    .map(([id, given]) => ({
      id: id.trim() as ReactionId,
      count: Number(given?.count) || 0,
      users: objectsIn(given?.usersList).map(({ userId, userName, addTimestamp }) => ({
        id: String(userId ?? '').trim(),
        name: String(userName ?? '').trim(),
        at: Number(addTimestamp) || 0,
      })),
    }))
    .filter(({ id, count }) => /^[1-6]$/.test(id) && count > 0)
    .sort((one, other) => Number(one.id) - Number(other.id))
}

export const writeReactions = (reactions: readonly Reactions[]): string =>
  writeReplyJson(
    reactions,
    Object.fromEntries(
      reactions.map(({ id, count, users }) => [
        id,
        { count, usersList: users.map((user) => ({ userId: user.id, userName: user.name, addTimestamp: user.at })) },
      ]),
    ),
  )

interface Reacting {
  post: string
  /** The user's reaction until now, and the new one; without one he has none. */
  before?: ReactionId
  now?: ReactionId
}

const path = '/vetra/SocialComponentActionServlet'

/** How people react to a post. */
export const reactions: Exchange<{ post: string }, Reactions[]> = {
  needs: 'proof',
  method: 'GET',
  path,
  parameters: ({ post }) => ({ action: 'GET_REACTIONS_DATA', POST_ID: post }),
  read: readReactions,
}

/** Says how the user reacts to it. Some servers answer with all reactions as they are then. */
export const react = orNothing<Reacting, Reactions[]>({
  changes: true,
  method: 'GET',
  path,
  parameters({ post, before, now }) {
    const POST_ID = post
    if (before && now) return { action: 'Update_ReactionData', POST_ID, PREV_REACTION_ID: before, NEW_REACTION_ID: now }
    return now ? { action: 'REACTION', POST_ID, REACTION_ID: now } : { action: 'Delete_Reaction', POST_ID, REACTION_ID: before }
  },
  read(text) {
    const now = readReactions(text)
    if (!now.length) throw new Error('No reactions.')
    return now
  },
})
