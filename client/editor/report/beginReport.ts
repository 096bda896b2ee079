import { isOnline } from '../../../bridges/phone/network.ts'
import { writeDate } from '../../../kit/texts/dates.ts'
import type { LayoutElement } from '../../../wire/details/formMetadata.ts'
import { reportItemChange } from '../../../wire/printing/enteredCriteria.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { ask } from '../../core/requests/ask.ts'
import { session } from '../../core/session.ts'
import { dateManner, shortDate } from '../../fields/values/dateText.ts'
import type { Editor } from '../Editor.ts'
import { needLayout } from '../requests/loadLayouts.ts'
import { takeRows } from '../rows/store/takeRows.ts'
import { text } from '../texts.ts'
import { entered } from './entered.ts'

/** What a field has in it at first: some words stand for what only the client knows. */
function initialValue(column: LayoutElement<'ColumnObject'>): string {
  const { initial } = column
  if (initial === 'user_id') return session.user.userID
  if (initial === 'login_site') return session.application.siteCode
  return initial === '~timestamp~' ? writeDate(new Date(), (dateManner(column) ?? shortDate()).pattern) : initial
}

/** Puts into the form what it begins with. What it was opened with, such as the customer from whom its user comes, holds. */
export async function beginReport(editor: Editor): Promise<string> {
  if (!(await needLayout(editor, 1))) return text.notLoaded
  const { rows, entry, layouts, model } = editor
  const columns = layouts?.layouts.get('1')?.ColumnObject ?? []
  const given = columns.flatMap(({ name }) => (entry.preset[name] ? [[`Detail1.1.${name}`, { value: entry.preset[name] }] as const] : []))
  const fields = columns.map((column) => [column.name, { value: initialValue(column), attributes: {} }] as const)
  rows.store({ form: 1, domID: '1', attributes: {}, fields: new Map(fields) })
  model.take(given)
  await requestDefaultData(editor)
  model.take(given)
  return ''
}

/** Lets the server fill in what it knows. Whoever gets none of it fills in the form himself. */
async function requestDefaultData(editor: Editor): Promise<void> {
  if (!isOnline()) return
  const answer = await ask(reportItemChange, entered(editor), { signal: editor.left })
  if (answer.kind === 'reply' && answer.reply.kind === 'rows') takeRows(editor, 1, '1', answer.reply.xml)
  const isSaid = answer.kind === 'failed' || (answer.kind === 'refused' && answer.errors.length > 0)
  if (isSaid) await ZynAlert.showAlert(`${text.noDefaults}\n${answer.message}`)
}
