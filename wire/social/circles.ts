import { checkNull } from '../../kit/texts/checkNull.ts'
import { type JsonObject, readEach } from '../../kit/texts/jsonValues.ts'
import { readXml, textOf, writeData, writeXml } from '../../kit/texts/xml.ts'
import type { Change, Exchange } from '../exchange.ts'
import { readListJson } from '../jsonReply.ts'
import { readYes } from '../yesOrNo.ts'
import { randomNumber } from './groupEditing.ts'
import { type Member, readMembers, writeEntities, writeMembers } from './members.ts'
import type { Entity } from './people.ts'

/** What a user has in his list of circles: colleagues, and circles of them. */
export interface CircleEntry extends Entity {
  kind: 'U' | 'C'
  /** The document that is its picture. */
  image: string
  /** A user, by his code or his number as an employee. */
  owner: string
}

/** A circle as its owner sees it. */
export interface Circle {
  /** Empty for a new one. */
  id: string
  name: string
  description: string
  image: string
  /** Members are asked before they belong to it. */
  needsAcceptance: boolean
}

type Given = Record<string, unknown>
const said = (value: unknown): string => checkNull(String(value ?? '').trim())
const yesOrNo = (is: boolean): string => (is ? 'Yes' : 'No')
const firstOf = (is: boolean): string => yesOrNo(is).slice(0, 1)

const readCircles = <Read>(text: string, read: (given: JsonObject) => Read): Read[] =>
  readEach('circles', readListJson(text, 'CIRCLES'), read)

const path = '/vetra/SocialComponentActionServlet'

/** All that the user has in his list, the newest first. */
export const circleList: Exchange<void, CircleEntry[]> = {
  needs: 'proof',
  method: 'GET',
  path,
  parameters: () => ({ action: 'GET_CIRCLE' }),
  read: (text) =>
    readCircles(text, ({ CIRCLE_ID, CIRCLE_NAME, CIRCLE_TYPE, CIRCLE_IMAGE, OWNER }) => ({
      id: said(CIRCLE_ID),
      name: String(CIRCLE_NAME ?? '').trim(),
      kind: said(CIRCLE_TYPE).toUpperCase() === 'U' ? 'U' : 'C',
      image: said(CIRCLE_IMAGE),
      owner: said(OWNER),
    })),
}

/** One circle with those who belong to it. Some servers answer with all that there are. */
export const oneCircle = (id: string): Exchange<void, { circle: Circle; members: Member[] }> => ({
  needs: 'proof',
  method: 'GET',
  path,
  parameters: () => ({ action: 'GET_CIRCLE', CIRCLE_ID: id }),
  read(text) {
    const found = readCircles(text, ({ CIRCLE_ID, CIRCLE_NAME, CIRCLE_IMAGE, DESCR, ACCEPT_OPT, MEMBERS }) => ({
      circle: {
        id: said(CIRCLE_ID),
        name: String(CIRCLE_NAME ?? '').trim(),
        description: said(DESCR),
        image: said(CIRCLE_IMAGE),
        needsAcceptance: said(ACCEPT_OPT).toUpperCase() === 'Y',
      },
      members: readMembers(MEMBERS ?? []),
    })).find(({ circle }) => circle.id === id)
    if (!found) throw new Error('No circle.')
    return found
  },
})

export const writeCircle = ({ id, name, kind, image, owner }: CircleEntry): Given => ({
  CIRCLE_ID: id,
  CIRCLE_NAME: name,
  CIRCLE_TYPE: kind,
  CIRCLE_IMAGE: image,
  OWNER: owner,
})
export const writeOneCircle = (entry: CircleEntry, { description, needsAcceptance }: Circle, members: readonly Member[]): Given => ({
  ...writeCircle(entry),
  DESCR: description,
  ACCEPT_OPT: firstOf(needsAcceptance),
  MEMBERS: writeMembers(members),
})

export const makeCircle: Change<{ circle: Circle; members: readonly Entity[] }, void> = {
  needs: 'proof',
  changes: true,
  method: 'GET',
  path,
  body: 'where long',
  parameters: ({ circle: { name, description, image, needsAcceptance }, members }) => ({
    action: 'ADD_CIRCLE',
    CIRCLE_DETAILS: writeXml(
      'Root',
      writeXml(
        'circle_columns',
        writeXml('circle_name', writeData(name.trim())) +
          writeXml('circle_descr', writeData(description.trim())) +
          writeXml('doc_id', writeData(image.trim())) +
          writeXml('circle_type', 'C') +
          writeXml('accept_opt', writeData(firstOf(needsAcceptance))),
      ) + writeEntities('add_entities', members),
    ),
    OBJ_NAME: 'colab_post_client',
    ACCEPT_OPT: yesOrNo(needsAcceptance),
    randomStr: randomNumber(),
  }),
  read(text) {
    const root = readXml(text)
    if (!root || !textOf(root, 'CircleId').trim()) throw new Error('No circle.')
  },
}

export interface CircleChange {
  circle: Circle
  before: Circle
  added: readonly Entity[]
  removed: readonly Entity[]
}

/** Only what has changed is sent. Here the description has another name than in a new circle. */
function writeChange({ circle, before, added, removed }: CircleChange): string {
  const columns: [string, string, string][] = [
    ['circle_name', circle.name, before.name],
    ['DESCR', circle.description, before.description],
    ['doc_id', circle.image, before.image],
    ['accept_opt', firstOf(circle.needsAcceptance), firstOf(before.needsAcceptance)],
  ]
  const changed = columns.filter(([, now, then]) => now !== then).map(([name, now]) => writeXml(name, writeData(now)))
  return writeXml(
    'Root',
    writeXml('circle_id', writeData(circle.id)) +
      writeXml('circle_columns', changed.join('')) +
      writeEntities('delete_entities', removed) +
      writeEntities('add_entities', added),
  )
}

const update = (id: string, name: string, needsAcceptance: boolean, details: string) => ({
  action: 'UPDATE_CIRCLE',
  CIRCLE_DETAILS: details,
  ACCEPT_OPT: yesOrNo(needsAcceptance),
  CIRCLE_ID: id,
  randomStr: randomNumber(),
  CIRCLE_NAME: name,
})

export const changeCircle: Change<CircleChange, void> = {
  needs: 'proof',
  changes: true,
  method: 'GET',
  path,
  body: 'where long',
  parameters: (change) => update(change.circle.id, change.circle.name, change.circle.needsAcceptance, writeChange(change)),
  read: readYes,
}

/** The user's own list is a circle that has his id. A circle of his own that leaves it is dissolved; anybody else only leaves. */
export const changeOwnList: Change<{ user: string; entities: readonly Entity[]; change: 'add_entities' | 'delete_entities' }, void> = {
  needs: 'proof',
  changes: true,
  method: 'GET',
  path,
  body: 'where long',
  parameters: ({ user, entities, change }) =>
    update(
      user,
      '',
      true,
      writeXml('root', writeXml('circle_id', writeData(user)) + writeXml('circle_columns', '') + writeEntities(change, entities)),
    ),
  read: readYes,
}

/** Tells the server whose space is looked at; there is nothing to hear. */
export const lookAtSpace: Exchange<string, void> = {
  needs: 'answer',
  method: 'GET',
  path,
  parameters: (user) => ({ action: 'MY_SPACE', USER_ID: user }),
  read: () => undefined,
}
