/*
 * Answers for the threads of comments below a record or below another comment. The visitor's
 * comments map leads from the id of what is answered to its list, newest first. Reading and
 * writing both go through answersTo, which invents a list on the first request and stores it, so
 * later calls find the same comments and can add to them.
 */
import { writeData, writeXml } from '../../../kit/texts/xml.ts'
import { writeReplyJson } from '../../../wire/jsonReply.ts'
import { type Comment, writeComment } from '../../../wire/social/comments.ts'
import type { Asked, SessionAnswers } from '../answers.ts'
import { company } from '../readCompany.ts'
import { chance, seedOf } from '../records/chance.ts'
import type { Session } from '../visitors.ts'
import { colleaguesOf } from './Colleagues.ts'

const words = [
  'I do. Which delivery note was it?',
  'SO-10000. The driver has signed that he saw it.',
  'Hamburg had the same last week, with the same carrier. We should ask for corner boards on everything that is in glass.',
  'Thanks & good night <3',
]
/**
 * Counts the parts of an id between its dots. A record "10000" is level 1, its comment "10000.2"
 * level 2 and the reply "10000.2.1" level 3; below that nothing is invented.
 */
const deepest = 3

/** What answers a record or a comment, the newest first; some has been said from the start. */
function answersTo({ visitor }: Pick<Asked, 'visitor'>, refId: string): Comment[] {
  const { comments } = colleaguesOf(visitor)
  const known = comments.get(refId)
  // An empty list counts as known too, so a thread without answers is not invented anew. Callers
  // get the stored array itself, and addComment relies on that when it puts a comment in front.
  if (known) return known
  const level = refId.split('.').length
  const seed = seedOf(refId)
  // A chance of 0.5 gives floor(0.5 * 6) = 3 comments.
  const count = level > deepest ? 0 : Math.floor(chance(seed, level) * 6)
  const invented = Array.from({ length: count }, (_, index): Comment => {
    const { code, name } = company.users[Math.floor(chance(seed, index, 1) * company.users.length)]!
    // On level 1 the comments are 7, 14 and 21 minutes old, which keeps the list newest first.
    const at = Date.now() - (index + 1) * level * 7 * 60_000
    return { id: `${refId}.${index + 1}`, parent: refId, text: words[index % words.length]!, at, owner: code, ownerName: name, replies: 0 }
  })
  comments.set(refId, invented)
  return invented
}

function sendComments(asked: Asked): string {
  const { REF_ID = '', START, END } = asked.values
  const all = answersTo(asked, REF_ID)
  // START and END count from 1 and both are included: 1 and 5 give slice(0, 5). Of 8 comments, RM
  // then says that 3 remain.
  const sent = all.slice(Number(START) - 1, Number(END))
  // The stored replies stay 0; the number is taken from the thread below at each request, which
  // also creates that thread if it was not there yet.
  const CMTS = sent.map((comment) => writeComment({ ...comment, replies: answersTo(asked, comment.id).length }))
  return writeReplyJson(all, { RM: Math.max(0, all.length - Number(END)), CMTS })
}

const signs: Record<string, string> = { '&lt;': '<', '&gt;': '>', '&quot;': '"', '&amp;': '&' }

function addComment(asked: Asked, { user }: Session): string {
  const { REF_ID = '', COMMENT_TEXT = '' } = asked.values
  // One pass over the text, so that "&amp;lt;" becomes "&lt;" and is not turned on into "<".
  const text = COMMENT_TEXT.replace(/&(?:lt|gt|quot|amp);/g, (sign) => signs[sign]!)
  const id = colleaguesOf(asked.visitor).newId('C')
  const comment = { id, parent: REF_ID, text, at: Date.now(), owner: user.code, ownerName: user.name, replies: 0 }
  const { comments } = colleaguesOf(asked.visitor)
  // A comment's id stands in some stored list, a record's does not.
  const isReply = [...comments.values()].flat().some((one) => one.id === REF_ID)
  answersTo(asked, REF_ID).unshift(comment)
  // An empty thread for the new comment keeps answersTo from inventing replies to it.
  comments.set(id, [])
  const { RC: _, ...told } = writeComment(comment)
  const json = JSON.stringify(told)
  // Servers write a comment on a record bare, and a reply to another one into a description.
  return isReply ? writeXml('Root', writeXml('Description', writeData(json))) : json
}

export const comments: SessionAnswers = {
  'SocialComponentActionServlet GET_COMMENTS': sendComments,
  'SocialComponentActionServlet MAKE_COMMENT': addComment,
}
