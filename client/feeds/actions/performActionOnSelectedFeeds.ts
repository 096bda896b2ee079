import { isOnline } from '../../../bridges/phone/network.ts'
import { shared } from '../../../kit/shared.ts'
import type { ActionInfoBean } from '../../../wire/details/ActionInfoBean.ts'
import type { ChangedColumn } from '../../../wire/records/serviceHandler.ts'
import { ZynAlert } from '../../core/frame/ZynAlert.ts'
import { asksFirst, editorMode, performAction } from '../../objects/actions/performAction.ts'
import type { ActedRow, Feed } from '../list/Feed.ts'
import { getRowText } from '../list/rowText.ts'
import { text } from '../texts.ts'

/** The list that the rows stand in, or their record's own page. */
type Acted = Pick<Feed, 'entry' | 'details'>
/** Tells which rows have changed; false when the list shows nothing of it. */
type OnSuccess<Row> = (row: Row, changed?: ChangedColumn) => boolean

/** How many rows a message names. */
const named = 5

function list(feed: Acted, rows: readonly ActedRow[]): string {
  const titles = rows.slice(0, named).map((row) => getRowText(feed, row))
  return [...titles, ...(rows.length > named ? [`${text.andOthers} ${rows.length - named}`] : [])].join('\n')
}

/** Beside "Go back" a bare "Cancel" would be taken for the way out. */
const confirmAction = (feed: Acted, { title }: ActionInfoBean, rows: readonly ActedRow[]): Promise<boolean> =>
  ZynAlert.confirmLoss(`${title}?\n${list(feed, rows)}`, `${text.yes} ${title}`, text.goBack)

/** For each row on its own: where one is refused the others are still tried. It runs once, however often it is pressed. */
export const performActionOnSelectedFeeds = shared(
  async <Row extends ActedRow>(feed: Acted, action: ActionInfoBean, rows: readonly Row[], onSuccess: OnSuccess<Row>): Promise<void> => {
    const { entry: object } = feed
    const mode = editorMode(action)
    if (mode === 'A') return void (await performAction(action, { object, keyNames: '', keys: '' }))
    if (!rows.length) return ZynAlert.showAlert(text.noRowSelected)
    if (!mode && !isOnline()) return ZynAlert.showAlert(text.networkRequired)
    if (asksFirst(action) && !(await confirmAction(feed, action, rows))) return

    const problems: string[] = []
    let [done, isSeen] = [0, false]
    for (const [index, row] of rows.entries()) {
      const busy = rows.length > 1 ? `${action.title} ${index + 1} / ${rows.length}` : action.title
      const answer = await performAction(action, { object, keyNames: row.keyNames, keys: row.key }, busy)
      if (answer.kind === 'opened') isSeen = true
      else if (answer.kind === 'reply') {
        done++
        isSeen = onSuccess(row, answer.reply) || isSeen
      } else if (!('message' in answer)) {
        isSeen = true // the user has been told
        break
      } else problems.push(rows.length > 1 ? `${getRowText(feed, row)}: ${answer.message}` : answer.message)
      if (answer.kind !== 'failed') continue
      // Nobody knows whether the server has done it; it would be asked in vain for the rest.
      const rest = rows.slice(index + 1)
      problems.push(text.maybeDone, ...(rest.length ? [`${text.notTried}\n${list(feed, rest)}`] : []))
      break
    }
    if (problems.length && rows.length > 1) problems.unshift(`${text.doneOf} ${done} / ${rows.length}`)
    if (problems.length) await ZynAlert.showAlert(problems.join('\n\n'), action.title)
    else if (!isSeen) await ZynAlert.showAlert(text.actionDone, action.title)
  },
)
