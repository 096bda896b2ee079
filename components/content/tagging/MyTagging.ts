/*
 * Lists the records that the user has tagged. Loading starts in the constructor, and `state`
 * decides whether placeholders, a failure with another try, or the rows are drawn. The rows
 * themselves lie beside it in `feedValue`.
 */
import { html, type TemplateResult } from 'lit'
import { customElement, state } from 'lit/decorators.js'
import tag from 'lucide-static/icons/tag.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { cleanMarkup } from '../../../kit/texts/markup.ts'
import { userTags } from '../../../wire/fieldForce/userTags.ts'
import { askServer } from '../../host/askServer.ts'
import { drawFailure, skeletons } from '../../host/drawWaiting.ts'
import { FieldScreen } from '../FieldScreen.ts'

type State = { kind: 'loading' } | { kind: 'failed'; message: string } | { kind: 'rows' }

/** The records that the user has tagged. */
@customElement('my-tagging')
export class MyTagging extends FieldScreen {
  @state() private state: State = { kind: 'loading' }
  /** Each row as the page shows it: markup is cleaned once. */
  private feedValue: readonly DocumentFragment[] = []

  constructor() {
    super()
    void this.load()
  }

  private readonly load = async (): Promise<void> => {
    this.state = { kind: 'loading' }
    const answer = await askServer(userTags, {}, this.ended)
    // Comes before `state` is set, because `feedValue` isn't reactive: only the change of `state`
    // brings the rows to the screen.
    if (answer.kind === 'reply') this.feedValue = answer.reply.map(cleanMarkup)
    // An answer that isn't a reply fits `State` as it is, with its message.
    this.state = answer.kind === 'reply' ? { kind: 'rows' } : answer
  }

  protected override render(): TemplateResult {
    return this.drawScreen({ title: 'My Tagging' }, this.drawRows())
  }

  private drawRows(): TemplateResult {
    const { state: now, feedValue } = this
    if (now.kind === 'loading') return skeletons
    if (now.kind === 'failed') return drawFailure(now.message, this.load)
    if (!feedValue.length)
      return html`<div class="empty">${icon(tag)}<strong>Nothing is tagged yet</strong>Records that you tag in their lists stand here.</div>`
    // Inserting a fragment empties it, but Lit leaves a node alone that it has already placed, so
    // a redraw keeps the rows.
    return html`<ul class="list">${feedValue.map((row) => html`<li class="row fromServer">${row}</li>`)}</ul>`
  }
}
