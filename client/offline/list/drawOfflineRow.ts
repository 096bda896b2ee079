import { html, type TemplateResult } from 'lit'
import circleAlert from 'lucide-static/icons/circle-alert.svg?raw'
import refresh from 'lucide-static/icons/refresh-cw.svg?raw'
import smartphone from 'lucide-static/icons/smartphone.svg?raw'
import trash from 'lucide-static/icons/trash-2.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { logged } from '../../../kit/log.ts'
import { fillIn } from '../../../kit/texts/fillIn.ts'
import { session } from '../../core/session.ts'
import { ZynFeedIconGen } from '../../objects/titles/ZynFeedIconGen.ts'
import type { StoredTransaction } from '../queue/StoredTransaction.ts'
import { type Why, whyWaiting } from '../queue/whyWaiting.ts'
import { progress } from '../sending/progress.ts'
import { text } from '../texts.ts'
import { aboutText, entryText } from './entryText.ts'
import { offlineTitle } from './offlineTitle.ts'

interface RowActions {
  open: (entry: StoredTransaction) => void
  remove: (entry: StoredTransaction) => void
}

/** What a row says of its transaction, made once: titles are read from its XML, pictures come from the server. */
export interface RowParts {
  title: Element[]
  /** Tells the transaction from all others, for screen readers. */
  name: string
  /** The transaction's object, and when it was finished. */
  about: string
  picture?: Element
}

/** A transaction whose XML can't be read has its row all the same: it can be opened and deleted. */
export const makeParts = (entry: StoredTransaction): RowParts =>
  logged('ZynSync', 'getOfflineSavedTranPanel', () => readParts(entry)) ?? { title: [], name: entry.title, about: entry.title }

function readParts(entry: StoredTransaction): RowParts {
  const { lines, iconWords } = offlineTitle(entry)
  const title = lines.filter(Boolean).map((line, index) => {
    const element = document.createElement(index ? 'small' : 'strong')
    element.className = 'wrapFeedDetail'
    element.append(line)
    return element
  })
  const picture = ZynFeedIconGen.addFeed(iconWords, iconWords, '', entry.finish.object)?.element
  picture?.classList.replace('square', 'unsent')
  picture?.classList.add('imgFeedIcon')
  // The drawing of a phone stands there until the picture has come; without a network none comes.
  picture?.replaceChildren(icon(smartphone))
  return { title, name: entryText(entry), about: aboutText(entry), picture }
}

/** Only what needs the user has a solid mark. */
function drawMark({ state }: StoredTransaction, picture?: Element): TemplateResult | Element {
  if (state.kind === 'refused') return html`<span class="mark solid bad">${icon(circleAlert)}</span>`
  if (state.kind === 'sent') return html`<span class="mark unsent">${icon(refresh)}</span>`
  return picture ?? html`<span class="mark unsent">${icon(smartphone)}</span>`
}

/** Some need no words: the server has said them, or the transaction is sent by itself. */
const reasons: Readonly<Record<Why, string>> = {
  'of another place': text.sentFrom,
  'open here': text.isOpenHere,
  'open elsewhere': text.isOpenElsewhere,
  'of an unknown kind': text.isOfUnknownKind,
  'not answered yet': text.isUnknown,
  refused: '',
  'next in turn': '',
}

/** What the server has against the transaction, and why it isn't sent just now. */
function drawState(entry: StoredTransaction): TemplateResult {
  const { state, owner } = entry
  const why = whyWaiting(entry)
  const isOnItsWay = why === 'not answered yet' && progress.isSending
  const reason = isOnItsWay ? undefined : reasons[why]
  const words = state.kind === 'refused' ? state.message : state.kind === 'sent' && state.says
  return html`${words ? html`<small><span class="offlineFailedTrans">${words}</span></small>` : null}
    ${reason ? html`<small>${fillIn(reason, owner.workplace ?? '')}</small>` : null}`
}

export function drawOfflineRow(
  entry: StoredTransaction,
  { title, name, about, picture }: RowParts,
  { open, remove }: RowActions,
): TemplateResult {
  const press = (event: KeyboardEvent): void => {
    if (event.key !== 'Enter' && event.key !== ' ') return
    event.preventDefault() // a blank would scroll the page
    open(entry)
  }
  const removeOnly = (event: Event): void => {
    event.stopPropagation()
    remove(entry)
  }
  return html`<div class="row" id=${`syncFeed_${entry.id}`} @click=${() => open(entry)}>
    ${drawMark(entry, picture)}
    <span role="button" tabindex="0" @keydown=${press}>${title}<small>${about}</small>${drawState(entry)}</span>
    ${
      session.deleteOfflineTransactions.toUpperCase() === 'Y'
        ? html`<button class="button deselectSubFormFeed" id="sync_delete" aria-label=${`${text.delete}: ${name}`} @click=${removeOnly}>
            ${icon(trash)}
          </button>`
        : null
    }
  </div>`
}
