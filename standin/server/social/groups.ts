import { writeText, writeXml } from '../../../kit/xml.ts'
import { writeGroups } from '../../../wire/social/groups.ts'
import { writePosts } from '../../../wire/social/posts.ts'
import type { Asked, SessionAnswers } from '../answers.ts'
import { company } from '../readCompany.ts'
import { type Colleagues, colleaguesOf } from './Colleagues.ts'

/** The groups to which somebody belongs. */
const groupsOf = ({ groups }: Colleagues, user: string) =>
  [...groups.values()].flatMap(({ group, members }) => (members.includes(user) ? group : []))

const postsFor = ({ visitor, values: { GROUP_ID = '' } }: Asked) => colleaguesOf(visitor).postsOf(GROUP_ID)

function sendSome(asked: Asked): string {
  const from = Number(asked.values.FROM) - 1
  return writePosts(postsFor(asked).slice(from, from + Number(asked.values.RANGE)))
}

function sendNew(asked: Asked): string {
  const posts = postsFor(asked)
  const last = posts.findIndex(({ id }) => id === asked.values.LAST_POST_ID)
  return writePosts(last < 0 ? posts : posts.slice(0, last))
}

/** Who can be picked, of the kinds that are wanted. */
function sendEntities({ visitor, values: { filter = '' } }: Asked): string {
  const kinds = filter.toUpperCase().split(',')
  const named = (element: string, id: string, name: string): string => writeXml(element, writeText(name), { id })
  const people = company.users.map(({ code, name }) => named('UserCode', code, name))
  const groups = [...colleaguesOf(visitor).groups.values()].map(({ group }) => named('GroupId', group.id, group.name))
  return writeXml('Root', [...(kinds.includes('U') ? people : []), ...(kinds.includes('G') ? groups : [])].join(''))
}

export const groups: SessionAnswers = {
  CollabGetGroupsServlet: ({ visitor }, { user }) => writeGroups(groupsOf(colleaguesOf(visitor), user.code)),
  CollabGetGroupPostsServlet: (asked) => writePosts(postsFor(asked)),
  'CollabGetGroupPostsServlet GET_POSTS_BETWEEN': sendSome,
  'CollabGetGroupPostsServlet GET_NEW_POSTS': sendNew,
  'SocialComponentActionServlet SEARCH_IN_UCG': sendEntities,
}
