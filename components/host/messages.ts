import { showMessage } from '../../kit/popups/showMessage.ts'

/** A message, until the user has read it. */
export const tellUser = async (message: string, title = ''): Promise<void> => {
  await showMessage({ title, name: 'Alert', message, yes: 'OK' })
}

/** Why a request has failed, unless its user knows that already. */
export const tellFailure = async ({ message, isTold }: { message: string; isTold?: boolean }): Promise<void> => {
  if (!isTold) await tellUser(message)
}

interface Answers {
  yes?: string
  no?: string
  /** By which style sheets know the buttons. */
  styles?: { yes: string; no: string }
}

/** A question that only its two buttons close; true for yes. */
export const askUser = (title: string, question: string, { yes = 'OK', no = 'CANCEL', styles }: Answers = {}): Promise<boolean> =>
  showMessage({ title, name: 'Prompt', message: question, yes, no, insists: true, styles })

/** A form is left that isn't saved. */
export const mayDrop = (): Promise<boolean> =>
  askUser('Leave without saving?', 'Your changes aren’t saved yet.', { yes: 'Drop changes', no: 'Keep editing' })
