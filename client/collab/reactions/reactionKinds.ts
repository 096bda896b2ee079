/*
 * Gives the name and the emoji to draw for a reaction id; the Record type makes the compiler
 * demand all six.
 */
import type { ReactionId } from '../../../wire/social/reactions.ts'
import { text } from '../texts.ts'

export const reactionKinds: Readonly<Record<ReactionId, { name: string; sign: string }>> = {
  1: { name: text.like, sign: '👍' },
  2: { name: text.love, sign: '❤️' },
  3: { name: text.haha, sign: '😆' },
  4: { name: text.wow, sign: '😮' },
  5: { name: text.sad, sign: '😢' },
  6: { name: text.angry, sign: '😡' },
}
