import { html, render } from 'lit'
import { openPopup } from '../../kit/popup.ts'

/** Buttons of the phone's own prompt, and what it reports for each. */
const choices = { 'Touch the sensor': 'true', 'Use PIN': 'UsePin', 'Use password': 'ShowPassword', Cancel: 'cancel' }

/** A browser has no finger to feel: its user says how it went. */
export const askForFingerprint = (message: unknown): Promise<string> =>
  new Promise((resolve) => {
    const box = document.createElement('div')
    box.className = 'popup_container'
    box.role = 'dialog'
    box.ariaLabel = 'Fingerprint'
    const answer = (result: string) => (): void => {
      close()
      resolve(result)
    }
    render(
      html`<div class="popup_title">${message}</div>
        <div class="list">
          ${Object.entries(choices).map(([name, result]) => html`<button class="row short" @click=${answer(result)}>${name}</button>`)}
        </div>`,
      box,
    )
    const close = openPopup(box, { glass: 'bgGlass', urgent: true })
  })
