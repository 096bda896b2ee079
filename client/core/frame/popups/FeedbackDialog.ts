import { html } from 'lit'
import { text } from '../../texts.ts'
import { PasswordBubblePopup } from './ZynPopupPanel.ts'

/** What the user thinks of a document or film that he has just seen. */
export class FeedbackDialog extends PasswordBubblePopup {
  /** When the user began with the document or film: hours, minutes and seconds with colons between. */
  startTime = ''
  /** Gets the user's feedback; undefined when the dialog was closed without any. */
  onEnd: (feedback: string | undefined, startTime: string) => void = () => {}
  private readonly box = document.createElement('textarea')

  constructor() {
    super(true)
    this.dismiss = () => this.end()
    Object.assign(this.box, { id: 'feedbackText', className: 'loginText', rows: 4 })
    this.addWidget(html`
      <label class="popup_title loginText" for="feedbackText">${text.enterFeedback}</label>
      <div class="fields"><div class="field">${this.box}</div></div>
      <div class="popup_panel"><button class="button primary" @click=${() => this.end(this.box.value)}>${text.submit}</button></div>`)
  }

  private end(feedback?: string): void {
    this.hide()
    this.box.value = ''
    this.onEnd(feedback, this.startTime)
  }
}
