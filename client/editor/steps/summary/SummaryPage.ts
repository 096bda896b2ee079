import { html, render } from 'lit'
import circleAlert from 'lucide-static/icons/circle-alert.svg?raw'
import circleCheck from 'lucide-static/icons/circle-check.svg?raw'
import clipboardCheck from 'lucide-static/icons/clipboard-check.svg?raw'
import cloudOff from 'lucide-static/icons/cloud-off.svg?raw'
import { icon } from '../../../../kit/icon.ts'
import { ZynAlert } from '../../../core/frame/popups/ZynAlert.ts'
import type { Content } from '../../../core/frame/WallToWallPanel.ts'
import { session } from '../../../core/session.ts'
import { ZynStorage } from '../../../core/storage/ZynStorage.ts'
import { text as frame } from '../../../core/texts.ts'
import { type Finished, summaryTitle } from './Finished.ts'
import { reopen } from './reopen.ts'
import { setSummaryAction } from './setSummaryAction.ts'

/** What stands in the place of the record: its summary, or in words why there is none. One that waits on the phone is drawn again once it is booked. */
export type SummaryData = { kind: 'summary'; draw(): Content } | { kind: 'none'; why: string }

/** A finished transaction: that it is booked or waits on the phone, what is in it, and what can be done next. */
export function setSummaryData(finished: Finished, data: SummaryData): HTMLElement {
  const element = document.createElement('div')
  element.id = 'summary-maincontainer'
  element.className = 'summaryDataPanel'
  const buttons = setSummaryAction(finished)
  render(
    html`<div id="Summary-msgPanel" class="blurMsgPanel">
        ${icon(finished.booked ? circleCheck : finished.refused ? circleAlert : cloudOff)}
        <div id="summary_msgLabel" class="msg-label" tabindex="-1">${summaryTitle(finished)}</div>
      </div>
      ${
        data.kind === 'none'
          ? html`<div id="Summary-noxslPanel" class="previewPanelStyle">
              <div class="empty">${icon(clipboardCheck)}<div id="summary_noxslLabel" class="noxslmsg-label">${data.why}</div></div>
            </div>`
          : html`<div id="summaryDataPreviewPanel" class="previewPanelStyle">${data.draw()}</div>`
      }
      <div id="summaryActionPanel" class="summaryBtnPanel">
        ${buttons.map(({ title, icon, run }) => html`<button id=${title} class="button" @click=${run}>${icon}${title}</button>`)}
        <button id="SummaryPage_SummryData_Done" class="button primary" @click=${() => done(finished)}>${frame.close}</button>
      </div>`,
    element,
  )
  return element
}

/** Back to where the record was opened from, unless the object wants to open again. */
async function done({ editor, booked }: Finished): Promise<void> {
  void ZynStorage.removeItem('LAST_TRANS_XML')
  const { saveMessage } = editor.details.object
  // The message speaks of what the server does with the record: one that still waits on the phone has none.
  const told = booked && saveMessage.trim() ? ZynAlert.showAlert(saveMessage) : undefined
  // A page around the client may take it away as soon as it is through.
  if (session.entryFormComponent) await told
  if (!(await reopen(editor))) editor.leave()
}
