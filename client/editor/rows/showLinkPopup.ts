/*
 * Offers a row's additional information as an option and shows it in a popup. The option exists
 * only where the row has such text; running it fetches the style sheet of the object, turns the
 * text into markup with it and shows the result. A failed request and a failed drawing both end in
 * an alert.
 */
import { html } from 'lit'
import info from 'lucide-static/icons/info.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { logged } from '../../../kit/log.ts'
import { cleanMarkup } from '../../../kit/texts/markup.ts'
import { readSheet } from '../../../kit/texts/xslt.ts'
import { additionalInfo, addlInfoSheet } from '../../../wire/details/addlInfoSheet.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { ZynPopupPanel } from '../../core/frame/popups/ZynPopupPanel.ts'
import { ask } from '../../core/requests/ask.ts'
import { onTablet } from '../../core/session.ts'
import type { RecordOption } from '../../objects/actions/recordOptions.ts'
import type { RowMap } from '../../objects/record/FormDataModel.ts'
import type { Editor } from '../Editor.ts'
import { text } from '../texts.ts'

/** The way to what the server tells of a row beside its fields; none where it tells nothing. */
export const infoOptions = (editor: Editor, row: RowMap): RecordOption[] =>
  row[additionalInfo]?.trim()
    ? [
        {
          title: text.additionalInfo,
          icon: () => icon(info),
          forSeveral: false,
          isGrave: false,
          run: () => showLinkPopup(editor, row),
        },
      ]
    : []

/** The server's style sheet draws the details. One that didn't come is asked for again the next time. */
export async function showLinkPopup({ entry, left }: Editor, row: RowMap): Promise<void> {
  const object = entry.object.name
  const answer = await ask(addlInfoSheet, { object }, { keep: `${object}_addl_info_xsl`, signal: left })
  // The user may have left while the request ran; without this, an alert or popup would appear
  // over another page.
  if (left.aborted) return
  if (answer.kind !== 'reply') return 'message' in answer ? ZynAlert.showAlert(answer.message) : undefined
  // Reading the sheet and applying it are kept in one function, so that an error in either is
  // logged and told. The text of the row is there, because the option isn't offered for a blank
  // one.
  const show = async (): Promise<void> => {
    const draw = await readSheet(answer.reply)
    showAdditionalInfo(await draw(row[additionalInfo]!), left)
  }
  await logged('MZynFeedTableForm', 'showLinkPopup', show, (error) => void ZynAlert.showAlert(`${text.notDrawn}\n${error}`))
}

function showAdditionalInfo(markup: string, until: AbortSignal): void {
  const device = onTablet() ? 'zynTablet' : 'zynMobile'
  const popup = new ZynPopupPanel(true, true, `link-popupcontainer-${device}`)
  popup.element.classList.add(`link-popup-${device}`)
  popup.element.ariaLabel = text.additionalInfo
  // The drawn markup passes through the cleaning step before it is put into the page.
  popup.addWidget(html`<h2>${text.additionalInfo}</h2>${cleanMarkup(markup)}`)
  popup.show(until)
}
