import { writeXml } from '../../../kit/xml.ts'
import type { Asked, SessionAnswers } from '../answers.ts'
import { errorReply } from '../errors.ts'
import type { Session } from '../visitors.ts'
import { colleaguesOf } from './Colleagues.ts'

const readTexts = (json = ''): string[] => JSON.parse(json || '[]')

/** One that comes again, because nobody heard the first answer, is another post: so clients never repeat it by themselves. */
function addPost({ visitor, values }: Asked, { user }: Session): string {
  const { GROUP_ID = '', postData: message = '', postDate: date = '' } = values
  const colleagues = colleaguesOf(visitor)
  const group = colleagues.groups.get(GROUP_ID)?.group
  const [ids, names] = [readTexts(values.DocIds), readTexts(values.DocNames)]
  if (group?.needsDocuments && !ids.length) return errorReply.named('E', 'This group takes a post only with a photo or a paper.')
  const documents = ids.map((id, index) => ({ id, name: names[index] ?? id, type: names[index]?.split('.').at(-1) ?? '', url: '' }))
  const id = colleagues.newId('P')
  const post = { id, owner: user.code, ownerName: user.name, message, date, documents, isDisabled: false, mayDelete: true }
  colleagues.postsOf(GROUP_ID).unshift(post)
  colleagues.keepDocuments(id, GROUP_ID, documents)
  return writeXml('Root', { status: 'Success', post_id: id })
}

/** A post that was taken back stays in its place. */
function removePost({ visitor, values: { POST_ID } }: Asked, { user }: Session): string {
  const colleagues = colleaguesOf(visitor)
  const post = [...colleagues.groups.keys()].flatMap((group) => colleagues.postsOf(group)).find(({ id }) => id === POST_ID)
  if (post?.owner !== user.code) return errorReply.named('E', 'Only who has written a post can delete it.')
  post.isDisabled = true
  return writeXml('Root', { status: 'Success' })
}

export const writing: SessionAnswers = {
  'SocialComponentActionServlet Discussion': addPost,
  'CollabGetGroupPostsServlet DELETE_COLLAB_POST': removePost,
}
