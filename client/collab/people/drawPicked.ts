import { html, type TemplateResult } from 'lit'
import { guard } from 'lit/directives/guard.js'
import x from 'lucide-static/icons/x.svg?raw'
import { icon } from '../../../kit/icon.ts'
import type { Member } from '../../../wire/social/members.ts'
import type { Entity } from '../../../wire/social/people.ts'
import type { Edition } from '../documents/Edition.ts'
import { text } from '../texts.ts'
import { drawEntity } from './drawEntity.ts'

/** Somebody who was picked, and the way to take him out again, where there is one. */
export function drawPicked(edition: Edition, entity: Entity & Partial<Member>, remove?: () => void): TemplateResult {
  return html`<div class="row short userSrhHzPnl">${guard([entity], () => drawWords(edition, entity))}${
    remove &&
    html`<button type="button" class="button removeUserLbl" aria-label="${text.remove} ${entity.name}" @click=${remove}>${icon(x)}</button>`
  }</div>`
}

function drawWords(edition: Edition, entity: Entity & Partial<Member>): HTMLElement[] {
  const [mark, words] = drawEntity(edition, entity)
  if (entity.isPending) {
    const note = Object.assign(document.createElement('em'), { className: 'warn apprvlLbl', textContent: text.pending })
    const line = document.createElement('small')
    line.append(note)
    words!.append(line)
  }
  return [mark!, words!]
}
