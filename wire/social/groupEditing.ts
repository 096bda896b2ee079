import { writeXml } from '../../kit/texts/xml.ts'
import type { Change } from '../exchange.ts'
import { readYes } from '../yesOrNo.ts'
import { type Group, writeGroup } from './groups.ts'
import { writeEntities } from './members.ts'
import type { Entity } from './people.ts'

export interface GroupChange {
  group: Group
  /** As the server knows it; nothing for a new one. */
  before?: Group
  added: readonly Entity[]
  removed: readonly Entity[]
}

/** What its owner can say of a group, as far as it differs from before. */
function writeDetails({ group, before, added, removed }: GroupChange): string {
  const known: Partial<Record<string, string>> = before ? writeGroup(before) : {}
  const changed = Object.entries(writeGroup(group)).filter(([name, value]) => value !== (known[name] ?? ''))
  const lists = writeEntities('delete_entities', removed) + writeEntities('add_entities', added)
  return writeXml('Root', writeXml('GROUP', Object.fromEntries(changed)) + lists)
}

/** Never the same twice, so that nothing on the way answers from its memory. */
export const randomNumber = (): string => String(Math.floor(Math.random() * 1_000_000_000) + 1)

/** Makes a group, or changes one. The id of a new one stands in the list of groups. */
export const saveGroup: Change<GroupChange, void> = {
  needs: 'proof',
  changes: true,
  method: 'GET',
  path: '/vetra/SocialComponentActionServlet',
  body: 'where long',
  parameters: (change) => ({
    ...(change.before
      ? {
          action: 'UPDATE_GROUP',
          GROUP_ID: change.before.id,
          GRP_NAME: change.group.name,
          ACCEPT_OPT: change.group.needsAcceptance ? 'Yes' : 'No',
        }
      : { action: 'CREATE_GROUP' }),
    GROUP_DETAILS: writeDetails(change),
    randomStr: randomNumber(),
  }),
  read: readYes,
}
