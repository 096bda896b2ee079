import { readList } from '../../../kit/texts/lists.ts'
import { textOf } from '../../../kit/texts/xml.ts'
import { writeLookup } from '../../../wire/lookups/lookup.ts'
import { readRows } from '../../../wire/records/detailXml.ts'
import type { Asked, SessionAnswers } from '../answers.ts'
import { findObject, recordsFor } from '../businessData.ts'
import type { BusinessObject, Column } from '../businessObject.ts'
import { about } from '../details/about.ts'
import { errorReply } from '../errors.ts'
import { findForm } from '../records/taxes.ts'
import { canChoose } from './choices.ts'

/** Clients take the other values of a chosen record over into the columns that are called like them: its key first, and none that name other records. */
const sentColumns = (columns: Column[]): string[] => {
  const sent = columns.filter(({ label, object }) => label && !object)
  return [...sent.filter(({ key }) => key), ...sent.filter(({ key }) => !key)].map(({ name }) => name)
}

/** All values that a column can take, whatever stands in it; or those among pasted codes, one a line or separated by signs. */
export function sendChoices(asked: BusinessObject, { visitor, values }: Asked): string {
  const { FORM_NO, FIELD_NAME = '', SQL_INPUT, PARAMXML = '', refid, list = '' } = values
  // Actions have forms of their own for what they ask.
  const columns = [...(findForm(asked, Number(FORM_NO) || 1)?.columns ?? []), ...(asked.actions ?? []).flatMap(({ asks = [] }) => asks)]
  const column = columns.find(({ name }) => name.toLowerCase() === FIELD_NAME.toLowerCase())
  const object = column?.lookup && findObject(column.object)
  if (!column || !object) return errorReply.named('E', `There is no lookup for "${FIELD_NAME}" in form ${FORM_NO}.`)

  const entry = readRows(PARAMXML)
  const bound = readList(SQL_INPUT).map((name) => name.replace(/^:/, ''))
  const fits = canChoose(column, Object.fromEntries(bound.map((name) => [name, entry ? textOf(entry, name) : ''])))
  const rows = recordsFor(visitor, object.code).rows().filter(fits)
  const sent = sentColumns(object.forms[0]!.columns)
  const choices = rows.map((row) => Object.fromEntries(sent.map((name) => [name, row[name] ?? ''])))
  const codes = refid === 'list' ? list.split(/[\s,;]+/) : undefined
  return writeLookup(codes ? choices.filter((row) => codes.includes(row[sent[0]!]!)) : choices)
}

/** For the list that a user opens, and for suggestions while he types. */
export const lookups: SessionAnswers = {
  'RIAWizardHandlerServlet OBJ_POPHELP': about(sendChoices),
  'RIAWizardHandlerServlet AUTO_SEARCH_POPHELP': about(sendChoices),
}
