import { type Message, showMessage } from '../../../../kit/popups/showMessage.ts'
import { session } from '../../session.ts'
import { text } from '../../texts.ts'

/** What marks a message as bad news, whoever wrote it. */
const markers = ['Error', 'Exception', text.error]
const styles = {
  MOBILE: { box: 'costomAlertPopupPadding' },
  BROWSER: { box: 'alertCenter', yes: 'popup_ok_null' },
}

/** A message may come before the start page has been read. */
const say = (message: Message): Promise<boolean> => showMessage({ ...message, styles: styles[session.page?.callerInterface ?? 'MOBILE'] })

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
  /**
   * Shows a message once until the client is started anew: what goes wrong in the background may go wrong again at every step of the user.
   */
  showOnce(message: string): void {
    if (!told.has(message)) void ZynAlert.showAlert(message)
    told.add(message)
  },
  /** True for yes. Of several lines the first is the heading. */
  confirm: (question: string, yes = text.ok, no = text.cancel): Promise<boolean> => say(asked(question, yes, no)),
  /** `confirm` for a question whose yes destroys something. */
  confirmLoss: (question: string, yes: string, no: string): Promise<boolean> => say({ ...asked(question, yes, no), destroys: true }),
  /** Asked where leaving would lose what is entered. True: it may go. */
  mayDrop: (): Promise<boolean> => ZynAlert.confirmLoss(text.abortQuestion, text.dropChanges, text.keepEditing),
}

function asked(question: string, yes: string, no: string): Message {
  const [first = '', ...rest] = question.split('\n')
  const words = rest.length ? { title: first, message: rest.join('\n') } : { title: '', message: question }
  return { ...words, name: text.prompt, yes, no }
}
