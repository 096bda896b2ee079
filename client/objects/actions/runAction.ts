import type { ActionInfoBean } from '../../../wire/details/ActionInfoBean.ts'
import type { ChangedColumn } from '../../../wire/records/serviceHandler.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { settleWarnings } from '../../core/requests/warnings.ts'
import { openScreen, type Screens } from '../../core/screens.ts'
import { text } from '../texts.ts'
import { getRowText, listRows } from '../titles/rowText.ts'
import type { Acted, ActedRecord } from './Acted.ts'
import { changeOf } from './changeOf.ts'
import { downloadTemplate } from './downloadTemplate.ts'
import { editorMode, isTemplate, performAction } from './performAction.ts'
import { viewSelectedRows } from './viewSelectedRows.ts'

/** How the place where the records stand goes on. */
export interface Follow<Of extends ActedRecord = ActedRecord> {
  /** An editor is about to open for them. */
  opening?(mode: Screens['editor']['mode']): void
  /** The server is through with a record; `change` is what it has set, where it says so. False: the user sees nothing of it. */
  done(record: Of, change?: ChangedColumn): boolean | Promise<boolean>
  /** No answer has come: what is shown of the record may be old. */
  unsure?(record: Of): void
}

/** Runs an action for each record on its own, and tells what came of it: where one is refused the others are still tried. */
export async function runAction<Of extends ActedRecord>(acted: Acted<Of>, action: ActionInfoBean, follow: Follow<Of>): Promise<void> {
  const { details, records } = acted
  const mode = editorMode(action)
  if (mode) {
    follow.opening?.(mode)
    return mode === 'A' ? openScreen('editor', { object: acted.entry, mode }, acted.from()) : viewSelectedRows(acted, mode)
  }

  if (isTemplate(action)) return downloadTemplate(acted, action)

  const isOne = records.length === 1
  const problems: string[] = []
  let [done, isSeen] = [0, false]
  for (const [index, record] of records.entries()) {
    const busy = isOne ? action.title : `${action.title} ${index + 1} / ${records.length}`
    const about = (message: string): string => (isOne ? message : `${getRowText(acted, record)}: ${message}`)
    const answer = await settleWarnings((forced) => performAction(acted, action, record, { busy, forced }), about)

    if (answer.kind === 'reply') {
      done++
      isSeen = (await follow.done(record, changeOf(action, details.object, answer.reply))) || isSeen
    } else if (answer.kind === 'not sent' && answer.why === 'declined')
      isSeen = true // the user has decided against it
    else if ('message' in answer) {
      problems.push(about(answer.message))
      if (answer.kind === 'unknown') follow.unsure?.(record)
    } else {
      isSeen = true // the user has been told
      break
    }
    // Who gets no answer for one would wait in vain for the rest.
    const isSilent = answer.kind === 'unknown' || (answer.kind === 'not done' && !answer.status)
    const rest = records.slice(index + 1)
    if (!isSilent || !rest.length) continue
    problems.push(`${text.notTried}\n${listRows(acted, rest)}`)
    break
  }
  if (problems.length && !isOne) problems.unshift(`${text.doneOf} ${done} / ${records.length}`)
  if (problems.length) await ZynAlert.showAlert(problems.join('\n\n'), action.title)
  else if (!isSeen) await ZynAlert.showAlert(text.actionDone, action.title)
}
