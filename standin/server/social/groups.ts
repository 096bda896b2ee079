/*
 * Answers what clients ask about groups: those a user belongs to, their posts, their members, and
 * a search over users, groups and circles. Each handler takes the visitor's Colleagues and hands
 * what it finds to a writer of the wire format. The three answers with posts share postsFor and
 * differ in the piece that they cut from its list.
 */
import { writeText, writeXml } from '../../../kit/texts/xml.ts'
import { writeGroups } from '../../../wire/social/groups.ts'
import { writeMembers } from '../../../wire/social/members.ts'
import { entityKinds } from '../../../wire/social/people.ts'
import { writePosts } from '../../../wire/social/posts.ts'
import { writeListXml } from '../../../wire/xmlReply.ts'
import type { Asked, SessionAnswers } from '../answers.ts'
import { company } from '../readCompany.ts'
import { type Colleagues, colleaguesOf } from './Colleagues.ts'
import { isAmong } from './members.ts'

/** The groups to which somebody belongs. */
const groupsOf = (colleagues: Colleagues, user: string) =>
  [...colleagues.groups.values()].flatMap(({ group, members }) => (isAmong(members, user, colleagues) ? group : []))

const postsFor = ({ visitor, values: { GROUP_ID = '' } }: Asked) => colleaguesOf(visitor).postsOf(GROUP_ID)

function sendSome(asked: Asked): string {
  // FROM counts from 1, so FROM 11 with RANGE 10 gives slice(10, 20).
  const from = Number(asked.values.FROM) - 1
  return writePosts(postsFor(asked).slice(from, from + Number(asked.values.RANGE)))
}

function sendNew(asked: Asked): string {
  const posts = postsFor(asked)
  // What stands before the last post the client knows is new to it, which needs a list with the
  // newest first. If that post is the first, nothing is sent; if it isn't found, the whole list
  // is.
  const last = posts.findIndex(({ id }) => id === asked.values.LAST_POST_ID)
  return writePosts(last < 0 ? posts : posts.slice(0, last))
}

/** Who can be picked, of the kinds that are wanted. */
function sendEntities({ visitor, values: { filter = '' } }: Asked): string {
  // "u,g" becomes U and G. An empty filter becomes one empty word, which fits no kind, so the list
  // stays empty.
  const kinds = filter.toUpperCase().split(',')
  const named = (element: string, id: string, name: string): string => writeXml(element, writeText(name), { id })
  const people = company.users.map(({ code, name }) => named('UserCode', code, name))
  const colleagues = colleaguesOf(visitor)
  const groups = [...colleagues.groups.values()].map(({ group }) => named('GroupId', group.id, group.name))
  const circles = [...colleagues.circles.values()].map(({ entry }) => named('CircleId', entry.id, entry.name))
  const found = { U: people, G: groups, C: circles }
  // The kinds come in the order of entityKinds, whatever the order in the filter, and letters that
  // it doesn't know are passed over.
  return writeListXml(entityKinds.flatMap((kind) => (kinds.includes(kind) ? found[kind] : [])))
}

/**
 * An unknown group is answered with an empty list of members and not with an error.
 */
const sendMembers = ({ visitor, values: { GROUP_ID = '' } }: Asked): string =>
  JSON.stringify({ MEMBERS: writeMembers(colleaguesOf(visitor).groups.get(GROUP_ID)?.members ?? []) })

export const groups: SessionAnswers = {
  // Somebody who is still pending doesn't see the group here, while one who belongs to it through
  // a circle does, because isAmong decides both.
  CollabGetGroupsServlet: ({ visitor }, { user }) => writeGroups(groupsOf(colleaguesOf(visitor), user.code)),
  CollabGetGroupPostsServlet: (asked) => writePosts(postsFor(asked)),
  'CollabGetGroupPostsServlet GET_POSTS_BETWEEN': sendSome,
  'CollabGetGroupPostsServlet GET_NEW_POSTS': sendNew,
  'CollabGetGroupsServlet GET_GROUP_MEMBERS': sendMembers,
  'SocialComponentActionServlet SEARCH_IN_UCG': sendEntities,
}
