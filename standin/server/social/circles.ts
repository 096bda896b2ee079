/*
 * Answers the calls that show, make, change and dissolve circles. The state lies in the visitor's
 * Colleagues: its circles map holds each circle by id, and listOf gives the ids that one user
 * keeps in his own list, where persons may stand beside circles. Sending reads both. Saving has
 * two ends: details that carry the user's own code change his list, and other details make or
 * replace a circle, with its members worked out by changeMembers.
 */
import { elementOf, readXml, textOf, writeText, writeXml } from '../../../kit/texts/xml.ts'
import { writeReplyJson } from '../../../wire/jsonReply.ts'
import { type Circle, type CircleEntry, writeCircle, writeOneCircle } from '../../../wire/social/circles.ts'
import { readEntities } from '../../../wire/social/members.ts'
import { type Asked, done, type SessionAnswers } from '../answers.ts'
import { errorReply } from '../errors.ts'
import { findUser } from '../signIn/users.ts'
import type { Session } from '../visitors.ts'
import { type Colleagues, colleaguesOf } from './Colleagues.ts'
import { changeMembers } from './members.ts'

/**
 * Gives an array so that flatMap can drop an id that stands for nobody: a user or a circle gives
 * one entry, an unknown id gives none. Users are looked up first and win over a circle with the
 * same id.
 */
const entryOf = ({ circles }: Colleagues, id: string): CircleEntry[] => {
  const user = findUser(id)
  if (user) return [{ kind: 'U', id, name: user.name, image: '', owner: '' }]
  return [circles.get(id)?.entry ?? []].flat()
}

function send({ visitor, values: { CIRCLE_ID } }: Asked, { user }: Session): string {
  const colleagues = colleaguesOf(visitor)
  // Without a CIRCLE_ID this is falsy and the user's whole list goes out. An id that is given but
  // unknown is an error, not a reason to send the list.
  const one = CIRCLE_ID && colleagues.circles.get(CIRCLE_ID)
  if (CIRCLE_ID && !one) return errorReply.named('E', 'That circle is gone.')
  const CIRCLES = one
    ? [writeOneCircle(one.entry, one.circle, one.members)]
    : colleagues.listOf(user.code).flatMap((id) => entryOf(colleagues, id).map(writeCircle))
  return writeReplyJson(CIRCLES, { CIRCLES })
}

/** As the columns say; what they leave out stays. */
function readColumns(columns: Element, before?: Circle): Omit<Circle, 'id'> {
  // Gives undefined only for a missing element. One that is there but blank gives '', which ??
  // keeps, so a client can clear a description by sending it empty.
  const said = (name: string): string | undefined => (elementOf(columns, name) ? textOf(columns, name).trim() : undefined)
  return {
    name: said('circle_name') ?? before?.name ?? '',
    image: said('doc_id') ?? before?.image ?? '',
    description: said('DESCR') ?? said('circle_descr') ?? before?.description ?? '',
    needsAcceptance: (said('accept_opt') ?? (before?.needsAcceptance ? 'Y' : 'N')) === 'Y',
  }
}

function save({ visitor, values: { CIRCLE_DETAILS = '' } }: Asked, { user }: Session): string {
  const colleagues = colleaguesOf(visitor)
  const root = readXml(CIRCLE_DETAILS)!
  const given = textOf(root, 'circle_id').trim()
  const change = { removed: readEntities('delete_entities', root), added: readEntities('add_entities', root) }
  // Has to come before the owner check, which would look for a circle under the user's code and
  // refuse.
  if (given === user.code) return changeList(colleagues, user.code, change)
  const known = colleagues.circles.get(given)
  // An unknown id is refused here as well, since its owner is undefined. An empty id passes and
  // means a new circle.
  if (given && known?.entry.owner !== user.code) return errorReply.named('E', 'Only its owner can change a circle.')
  const id = given || colleagues.newId('K')
  const circle = { id, ...readColumns(elementOf(root, 'circle_columns')!, known?.circle) }
  if (!circle.name) return errorReply.named('E', 'A circle needs a name.')
  // With needsAcceptance each added user starts as pending, the owner too if he adds himself; the
  // next step lifts that for him alone.
  const all = changeMembers(known?.members ?? [], { ...change, areAsked: circle.needsAcceptance }, colleagues)
  // Nobody asks himself.
  const members = all.map((one) => (one.id === user.code ? { ...one, isPending: false } : one))
  const entry: CircleEntry = { kind: 'C', id, name: circle.name, image: circle.image, owner: user.code }
  // Stored only after both refusals, so a refused change leaves the former circle as it was.
  colleagues.circles.set(id, { entry, circle, members })
  if (given) return done
  // A new circle goes to the top of its owner's list, and the reply tells the id that was just
  // made for it.
  colleagues.listOf(user.code).unshift(id)
  return writeXml(
    'Root',
    writeXml('CircleName', writeText(circle.name)) + writeXml('CircleId', id) + writeXml('doc_id', writeText(circle.image)),
  )
}

/** An own circle that is taken out of the list is dissolved. */
function changeList(colleagues: Colleagues, user: string, { removed, added }: Record<'removed' | 'added', { id: string }[]>): string {
  const list = colleagues.listOf(user)
  for (const { id } of removed) {
    if (list.includes(id)) list.splice(list.indexOf(id), 1)
    // Somebody else's circle just leaves the list and lives on for its owner.
    if (colleagues.circles.get(id)?.entry.owner === user) colleagues.circles.delete(id)
  }
  // Runs after the removals, so an id that is both removed and added moves to the front. With the
  // list B, A, removing A and adding A and B gives A, B: B was still there and is not added twice.
  list.unshift(...added.map(({ id }) => id).filter((id) => !list.includes(id)))
  return done
}

/**
 * Adding and updating share one function, which tells them apart by the circle_id in the details
 * and not by the name of the call.
 */
export const circles: SessionAnswers = {
  'SocialComponentActionServlet GET_CIRCLE': send,
  'SocialComponentActionServlet ADD_CIRCLE': save,
  'SocialComponentActionServlet UPDATE_CIRCLE': save,
  'SocialComponentActionServlet MY_SPACE': () => done,
}
