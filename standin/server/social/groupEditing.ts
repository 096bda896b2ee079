/*
 * Makes and changes groups from the XML of their details, with one function for both: an empty
 * GROUP_ID means a new group. What the details say is laid over the group's former values in
 * written form, and readGroup turns the result back into a group. Its members then go through
 * changeMembers, and both are stored together under the id.
 */
import { elementOf, readXml, writeXml } from '../../../kit/texts/xml.ts'
import { readGroup, writeGroup } from '../../../wire/social/groups.ts'
import { readEntities } from '../../../wire/social/members.ts'
import { type Asked, done, type SessionAnswers } from '../answers.ts'
import { errorReply } from '../errors.ts'
import type { Session } from '../visitors.ts'
import { colleaguesOf } from './Colleagues.ts'
import { changeMembers, toMembers } from './members.ts'

/** Takes what is said of a group; the rest stays as it was. */
function save({ visitor, values: { GROUP_ID = '', GROUP_DETAILS = '' } }: Asked, { user }: Session): string {
  const colleagues = colleaguesOf(visitor)
  const root = readXml(GROUP_DETAILS)!
  const given = elementOf(root, 'GROUP')!
  const known = colleagues.groups.get(GROUP_ID)
  // An unknown GROUP_ID has no owner and is refused by the same test.
  if (GROUP_ID && known?.group.owner !== user.code) return errorReply.named('E', 'Only its owner can change a group.')
  const before = writeGroup(known?.group ?? { ...readGroup(given), id: colleagues.newId('G'), owner: user.code })
  // An element that is there but empty gives '' and so overwrites the former value; a missing one
  // leaves it.
  const said = Object.fromEntries([...given.children].map((element) => [element.nodeName, element.textContent ?? '']))
  const { GROUP_ID: id, OWNER } = before
  // The later spread wins: what is said replaces what was, but the id and the owner come last, so
  // the details can't change them.
  const group = readGroup(readXml(writeXml('GROUP', { ...before, ...said, GROUP_ID: id, OWNER }))!)
  if (!group.name) return errorReply.named('E', 'A group needs a name.')
  // The group itself is left out, or saving it under its unchanged name would fail.
  if ([...colleagues.groups.values()].some((one) => one.group.name === group.name && one.group.id !== id))
    return errorReply.named('E', `There is a group "${group.name}" already.`)
  const change = {
    removed: readEntities('delete_entities', root),
    added: readEntities('add_entities', root),
    areAsked: group.needsAcceptance,
  }
  // A new group starts with its maker as a full member, before anyone is added; with
  // needsAcceptance the added users wait.
  colleagues.groups.set(id, { group, members: changeMembers(known?.members ?? toMembers([user.code]), change, colleagues) })
  return done
}

export const groupEditing: SessionAnswers = {
  'SocialComponentActionServlet CREATE_GROUP': save,
  'SocialComponentActionServlet UPDATE_GROUP': save,
}
