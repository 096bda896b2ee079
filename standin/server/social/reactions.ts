/*
 * Keeps who has reacted to which post. For each visitor a map leads from the post to a second map,
 * from a user's code to his reaction, so a person has at most one for a post and a new one
 * replaces the old. Every handler gets that inner map from givenTo, which fills it on the first
 * request; tell then turns it round into reactions with their users.
 */
import { type ReactionId, type Reactions, writeReactions } from '../../../wire/social/reactions.ts'
import { type Asked, done, type SessionAnswers } from '../answers.ts'
import { company } from '../readCompany.ts'
import { chance, seedOf } from '../records/chance.ts'
import type { Session } from '../visitors.ts'
import { colleaguesOf } from './Colleagues.ts'

type Given = Map<string, ReactionId>

/** Who has reacted to a post, by his code; some have from the start. */
function givenTo({ visitor }: Asked, post: string): Given {
  const { reactions } = colleaguesOf(visitor)
  const known = reactions.get(post)
  // The stored map itself is handed out, so what change does to it lasts. An empty one counts as
  // known and isn't filled again.
  if (known) return known
  const seed = seedOf(post)
  // DEMO is left out, so that user starts without a reaction.
  const others = company.users.filter(({ code }, index) => code !== 'DEMO' && chance(seed, index) < 0.3)
  // A chance of 0.5 gives 1 + floor(3) = 4, sent as the text "4".
  const given: Given = new Map(others.map(({ code }, index) => [code, String(1 + Math.floor(chance(seed, index, 1) * 6)) as ReactionId]))
  reactions.set(post, given)
  return given
}

function tell(given: Given): string {
  const byKind = new Map<ReactionId, Reactions['users'][number][]>()
  for (const [id, kind] of given) {
    const name = company.users.find(({ code }) => code === id)?.name ?? id
    // No time is kept with a reaction, so each gets the moment of the request. A code that isn't
    // among the company's users stands in for the name.
    byKind.set(kind, [...(byKind.get(kind) ?? []), { id, name, at: Date.now() }])
  }
  return writeReactions([...byKind].map(([id, users]) => ({ id, count: users.length, users })))
}

/**
 * Makes a handler out of one step on the map: it finds the map, runs the step and answers done.
 * What the step returns is ignored, so set and delete both fit.
 */
const change =
  (react: (given: Given, user: string, values: Asked['values']) => unknown) =>
  (asked: Asked, { user }: Session): string => {
    react(givenTo(asked, asked.values.POST_ID ?? ''), user.code, asked.values)
    return done
  }

const kindIn = (value = ''): ReactionId => value as ReactionId

export const reactions: SessionAnswers = {
  'SocialComponentActionServlet GET_REACTIONS_DATA': (asked) => tell(givenTo(asked, asked.values.POST_ID ?? '')),
  'SocialComponentActionServlet REACTION': change((given, user, { REACTION_ID }) => given.set(user, kindIn(REACTION_ID))),
  'SocialComponentActionServlet Update_ReactionData': change((given, user, { NEW_REACTION_ID }) =>
    given.set(user, kindIn(NEW_REACTION_ID)),
  ),
  'SocialComponentActionServlet Delete_Reaction': change((given, user) => given.delete(user)),
}
