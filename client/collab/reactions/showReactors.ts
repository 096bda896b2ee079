/*
 * Opens a sheet over the page that lists the people who reacted, each with the emoji of their
 * reaction. The reactions come grouped by kind and are flattened into one row per user before they
 * are drawn.
 */
import { html, render } from 'lit'
import x from 'lucide-static/icons/x.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { openPopup } from '../../../kit/popups/popup.ts'
import type { Reactions } from '../../../wire/social/reactions.ts'
import type { Edition } from '../documents/Edition.ts'
import { text } from '../texts.ts'
import { reactionKinds } from './reactionKinds.ts'

/** Who has reacted, and how. */
export function showReactors({ drawPerson }: Edition, reactions: readonly Reactions[], until: AbortSignal): void {
  // Adds up the counts, not the users listed: counts of 2 and 1 give 3 in the heading, however
  // many rows follow.
  const total = reactions.reduce((sum, { count }) => sum + count, 0)
  const sheet = Object.assign(document.createElement('section'), {
    className: 'sheet',
    role: 'dialog',
    ariaLabel: `${total} ${text.reactions}`,
  })
  // `close` is read only when dismiss runs, by which time it has been assigned.
  const close = openPopup(sheet, { glass: 'bgGlass', outside: true, dismiss: () => close(), until })
  const people = reactions.flatMap(({ id, users }) => users.map((user) => ({ ...user, kind: reactionKinds[id] })))
  render(
    html`<div class="sheet-head"><h2>${total} ${text.reactions}</h2><button type="button" class="button" aria-label=${text.close} @click=${close}>${icon(x)}</button></div>
      <div class="list">${people.map(
        ({ id, name, kind }) =>
          html`<div class="row short Zyn-userImgborder">${drawPerson(id, name)}<span><strong>${name || id}</strong></span><span class="emoji" role="img" aria-label=${kind.name}>${kind.sign}</span></div>`,
      )}</div>`,
    sheet,
  )
}
