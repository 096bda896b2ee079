/*
 * Lists what waits for the user's signature, sends sections about it and takes the signature. Each
 * request about a record names its entry, which `findWaiting` looks up in a fresh list from
 * `waitingFor`; an entry that is signed or not this user's isn't found. `sign` changes the record
 * first and then notes the signature in `visitor.signatures`, which takes the entry off the list.
 */
import { readXml, textOf } from '../../../kit/texts/xml.ts'
import { readDetails } from '../../../wire/records/detailXml.ts'
import { type SignStatus, writeInbox } from '../../../wire/workflow/inbox.ts'
import { signed, writeSigned } from '../../../wire/workflow/signOff.ts'
import type { Asked, SessionAnswers } from '../answers.ts'
import { recordsFor } from '../businessData.ts'
import { errorReply } from '../errors.ts'
import { toRow } from '../records/recordRows.ts'
import type { Session } from '../visitors.ts'
import { drawSection } from './sections.ts'
import { entryKey, type WaitingRecord, waitingFor } from './waiting.ts'

function findWaiting({ visitor }: Asked, session: Session, about: Element): WaitingRecord | undefined {
  const [ref_ser, ref_id, line_no] = ['ref_ser', 'ref_id', 'line_no'].map((name) => textOf(about, name))
  // Keys are compared as text: an entry about a whole record is found only with the line number
  // "0".
  const key = entryKey({ ref_ser: ref_ser!, ref_id: ref_id!, line_no: line_no! })
  return waitingFor(visitor, session).find(({ entry }) => entryKey(entry) === key)
}

/** Takes a signature, with which the record gets its new state, or says why not. */
function sign(asked: Asked, session: Session): string {
  const { visitor, values } = asked
  const signature = readXml(values.XML_STRING ?? '')
  if (!signature) return errorReply.named('E', "The signature can't be read.")
  const waiting = findWaiting(asked, session, signature)
  const id = textOf(signature, 'ref_id')
  if (!waiting) return errorReply.named('E', `${id} is signed already.`)
  const { entry, kind, object, record } = waiting
  const other = kind.signedBy?.[id]
  if (other) {
    // Takes the entry off the list without changing the record, so a second try hears that it is
    // signed already.
    visitor.signatures.set(entryKey(entry), undefined)
    return errorReply.named('E', `${other} has signed ${id} a moment ago.`)
  }
  const status = textOf(signature, 'status') as SignStatus
  const set = kind.set[status]
  const remark = textOf(signature, 'Remarks')
  if (!set) return errorReply.named('E', `${id} can't be signed like that.`)
  // Blanks alone don't count as a reason.
  if (status === 'R' && !remark.trim()) return errorReply.named('E', 'Say why.')

  const [changed] = readDetails(values.TRANS_DOM ?? '', 1).map(toRow)
  const [[row = {}] = [], ...lines] = record
  const { input = '' } = kind
  // Later parts win: the old row, then the one column that the signer may change, then what the
  // status sets. With a = "10", s = "P", input `a` sent as "8" and a set of s = "A", the row
  // becomes a = "8", s = "A". Other columns that were sent are ignored, and the lines stay as they
  // were.
  recordsFor(visitor, object.code).change([
    [{ ...row, ...(changed?.[input] !== undefined && { [input]: changed[input] }), ...set }],
    ...lines,
  ])
  visitor.signatures.set(entryKey(entry), { id, line: entry.line_no, status, remark, reason: textOf(signature, 'PreDefRemark') })
  return writeSigned(signed)
}

function sendSection(asked: Asked, session: Session): string {
  const request = readXml(asked.values.DETAIL_DOM ?? '')
  const waiting = request && findWaiting(asked, session, request)
  return waiting ? drawSection(waiting, asked.values.EVENT_CODE) : errorReply.named('E', "It doesn't wait for your signature any more.")
}

export const signing: SessionAnswers = {
  'WebWXPSignAjaxDataServlet TABLE': ({ visitor }, session) => writeInbox(waitingFor(visitor, session).map(({ entry }) => entry)),
  WebWXPRSUpdateSign: sign,
  'WEBWXPRIAWrkflwHandlerServlet GETWORKFLOWDATA': sendSection,
}
