import { html } from 'lit'
import { hasPhone } from '../../../bridges/phone/bridge.ts'
import { debug } from '../../../kit/log.ts'
import { cleanMarkup } from '../../../kit/texts/markup.ts'
import type { LoginReply } from '../../../wire/signIn/login.ts'
import { PasswordBubblePopup } from '../../core/frame/popups/ZynPopupPanel.ts'
import { session } from '../../core/session.ts'
import { nativeDetails } from '../nativeDetails.ts'
import { text } from '../texts.ts'

interface Prompt {
  message: string
  /** The button that goes on without the new version. */
  later: string
  update: string
}

/** By this id the phone's store knows the app, unless the phone names another one. */
const usualId = 'vetra.android.Corvane'

/** The page of this app in the phone's store. */
async function openPlayStore(): Promise<void> {
  const id = (await nativeDetails()).findLast(({ app_id }) => app_id)?.app_id ?? usualId
  debug(`openPlayStore via appId[${id}]`)
  location.assign(`market://details?id=${id}`)
}

/** True when the user goes to the store. */
function askUser({ message, later, update }: Prompt): Promise<boolean> {
  return new Promise((resolve) => {
    const popup = new PasswordBubblePopup(false)
    popup.dismiss = undefined
    popup.element.ariaLabel = update
    popup.container.classList.add('enterOTPPanel', 'OTPContainer')
    const end = (updates: boolean) => (): void => {
      popup.hide()
      resolve(updates)
    }
    popup.addWidget(html`<div class="popup_message">${cleanMarkup(message)}</div>
      <div class="popup_panel">
        <button class="button cancelOTP" @click=${end(false)}>${later}</button>
        <button class="button primary doneOTP" id="verifyOTP" @click=${end(true)}>${update}</button>
      </div>`)
    popup.show()
  })
}

/**
 * After an accepted login, when the server wants a newer client or knows one. Neither keeps the user from his work: what is too old
 * for the server is refused there.
 */
export async function promptUpgrade({
  upgradeMessage,
  recommendedMessage,
}: Pick<LoginReply, 'upgradeMessage' | 'recommendedMessage'>): Promise<void> {
  if (!hasPhone() || session.hostedMode) return // such a page is as new as its server
  const prompt = upgradeMessage
    ? { message: upgradeMessage, later: text.cancel, update: text.updateNow }
    : { message: recommendedMessage, later: text.later, update: text.ok }
  if (prompt.message && (await askUser(prompt))) await openPlayStore()
}
