import { readEach } from '../../kit/texts/jsonValues.ts'
import { readObject } from '../../kit/texts/readObject.ts'
import { readXml, textOf } from '../../kit/texts/xml.ts'
import type { Change, Exchange } from '../exchange.ts'
import { readReplyJson } from '../jsonReply.ts'
import { readJsonException } from '../refusal.ts'

export interface Comment {
  id: string
  /** What it answers: another comment, or the record itself. */
  parent: string
  text: string
  /** In milliseconds. */
  at: number
  owner: string
  ownerName: string
  /** How many answer it. */
  replies: number
}

const signs: Readonly<Record<string, string>> = { '&': 'amp', '<': 'lt', '>': 'gt', '"': 'quot' }
/** The server keeps comments as they would stand in a page. */
const writeSigns = (text: string): string => text.replace(/[&<>"]/g, (sign) => `&${signs[sign]};`)

const known = new Map<string, string>()
/** Other clients write all that a page knows: "&nbsp;", "&apos;", "&#8212;". */
function readSign(written: string): string {
  const read = known.get(written) ?? new DOMParser().parseFromString(`<p>${written}</p>`, 'text/html').body.textContent
  // Of an unknown name pages read the beginning: "&notes;" would be "¬es;".
  const sign = read.length > 1 && read.endsWith(';') ? written : read
  known.set(written, sign)
  return sign
}
const readSigns = (text: string): string => text.replace(/&#?\w+;/g, readSign)

/** How many signs the server gets of a comment. */
export const sentLength = (text: string): number => writeSigns(text.trim()).length

type Given = Record<string, unknown>
const said = (value: unknown): string => String(value ?? '').trim()

function readComment({ CI, PI, TX, TS, OI, ON, RC }: Given): Comment {
  if (!said(CI)) throw new Error('No comment.')
  return {
    id: said(CI),
    parent: said(PI),
    text: readSigns(String(TX ?? '')),
    at: Number(TS) || 0,
    owner: said(OI),
    ownerName: said(ON),
    replies: Number(RC) || 0,
  }
}

export const writeComment = ({ id, parent, text, at, owner, ownerName, replies }: Comment): Given => ({
  CI: id,
  PI: parent,
  TX: writeSigns(text),
  TS: at,
  OI: owner,
  ON: ownerName,
  RC: replies,
})

interface Commented {
  refSeries: string
  /** A record, or a comment. */
  refId: string
}

const path = '/vetra/SocialComponentActionServlet'

/** Some of those that answer a record or a comment, the newest first, and how many older ones there are. */
export const comments: Exchange<Commented & { from: number; to: number; isFirst?: boolean }, { comments: Comment[]; more: number }> = {
  needs: 'proof',
  method: 'POST',
  path,
  body: 'none',
  parameters: ({ refSeries, refId, from, to, isFirst = false }) => ({
    action: 'GET_COMMENTS',
    REF_SER: refSeries,
    REF_ID: refId,
    START: String(from),
    END: String(to),
    IS_TOP_LEVEL: String(isFirst),
  }),
  errors: readJsonException,
  read(text) {
    // Where nobody has written anything, some servers send no list, or nothing at all.
    const { RM, CMTS } = readReplyJson(text, 'RM', 'CMTS') ?? {}
    return { comments: readEach('comments', CMTS ?? [], readComment), more: CMTS ? Number(RM) || 0 : 0 }
  },
}

/** Servers answer to a comment on a record with the comment itself, to a reply with a document that describes it. */
function describedIn(text: string): string {
  const root = readXml(text)
  return root ? textOf(root, 'Description') : text
}

export const makeComment: Change<Commented & { object: string; text: string }, Comment> = {
  needs: 'proof',
  changes: true,
  method: 'POST',
  path,
  body: 'none',
  parameters: ({ object, refSeries, refId, text }) => ({
    action: 'MAKE_COMMENT',
    OBJ_NAME: object,
    REF_SER: refSeries,
    REF_ID: refId,
    COMMENT_TEXT: writeSigns(text.trim()),
  }),
  errors: (text) => readJsonException(describedIn(text)),
  read(text) {
    const reply = readObject(describedIn(text))
    if (!reply) throw new Error('No comment.')
    return readComment(reply)
  },
}
