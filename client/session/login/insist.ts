import { fillIn } from '../../../kit/texts/fillIn.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { Answer } from '../../core/requests/ask.ts'
import { repeat } from '../../core/requests/repeat.ts'
import { text as frame } from '../../core/texts.ts'
import { text } from '../texts.ts'

/** A step that the sign-in can't go on without: the user is told what went wrong, and may try again instead of signing in anew. */
export const insist = <Reply>(step: () => Promise<Answer<Reply>>, sentence = '{}'): Promise<Reply | undefined> =>
  repeat(step, ({ kind, message }) =>
    ZynAlert.confirm(kind === 'refused' ? message : fillIn(sentence, message), frame.tryAgain, text.cancel),
  )

/** For `logged`: tells the user of a fault in the client. */
export const tellError =
  (sentence: string) =>
  (error: string): void =>
    void ZynAlert.showAlert(fillIn(sentence, error))
