import { elementsOf } from '../../kit/texts/xml.ts'
import type { Exchange } from '../exchange.ts'
import { readReplyXml } from '../xmlReply.ts'

/** "U" a user, "G" a group, "C" a circle. */
export type EntityKind = 'U' | 'G' | 'C'

/** Somebody with whom things are shared, or who belongs to a group: a person, a group or a circle. */
export interface Entity {
  kind: EntityKind
  id: string
  name: string
}

export const isSame = (one: Pick<Entity, 'kind' | 'id'>, other: Pick<Entity, 'kind' | 'id'>): boolean =>
  one.id === other.id && one.kind === other.kind

const elements: Readonly<Record<EntityKind, string>> = { U: 'UserCode', G: 'GroupId', C: 'CircleId' }
export const entityKinds = Object.keys(elements) as EntityKind[]

/** As the server's lists have them: "Ann~u01_U". Names may hold both signs, so the kind stands behind the last "_", and the id behind the last "~" before it. */
export const writeEntity = ({ kind, id, name }: Entity): string => `${name}~${id}_${kind}`

/** All that can be picked, of some kinds: people first, then groups, then circles. */
export const findEntities: Exchange<{ kinds: readonly EntityKind[]; menu: string }, Entity[]> = {
  needs: 'proof',
  method: 'GET',
  path: '/vetra/SocialComponentActionServlet',
  parameters: ({ kinds, menu }) => ({ action: 'SEARCH_IN_UCG', filter: kinds.join(','), Menu: menu }),
  read(text) {
    const root = readReplyXml(text, ...Object.values(elements))
    return entityKinds.flatMap((kind) =>
      elementsOf(root, elements[kind]).flatMap((element): Entity[] => {
        const name = element.textContent?.trim()
        return name ? [{ kind, id: element.getAttribute('id')?.trim() ?? '', name }] : []
      }),
    )
  },
}
