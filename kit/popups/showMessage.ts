import { html, render } from 'lit'
import { oneByOne } from '../oneByOne.ts'
import { openPopup } from './popup.ts'

export interface Message {
  title: string
  /** What a screen reader calls it when it has no title. */
  name: string
  message: string
  yes: string
  no?: string
  /** A yes can't be taken back: it looks like that, and no key press or tap in haste hits it. */
  destroys?: boolean
  /** Only its buttons close it, no key. */
  insists?: boolean
  /** By which style sheets know the box and its buttons. */
  styles?: { box?: string; yes?: string; no?: string }
}

const inTurn = oneByOne()
/** A message or a question over everything else; true for yes. None covers another, and none is lost. */
export const showMessage = (message: Message): Promise<boolean> => inTurn(() => show(message))

let isFirst = true

function show({ title, name, message, yes, no, destroys = false, insists = false, styles = {} }: Message): Promise<boolean> {
  return new Promise((resolve) => {
    const box = document.createElement('div')
    box.className = `popup_container customAlertBox ${styles.box ?? ''}`
    box.role = 'alertdialog'
    box.ariaModal = 'true'
    box.ariaLabel = title || name
    box.setAttribute('aria-describedby', 'popup_message')
    const answer = (chosen: boolean) => (): void => {
      close()
      resolve(chosen)
    }
    const look = `button ${destroys ? 'danger' : 'primary'} popup_ok ${styles.yes ?? ''}`
    render(
      html`<div class="popup_title" ?hidden=${!title}>${title}</div>
        <div class="popup_content ${isFirst ? 'popup_content_prompt' : 'popup_content_error'}">
          <div class="popup_message" id="popup_message">${message.replace(/<br\s*\/?>/gi, '\n')}</div>
          <div class="popup_panel">
            ${no && html`<button class="button popup_cancel ${styles.no ?? ''}" ?autofocus=${destroys} @click=${answer(false)}>${no}</button>`}
            <button class=${look} ?autofocus=${!destroys} @click=${answer(true)}>${yes}</button>
          </div>
        </div>`,
      box,
    )
    isFirst = false
    const close = openPopup(box, { glass: 'alertPopupGlass', urgent: true, dismiss: insists ? undefined : answer(!no) })
  })
}
