import { readEach } from '../../kit/texts/jsonValues.ts'
import { elementOf, writeData, writeXml } from '../../kit/texts/xml.ts'
import type { Exchange } from '../exchange.ts'
import { readListJson } from '../jsonReply.ts'
import type { Entity, EntityKind } from './people.ts'

/** Somebody who belongs to a group or a circle, or is asked to. */
export interface Member extends Entity {
  /** He hasn't accepted yet. */
  isPending: boolean
}

type Given = Record<string, unknown>
const said = (value: unknown): string => String(value ?? '').trim()

export const readMembers = (list: unknown): Member[] =>
  readEach('members', list, ({ MEMBER_NAME, MEMBER_ID, MEMBER_TYPE, RESP_FLAG }) => ({
    name: said(MEMBER_NAME),
    id: said(MEMBER_ID),
    kind: said(MEMBER_TYPE).toUpperCase() as EntityKind,
    isPending: said(RESP_FLAG).toUpperCase() === 'P',
  }))

export const writeMembers = (members: readonly Member[]): Given[] =>
  members.map(({ name, id, kind, isPending }) => ({
    MEMBER_NAME: name,
    MEMBER_ID: id,
    MEMBER_TYPE: kind,
    RESP_FLAG: isPending ? 'P' : 'A',
  }))

/** Who belongs to a group. */
export const groupMembers: Exchange<string, Member[]> = {
  needs: 'proof',
  method: 'GET',
  path: '/vetra/CollabGetGroupsServlet',
  parameters: (group) => ({ ACTION: 'GET_GROUP_MEMBERS', GROUP_ID: group.trim() }),
  // Some servers leave out whose group it is: as long as he is alone there is nobody.
  read: (text) => readMembers(readListJson(text, 'MEMBERS')),
}

/** Members who come and go: "u01~U". Ids may hold a "~", so the kind stands behind the last one. */
export const writeEntities = (name: 'delete_entities' | 'add_entities', entities: readonly Entity[]): string =>
  writeXml(name, entities.map(({ id, kind }) => writeXml('entity', writeData(`${id}~${kind}`))).join(''))

export const readEntities = (name: 'delete_entities' | 'add_entities', root: Element): Pick<Entity, 'id' | 'kind'>[] =>
  [...(elementOf(root, name)?.children ?? [])].map(({ textContent }) => {
    const entry = textContent ?? ''
    const end = entry.lastIndexOf('~')
    return { id: entry.slice(0, end), kind: entry.slice(end + 1) as EntityKind }
  })
