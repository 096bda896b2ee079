import users from 'lucide-static/icons/users.svg?raw'
import { icon } from '../../../kit/icon.ts'
import type { Entity, EntityKind } from '../../../wire/social/people.ts'
import type { Edition } from '../documents/Edition.ts'
import { text } from '../texts.ts'

const kindWords: Readonly<Record<EntityKind, string>> = { U: '', G: text.group, C: text.circle }

function drawMany(): HTMLElement {
  const mark = Object.assign(document.createElement('span'), { className: 'mark square' })
  mark.append(icon(users) as Node)
  return mark
}

/** A person, a group or a circle by picture and name; what isn't a person says what it is. */
export function drawEntity({ drawPerson }: Edition, { kind, id, name }: Entity): HTMLElement[] {
  const words = document.createElement('span')
  words.append(Object.assign(document.createElement('strong'), { className: 'userNameLbl', textContent: name }))
  if (kindWords[kind]) words.append(Object.assign(document.createElement('small'), { textContent: kindWords[kind] }))
  return [kind === 'U' ? drawPerson(id, name) : drawMany(), words]
}
