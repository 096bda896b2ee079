/*
 * Draws the record's documents as rows with a head for sorting and a foot for adding. Calling the
 * factory once gives a drawing function whose closure holds the sort order, the selected row and
 * the marks, so these last from one drawing to the next. A press changes that state first and then
 * asks the view to redraw, which runs the drawing function again with a fresh view. A new call of
 * the factory starts again with the newest order and no selection.
 */
import { html, type TemplateResult } from 'lit'
import newest from 'lucide-static/icons/arrow-down-wide-narrow.svg?raw'
import oldest from 'lucide-static/icons/arrow-up-narrow-wide.svg?raw'
import down from 'lucide-static/icons/chevron-down.svg?raw'
import plus from 'lucide-static/icons/plus.svg?raw'
import { icon } from '../../../../kit/icon.ts'
import { waitingRows } from '../../../../kit/rows/waitingRows.ts'
import { type AttachedDocument, isDeleted } from '../../../../wire/documents/documentXml.ts'
import { PopupOptions } from '../../../core/frame/popups/PopupOptions.ts'
import { getDisplayDate } from '../../../core/timeSince.ts'
import { text } from '../../texts.ts'
import { contentTypeOf } from '../contentTypes.ts'
import { documentPicture } from '../documentPicture.ts'
import { typeIcon } from '../typeIcon.ts'
import type { DocumentsView } from './DocumentsView.ts'
import { drawNothing } from './drawNothing.ts'
import { type SortOption, sortDocuments, sortOptions } from './sortDocuments.ts'

const titles: Record<SortOption, string> = {
  'File Type': text.fileType,
  'Document Type': text.documentType,
  Date: text.date,
  Author: text.author,
}

/** The documents as a list that its user sorts. */
export function FeedLayout(): (view: DocumentsView) => TemplateResult {
  let option: SortOption = 'Date'
  let isAscending = false
  let selected = ''
  // By document id, so that each redraw gets the same node back and a picture needn't load again.
  const marks = new Map<string, Node>()

  const showPopup = (anchor: Element, { redraw, until }: DocumentsView): void => {
    // The current option is left out: while sorted by Date, the menu doesn't offer Date.
    const others = sortOptions.filter((one) => one !== option)
    const choose = (one: SortOption) => (): void => {
      // The direction stays as it was, so a descending list is still descending by its new option.
      option = one
      redraw()
    }
    const menu = new PopupOptions(
      text.sortBy,
      others.map((one) => ({ text: titles[one], run: choose(one) })),
      { option: 'sorterMenu' },
    )
    menu.element.id = 'selectionPopupID'
    menu.show(until, anchor)
  }

  const drawMark = ({ plugin, until, redraw }: DocumentsView, document: AttachedDocument): Node => {
    const { id, type } = document
    const known = marks.get(id)
    // A known mark is returned before a listener is added, so redraws don't pile up listeners.
    if (known) return known
    const kind = contentTypeOf(plugin.edition, type)
    const mark = kind === 'IMAGE' ? documentPicture(plugin, document, until) : typeIcon(kind)
    // Its name would lie over that of the row.
    const failed = (): void => {
      // The map has to change before the redraw, or drawMark would hand out the broken picture
      // again.
      marks.set(id, typeIcon(kind))
      redraw()
    }
    mark.addEventListener('error', failed, { once: true })
    marks.set(id, mark)
    return mark
  }

  const drawRow = (view: DocumentsView, document: AttachedDocument): TemplateResult => {
    const { id, name, type, documentType, createdAt, createdBy, createdByName } = document
    const open = (): void => {
      // Selected and redrawn before it opens, so the row is already marked when the document comes
      // up.
      selected = id
      view.redraw()
      view.open(document)
    }
    return html`<button type="button" class="row fullUIFeed ${id === selected ? 'selected-feed' : ''}" title=${name}
      docId=${id} fileName=${name} fileType=${type} docType=${documentType || 'Default'} @click=${open}>
      <span class="mark square">${drawMark(view, document)}</span>
      <span><strong>${name}</strong><small>${[documentType || text.noType, createdByName || createdBy].filter(Boolean).join(' · ')}</small></span>
      <span class="amount"><small>${getDisplayDate(createdAt)}</small></span>
    </button>`
  }

  return (view) => {
    const { plugin, documents, canAdd, add, redraw } = view
    // Deleted documents may be in the view, but get no row here. While documents is undefined the
    // sorted list is empty, and the template below shows waiting rows instead of the message for
    // no documents.
    const listed = sortDocuments(plugin.edition, documents?.filter((one) => !isDeleted(one)) ?? [], option, isAscending)
    const turn = (): void => {
      isAscending = !isAscending
      redraw()
    }
    // Undefined documents give three waiting rows and no message. An empty array gives an empty
    // list with the message, and an unknown state puts its message under whatever rows there are.
    return html`<div id="feedLayoutMainPanel">
      <div class="list-head sorting">
        <button type="button" id="sortSelectionPanel" class="button" aria-haspopup="dialog"
          @click=${({ currentTarget }: Event) => showPopup(currentTarget as Element, view)}>${titles[option]} ${icon(down)}</button>
        <button type="button" class="button" order=${isAscending ? '1' : '0'} aria-label=${isAscending ? text.ascending : text.descending}
          @click=${turn}>${icon(isAscending ? oldest : newest)}</button>
      </div>
      <div class="list" aria-busy=${!documents}>
        ${documents ? listed.map((one) => drawRow(view, one)) : waitingRows(3, { mark: 'mark square' })}
      </div>
      ${documents && (view.unknown || !listed.length) ? drawNothing(view) : null}
      <div class="feedLayoutFooter">
        ${canAdd ? html`<button type="button" class="button primary attAddButton" @click=${add}>${icon(plus)} ${text.add}</button>` : null}
      </div>
    </div>`
  }
}
