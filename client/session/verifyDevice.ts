import { html } from 'lit'
import { logged } from '../../kit/log.ts'
import { type LoginRequest, login, readLoginReply } from '../../wire/login.ts'
import { type Answer, ask } from '../core/ask.ts'
import { ZynAlert } from '../core/ZynAlert.ts'
import { PasswordBubblePopup } from '../core/ZynPopupPanel.ts'
import { tellError } from './insist.ts'
import { loginRequest } from './loginRequest.ts'
import { keepReply } from './offlineLogin.ts'
import { signIn } from './signIn.ts'
import { text } from './texts.ts'

const send = async (more: Partial<LoginRequest>): Promise<Answer<string>> =>
  ask(login, await loginRequest(signIn.road, more), { server: signIn.serverUrl, busy: text.authenticatingUser })

/** Asks for the code that the server has sent to the user. Gives the server's reply to the right one, or nothing when he gives up. */
export function verifyDevice(): Promise<string | undefined> {
  return new Promise((resolve) => {
    const popup = new PasswordBubblePopup(false)
    popup.dismiss = undefined // a stray tap must not throw the code away
    popup.element.ariaLabel = text.verificationCode
    popup.container.classList.add('enterOTPPanel', 'OTPContainer')
    const end = (reply?: string): void => {
      popup.hide()
      resolve(reply)
    }

    const box = document.createElement('input')
    Object.assign(box, { id: 'otpTxtBox', inputMode: 'numeric', autocomplete: 'one-time-code', enterKeyHint: 'done' })
    const tryAgain = async (message: string): Promise<void> => {
      box.select()
      box.focus()
      await ZynAlert.showAlert(message)
    }

    const verify = async (): Promise<void> => {
      const code = box.value.trim()
      if (!code) return tryAgain(text.enterCode)
      const answer = await send({ action: 'VERIFY_USER_DEVICE', DEVICE_VER_CODE: code })
      if (answer.kind !== 'reply') return 'message' in answer ? tryAgain(answer.message) : undefined
      // Nobody comes in without a network by the reply from before.
      await keepReply('')
      const isWrong = answer.reply.trim() !== '' && readLoginReply(answer.reply).DEVICE_STATUS.includes('INVALID_OTP')
      return isWrong ? tryAgain(text.wrongCode) : end(answer.reply)
    }

    const cancel = async (): Promise<void> => {
      end()
      await send({ action: 'CANCEL_DEVICE_VREFN' })
    }

    const submitted = (event: Event): void => {
      event.preventDefault()
      void logged('MZLogin', 'verify click', verify, tellError(text.loginException))
    }
    popup.addWidget(
      html`<form novalidate @submit=${submitted}>
        <div class="popup_message">${text.codeSent}</div>
        <div class="fields"><div class="field required">${box}<label for="otpTxtBox">${text.verificationCode}</label></div></div>
        <div class="popup_panel">
          <button type="button" class="button cancelOTP" @click=${() => void logged('MZLogin', 'cancel click', cancel)}>${text.cancel}</button>
          <button class="button primary doneOTP" id="verifyOTP">${text.done}</button>
        </div>
      </form>`,
    )
    popup.show()
  })
}
