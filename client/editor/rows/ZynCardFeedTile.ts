/*
 * Builds the card element of one row and hands it back at once, while a callback given to
 * followRow fills it. Each run of that callback reads title, notes and choice from the editor
 * afresh and has lit update the same element. What a user does on the card leaves through others:
 * the footer button through pressButton, the box through drawBox, the menu through drawRowOptions.
 */
import { html, render } from 'lit'
import { guard } from 'lit/directives/guard.js'
import { isChosen } from '../../../wire/records/detailXml.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import type { Descriptor } from '../../fields/Descriptor.ts'
import type { ObjDetails } from '../../objects/details/ObjDetails.ts'
import type { RowMap } from '../../objects/record/FormDataModel.ts'
import { ZynFeedIconGen } from '../../objects/titles/ZynFeedIconGen.ts'
import type { Editor } from '../Editor.ts'
import { pressButton } from '../order/runOrder.ts'
import { drawRowOptions } from '../place/drawOptions.ts'
import { chosenStyles, drawBox } from './choice/drawBox.ts'
import { isChoice } from './choice/offerRows.ts'
import { deselecteDispMetadata } from './deselecteDispMetadata.ts'
import { followRow } from './drawRow.ts'
import { rowNotes } from './rowColumns.ts'

/** A row as a card: its picture, what it is called, and in the corner its box, or its menu where it can't be chosen. A tap opens it. */
export function ZynCardFeedTile(
  editor: Editor,
  formNo: number,
  domID: string,
  notes: readonly Descriptor[],
  until: AbortSignal,
): HTMLElement {
  const { details, rows } = editor
  const place = `${formNo}.${domID}`
  const card = Object.assign(document.createElement('article'), { className: 'content-card', id: `cardFeed${place}` })
  card.dataset.row = domID
  const open = (): void => pressButton(editor, { event: 'open', form: formNo, row: domID })

  followRow(editor, formNo, domID, until, (row) => {
    const title = deselecteDispMetadata(editor, formNo, row)
    // The label of the box has to be plain text, so line breaks and runs of blanks in the title
    // shrink to one blank each.
    const name = title.textContent?.replace(/\s+/g, ' ').trim() ?? ''
    const words = rowNotes(editor, formNo, domID, notes)
    const known = rows.get(formNo, domID)
    const isOffer = isChoice(editor, formNo)
    // A row that the store doesn't have counts as not chosen, and so does every row of a form
    // without a choice, whatever its own state.
    const isWanted = isOffer && known !== undefined && isChosen(known)
    for (const style of chosenStyles) card.classList.toggle(style, isWanted)
    render(
      html`${drawPicture(details, formNo, row)}
        <button class="content-card-footer content-details" @click=${open}>
          <span id="cardFeed_detail${place}" class="content-shDescr">${title}${words && html`<small>${words}</small>`}</span>
        </button>
        <div id="cardFeed_action${place}" class="content-action">
          ${isOffer ? html`<label>${drawBox(editor, formNo, domID, isWanted, name)}</label>` : drawRowOptions(editor, formNo, domID, name)}
        </div>`,
      card,
    )
  })
  return card
}

function drawPicture(details: ObjDetails, formNo: number, row: RowMap): Content {
  const { thumbImageCol = '', thumbAltCol = '', thumbObj = '' } = details.getFormDetails(formNo) ?? {}
  const [image = '', words = ''] = [row[thumbImageCol], row[thumbAltCol]]
  // Guard runs this only when image or words differ from the last drawing; until then the element
  // made here stays in the card.
  const draw = (): Content => {
    const element = ZynFeedIconGen.addFeed(image, words, thumbObj, details.name, '', false, 'content-card-img')?.element
    if (!element) return null
    // This replaces the classes that the element came with, while its first child keeps its own
    // and gains one.
    element.className = 'content-img'
    element.firstElementChild?.classList.add('content-card-lbl')
    return element
  }
  // Fetched anew, it would flicker at every tick.
  return html`${guard([image, words], draw)}`
}
