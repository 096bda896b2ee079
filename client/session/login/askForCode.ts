import { html } from 'lit'
import { logged } from '../../../kit/log.ts'
import { shared } from '../../../kit/shared.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { PasswordBubblePopup } from '../../core/frame/popups/ZynPopupPanel.ts'
import { text } from '../texts.ts'
import { tellError } from './insist.ts'

/** What a code has led to; a message, where there is one, for a code that is to be entered anew. */
export type CodeCheck<Result> = { result: Result } | { message?: string }

interface Manner<Result> {
  /** Where the code was sent. */
  message: string
  done: string
  check(code: string): Promise<CodeCheck<Result>>
  /** The code, once the phone has received the message with it. */
  arriving?: Promise<string | undefined>
}

/** Asks for a code that the server has sent to the user; nothing when he gives up. */
export function askForCode<Result>({ message, done, check, arriving }: Manner<Result>): Promise<Result | undefined> {
  return new Promise((resolve) => {
    const popup = new PasswordBubblePopup(false)
    popup.dismiss = undefined // a stray tap must not throw the code away
    popup.element.ariaLabel = text.verificationCode
    popup.container.classList.add('enterOTPPanel', 'OTPContainer')
    const end = (result?: Result): void => {
      popup.hide()
      resolve(result)
    }

    const box = document.createElement('input')
    Object.assign(box, { id: 'otpTxtBox', inputMode: 'numeric', autocomplete: 'one-time-code', enterKeyHint: 'done' })
    const verify = shared(async (): Promise<void> => {
      const code = box.value.trim()
      const outcome = code ? await check(code) : { message: text.enterCode }
      if ('result' in outcome) {
        end(outcome.result)
        return
      }
      box.select()
      box.focus()
      if (outcome.message) await ZynAlert.showAlert(outcome.message)
    })

    const submitted = (event: Event): void => {
      event.preventDefault()
      void logged('MZLogin', 'verify click', verify, tellError(text.loginException))
    }
    popup.addWidget(
      html`<form novalidate @submit=${submitted}>
        <div class="popup_message">${message}</div>
        <div class="fields"><div class="field required">${box}<label for="otpTxtBox">${text.verificationCode}</label></div></div>
        <div class="popup_panel">
          <button type="button" class="button cancelOTP" @click=${() => end()}>${text.cancel}</button>
          <button class="button primary doneOTP" id="verifyOTP">${done}</button>
        </div>
      </form>`,
    )
    popup.show()
    void arriving?.then((code) => {
      if (!code || !popup.element.isConnected) return
      box.value = code
      box.form?.requestSubmit()
    })
  })
}
