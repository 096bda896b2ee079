import { html, render } from 'lit'
import { repeat } from 'lit/directives/repeat.js'
import type { Member } from '../../../wire/social/members.ts'
import type { EntityKind } from '../../../wire/social/people.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { mainEdition } from '../documents/mainEdition/mainEdition.ts'
import { isMe } from '../groups/rights.ts'
import { text } from '../texts.ts'
import { drawPicked } from './drawPicked.ts'
import type { Members } from './Members.ts'
import { ZynSearchPlugin } from './ZynSearchPlugin.ts'

interface Manner {
  /** What the empty search says. */
  title: string
  kinds: readonly EntityKind[]
  until: AbortSignal
}

const mostSuggested = 6

/** Members of a group or a circle, and the search by which further ones come. */
export class MemberList {
  readonly element = document.createElement('div')
  readonly #picker: ZynSearchPlugin

  constructor(
    private readonly members: Members,
    { title, kinds, until }: Manner,
  ) {
    const choose = (entity: Parameters<Members['add']>[0]): void => {
      if (members.add(entity)) this.#draw()
      else void ZynAlert.showAlert(text.alreadyAdded)
    }
    this.#picker = new ZynSearchPlugin(mainEdition, { title, kinds, most: mostSuggested, server: '', choose, until })
    this.#draw()
  }

  #draw(): void {
    const remove = (member: Member): void => {
      this.members.remove(member)
      this.#draw()
    }
    const mayGo = ({ kind, id }: Member): boolean => kind !== 'U' || !isMe(id)
    render(
      html`${this.#picker.element}<div class="list grpfeedFlwPnl">${repeat(
        this.members.all,
        (member) => member,
        (member) => drawPicked(mainEdition, member, mayGo(member) ? () => remove(member) : undefined),
      )}</div>`,
      this.element,
    )
  }
}
