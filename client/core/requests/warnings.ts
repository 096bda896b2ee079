import { ZynAlert } from '../frame/popups/ZynAlert.ts'
import { text } from '../texts.ts'
import type { Answer } from './ask.ts'
import type { Changed } from './change.ts'
import type { NotSent } from './road.ts'

/** Asks the user about something of which the server only warns. */
export const goesOnAnyway = (warning: string): Promise<boolean> => ZynAlert.confirm(`${text.goOnAnyway}\n${warning}`, text.goOn, text.check)

/** Sends a request, and again as forced where its user goes on in spite of a warning; else it is `declined`. `about` names what is warned of. */
export async function settleWarnings<Of extends Answer<unknown> | Changed<unknown>>(
  send: (isForced: boolean) => Promise<Of>,
  about = (warning: string): string => warning,
): Promise<Of | NotSent> {
  let answer = await send(false)
  while (answer.kind === 'refused' && answer.warning) {
    if (!(await goesOnAnyway(about(answer.message)))) return { kind: 'not sent', why: 'declined' }
    answer = await send(true)
  }
  return answer
}
