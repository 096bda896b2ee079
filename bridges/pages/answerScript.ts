import { errorText } from '../../kit/log.ts'

/** Where files of page scripts lie that name no folder. */
export const usualFolder = 'orel/downloads'

export type Done = (error: string | null, address: string | null) => void

/** Page scripts hear where a file lies, or why it doesn't, if they have given a function for it. */
export function answerScript(done: Done | undefined, work: Promise<string>): void {
  const tell: Done = (...said) => typeof done === 'function' && done(...said)
  work.then(
    (address) => tell(null, address),
    (error) => tell(errorText(error), null),
  )
}
