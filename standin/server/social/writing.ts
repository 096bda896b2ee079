/*
 * Adds posts to groups and takes them back. A new post goes through colleagues.write, and the post
 * this returns gives its id to the reply and to answerSoon, which only sets timers, so the reply
 * doesn't wait for colleagues to react. Taking back marks the post and removes nothing.
 */
import { writeXml } from '../../../kit/texts/xml.ts'
import type { Post } from '../../../wire/social/posts.ts'
import { type Asked, done, type SessionAnswers } from '../answers.ts'
import { errorReply } from '../errors.ts'
import { company } from '../readCompany.ts'
import { findUser } from '../signIn/users.ts'
import type { Session } from '../visitors.ts'
import { type Colleagues, colleaguesOf } from './Colleagues.ts'

/**
 * A missing or empty text reads as an empty list; JSON.parse would throw on ''.
 */
const readTexts = (json = ''): string[] => JSON.parse(json || '[]')

/** Where colleagues are awake, one reacts some seconds later, and then somebody writes. */
function answerSoon(colleagues: Colleagues, { id, owner: user }: Post, code: string): void {
  // Looked up among the company's groups and not the visitor's, so a group that isn't in the
  // company's data stays quiet.
  const group = company.groups.find((one) => one.code === code)
  // The writer is left out, so that he doesn't answer himself, and codes that belong to no user
  // fall away.
  const others = (group?.members ?? []).filter((member) => member !== user).flatMap((member) => findUser(member) ?? [])
  // With just one other member, second is first: he reacts and also writes.
  const [first, second = first] = others
  if (!group?.awake || !first) return
  setTimeout(() => colleagues.reactions.set(id, new Map([[first.code, '1']])), 2_000)
  setTimeout(() => colleagues.announce({ group: code, user: second!, message: group.awake! }), 5_000)
}

/** One that comes again, because nobody heard the first answer, is another post: so clients never repeat it by themselves. */
function addPost({ visitor, values }: Asked, { user }: Session): string {
  const { GROUP_ID = '', postData: message = '', postDate: date = '' } = values
  const colleagues = colleaguesOf(visitor)
  const group = colleagues.groups.get(GROUP_ID)?.group
  const [ids, names] = [readTexts(values.DocIds), readTexts(values.DocNames)]
  if (group?.needsDocuments && !ids.length) return errorReply.named('E', 'This group takes a post only with a photo or a paper.')
  // A document without a name shows its id. The type is what follows the last dot: "plan.v2.pdf"
  // gives "pdf".
  const documents = ids.map((id, index) => ({ id, name: names[index] ?? id, type: names[index]?.split('.').at(-1) ?? '', url: '' }))
  const post = colleagues.write({ group: GROUP_ID, user, message, documents, date })
  // Comes after writing, because the reaction is stored under the new post's id.
  answerSoon(colleagues, post, GROUP_ID)
  return writeXml('Root', { group: GROUP_ID, post: post.id })
}

/** A post that was taken back stays in its place. */
function removePost({ visitor, values: { POST_ID } }: Asked, { user }: Session): string {
  const colleagues = colleaguesOf(visitor)
  // The call names the post but not its group, so the posts of each group are searched.
  const post = [...colleagues.groups.keys()].flatMap((group) => colleagues.postsOf(group)).find(({ id }) => id === POST_ID)
  // A post that isn't found has no owner and is refused in the same way.
  if (post?.owner !== user.code) return errorReply.named('E', 'Only who has written a post can delete it.')
  // Works only because postsOf hands out the stored posts themselves; on a copy the mark would be
  // lost.
  post.isDisabled = true
  return done
}

export const writing: SessionAnswers = {
  'SocialComponentActionServlet Discussion': addPost,
  'CollabGetGroupPostsServlet DELETE_COLLAB_POST': removePost,
}
