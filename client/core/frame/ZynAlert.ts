import { html, render } from 'lit'
import { oneByOne } from '../../../kit/oneByOne.ts'
import { openPopup } from '../../../kit/popup.ts'
import { session } from '../session.ts'
import { text } from '../texts.ts'

/** What marks a message as bad news, whoever wrote it. */
const markers = ['Error', 'Exception', text.error]
const styles = {
  MOBILE: { box: 'costomAlertPopupPadding', ok: '' },
  BROWSER: { box: 'alertCenter', ok: 'popup_ok_null' },
}

interface Notice {
  title: string
  /** What a screen reader calls it when it has no title. */
  name: string
  message: string
  yes: string
  no?: string
  /** A yes can't be taken back. */
  destroys?: boolean
}

const inTurn = oneByOne()
/** None covers another, and none is lost. */
const say = (notice: Notice): Promise<boolean> => inTurn(() => show(notice))

const told = new Set<string>()

/** Messages and questions, one at a time, each awaited. */
export const ZynAlert = {
  async showAlert(message: string, title = ''): Promise<void> {
    const isError = markers.some((marker) => message.includes(marker))
    await say({
      title: isError ? text.error : title,
      name: text.alert,
      message: isError ? message.replaceAll('Error : ', '') : message,
      yes: text.ok,
    })
  },
  /** Once a run: what goes wrong in the background may go wrong again at every step of the user. */
  showOnce(message: string): void {
    if (!told.has(message)) void ZynAlert.showAlert(message)
    told.add(message)
  },
  /** True for yes. Of several lines the first is the heading. */
  confirm: (question: string, yes = text.ok, no = text.cancel): Promise<boolean> => say(asked(question, yes, no)),
  /** The same where a yes destroys something: it looks like that, and no key press or tap in haste hits it. */
  confirmLoss: (question: string, yes: string, no: string): Promise<boolean> => say({ ...asked(question, yes, no), destroys: true }),
}

function asked(question: string, yes: string, no: string): Notice {
  const [first = '', ...rest] = question.split('\n')
  const words = rest.length ? { title: first, message: rest.join('\n') } : { title: '', message: question }
  return { ...words, name: text.prompt, yes, no }
}

let isFirst = true

function show({ title, name, message, yes, no, destroys = false }: Notice): Promise<boolean> {
  return new Promise((resolve) => {
    // A message may come before the start page has been read.
    const style = styles[session.page?.callerInterface ?? 'MOBILE']
    const box = document.createElement('div')
    box.className = `popup_container customAlertBox ${style.box}`
    box.role = 'alertdialog'
    box.ariaModal = 'true'
    box.ariaLabel = title || name
    box.setAttribute('aria-describedby', 'popup_message')
    const answer = (chosen: boolean) => (): void => {
      close()
      resolve(chosen)
    }
    render(
      html`<div class="popup_title" ?hidden=${!title}>${title}</div>
        <div class="popup_content ${isFirst ? 'popup_content_prompt' : 'popup_content_error'}">
          <div class="popup_message" id="popup_message">${message.replace(/<br\s*\/?>/gi, '\n')}</div>
          <div class="popup_panel">
            ${no && html`<button class="button popup_cancel" ?autofocus=${destroys} @click=${answer(false)}>${no}</button>`}
            <button class="button ${destroys ? 'danger' : 'primary'} popup_ok ${style.ok}" ?autofocus=${!destroys} @click=${answer(true)}>${yes}</button>
          </div>
        </div>`,
      box,
    )
    isFirst = false
    const close = openPopup(box, { glass: 'alertPopupGlass', urgent: true, dismiss: answer(!no) })
  })
}
