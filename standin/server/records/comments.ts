/*
 * Serves an HTML page with the comments on one record and a form to add another. Reading and
 * writing go through the same handler: it fetches the list, appends what was sent, if anything,
 * and draws the whole list again. The lists are kept in the comments of the visitor's colleagues,
 * by object and record, so a comment is still there at the next request.
 */
import { writeDate } from '../../../kit/texts/dates.ts'
import { writeText, writeXml } from '../../../kit/texts/xml.ts'
import type { Comment } from '../../../wire/social/comments.ts'
import type { Asked, SessionAnswers } from '../answers.ts'
import { days } from '../businessData.ts'
import { company } from '../readCompany.ts'
import { colleaguesOf } from '../social/Colleagues.ts'
import type { Session } from '../visitors.ts'

/**
 * Told in this order by the first two users of the company in turn, so it needs at least two. With
 * three texts they are 15, 10 and 5 hours old.
 */
const said = ['They have called: the papers are on their way.', "Thanks. I'll add them as soon as they are here.", 'All is complete now.']
const hour = 3_600_000

/** What stands on the page of a record, the oldest first; some has been said from the start. */
function commentsOn({ visitor, values: { OBJ_NAME, TRAN_ID } }: Asked): Comment[] {
  const { comments } = colleaguesOf(visitor)
  const parent = `page of ${OBJ_NAME} ${TRAN_ID}`
  const invented = said.map((text, index): Comment => {
    const { code, name } = company.users[index % 2]!
    return {
      id: `${parent}.${index}`,
      parent,
      text,
      at: Date.now() - (said.length - index) * 5 * hour,
      owner: code,
      ownerName: name,
      replies: 0,
    }
  })
  // The invented ones are stored at the first request, so their times stay fixed from then on.
  // Callers get the stored array itself, and what they push into it is kept.
  const all = comments.get(parent) ?? invented
  comments.set(parent, all)
  return all
}

const draw = ({ ownerName, at, text }: Comment): string =>
  writeXml('li', writeXml('b', writeText(ownerName)) + writeXml('small', writeDate(new Date(at), `${days.format} HH:mm`)) + writeText(text))

/** The server's own page about a record, as clients show it in a frame. Its user writes there, too. */
function sendPage(asked: Asked, { user }: Session): string {
  // The form has no action, so the browser posts to the page's own address, and the object and
  // record named there come along with the comment.
  const { TRAN_ID = '', comment: text = '' } = asked.values
  const all = commentsOn(asked)
  const own = { parent: '', at: Date.now(), owner: user.code, ownerName: user.name, replies: 0 }
  // Blank texts are dropped. New ones go to the end, which keeps the oldest first.
  if (text.trim()) all.push({ ...own, id: colleaguesOf(asked.visitor).newId('C'), text })
  return `<!doctype html>
<html lang="en">
<head>
  <meta name="viewport" content="width=device-width">
  <title>Comments</title>
  <style>
    body { margin: 24px 16px; color: #4b566b; font: 16px/22px Roboto, Arial, sans-serif }
    h1, b { color: #121a2b; font-size: 17px }
    ul { margin: 0; padding: 0; list-style: none }
    li { padding: 12px 0; border-bottom: 1px solid #dfe3ea; white-space: pre-line; overflow-wrap: anywhere }
    b, small, label { display: block }
    label { margin: 24px 0 8px }
    textarea { box-sizing: border-box; width: 100%; padding: 12px; border: 1px solid #8791a3; border-radius: 8px; font: inherit }
    button { margin-top: 12px; padding: 12px 20px; border: 0; border-radius: 8px; color: #fff; background: #1a56c4; font: inherit }
  </style>
</head>
<body>
  <h1>${writeText(TRAN_ID.replaceAll('~', ' '))}</h1>
  <ul>${all.map(draw).join('')}</ul>
  <form method="post"><label for="comment">Your comment</label><textarea id="comment" name="comment" rows="3" required></textarea><button>Send</button></form>
</body>
</html>`
}

export const comments: SessionAnswers = { 'webwxp/jsp/ZynTransComments.jsp': sendPage }
