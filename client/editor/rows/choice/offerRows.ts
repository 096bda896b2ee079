import { isOnline } from '../../../../bridges/phone/network.ts'
import {
  attributeNode,
  type DetailRow,
  detailParameters,
  isOffered,
  normalDomID,
  selectBox,
  writeDetail,
} from '../../../../wire/records/detailXml.ts'
import { offeredRows } from '../../../../wire/records/offeredRows.ts'
import { writeRecordDocument } from '../../../../wire/records/recordDocument.ts'
import { ZynAlert } from '../../../core/frame/popups/ZynAlert.ts'
import { ask } from '../../../core/requests/ask.ts'
import { findNetworkProblem } from '../../../core/requests/gates.ts'
import { newAttribute, type RecordRow } from '../../../objects/record/RowStore.ts'
import { text as objects } from '../../../objects/texts.ts'
import type { Editor } from '../../Editor.ts'
import { leaveToPhone } from '../../requests/leaveToPhone.ts'
import { editedForm, keptRowsKey } from '../../requests/requests.ts'

const choices = ['M', 'S', 'E'] as const

/** How the user of a form chooses among its rows: each by its box, by a tap, or by scanning it. Undefined where he adds rows himself. */
export const choiceMode = ({ details, mode }: Editor, form: number): (typeof choices)[number] | undefined =>
  mode === 'V' ? undefined : choices.find((one) => one === details.getFormDetails(form)?.selectionMode.trim().toUpperCase())

export const isChoice = (editor: Editor, form: number): boolean => choiceMode(editor, form) !== undefined

/** What the list of a form shows: its rows, with those that can still be chosen. */
export const listedRows = (editor: Editor, form: number, parent?: string): RecordRow[] =>
  isChoice(editor, form) ? editor.rows.choiceOf(form, parent) : editor.rows.of(form, parent)

/** Another customer may be offered something else, and at other prices. Also a list of which everything has been chosen has been there. */
function isStale(rows: readonly RecordRow[], parent: RecordRow): boolean {
  const asked = rows.flatMap(({ offer }) => (offer ? [offer.asked] : []))
  if (!asked.length) return !rows.some(isOffered)
  const last = asked.reduce((latest, one) => Math.max(latest, one))
  return [...parent.fields.values()].some(({ changed = 0 }) => changed > last)
}

/** Nobody wants it yet. The server may choose rows itself: as long as their user hasn't touched them, they are its offer, too. */
const isOpen = (row: RecordRow): boolean =>
  isOffered(row) || (row.offer !== undefined && [...row.fields.values()].every(({ changed }) => changed === undefined))

/** What the server says of a row that it offers. */
const wordsOf = ({ fields }: DetailRow): string =>
  JSON.stringify(
    [...fields].flatMap(([name, { value, xml }]) => (name === attributeNode || name === selectBox ? [] : [[name, value, xml]])),
  )

/**
 * Whether a row is the one that is offered, its user having filled in what was left open there. A row that has been on the server, or has waited
 * on the phone, no longer knows what was said of it.
 */
function isFrom({ fields }: RecordRow, offer: DetailRow): boolean {
  const said = [...offer.fields].filter(([name, { value }]) => name !== attributeNode && name !== selectBox && Number(value) !== 0)
  return said.length > 0 && said.every(([name, { value }]) => fields.get(name)?.value === value)
}

/**
 * Asks for the rows from which the user may choose, unless they are there; `parent` is the row to which they will belong. What the record has
 * already isn't offered once more.
 */
export async function offerRows(editor: Editor, form: number, parent: RecordRow | undefined = editor.rows.of(1)[0]): Promise<void> {
  const { entry, rows, model, subFormRows, layouts, left, keptOffers, missingOffers } = editor
  const key = subFormRows.parentOf(form, parent)
  const before = rows.choiceOf(form, key)
  if (!isChoice(editor, form) || !parent || !isStale(before, parent)) return
  const request = {
    ...editedForm(editor, form),
    fields: detailParameters([parent]),
    parent: writeRecordDocument(writeDetail(parent, entry.object.name, 'plain')),
  }
  // Stock and prices may be others by now: the copy serves only where the server can't be reached.
  const fresh = !leaveToPhone(editor) && isOnline() && !(await findNetworkProblem())
  const keep = keptRowsKey(editor, form, offeredRows, request)
  const since = model.leaving()
  const answer = await ask(offeredRows, request, { gates: true, signal: left, keep, fresh, keepLater: true })
  if (left.aborted) return
  missingOffers.delete(form)
  if (answer.kind !== 'reply') {
    const why = 'message' in answer ? answer.message : ''
    // An empty list says itself why it has no rows.
    missingOffers.set(form, why || objects.noDataModel)
    if (why && rows.choiceOf(form, key).length) await ZynAlert.showAlert(why)
    return
  }
  if (answer.stored) keptOffers.add(form)
  else keptOffers.delete(form)
  for (const { domID } of before.filter(isOpen)) model.clear(form, domID)

  const names = layouts?.keyFields.get(String(form))?.split('~').filter(Boolean) ?? []
  // The last one is the row's own. Where only a booking gives it, a row goes by what was said of it.
  const nameOf = (row: RecordRow): string => {
    const keys = names.map((name) => row.fields.get(name)?.value ?? '')
    return keys.at(-1)?.trim() ? keys.join('~') : (row.offer?.words ?? wordsOf(row))
  }
  const known = rows.choiceOf(form, key)
  const taken = new Set(known.map(nameOf))
  const column = subFormRows.parentKeyCol(form)
  const offered = answer.reply.filter((row) => !taken.has(nameOf(row)) && !known.some((one) => isFrom(one, row)))
  // Other parents have such rows, too, with the same numbers in the reply.
  const numbers = [...rows.choiceOf(form), ...offered].map(({ domID }) => normalDomID(domID))
  const isTaken = new Set(numbers).size < numbers.length
  const first = Number(rows.getLastDomId(form))
  rows.offer(
    offered.map((row, index) => {
      const { domID, attributes, fields } = row
      const box = (!answer.stored && fields.get(selectBox)?.value) || 'false'
      // It may bear the key of what can be chosen: the record has no such row yet.
      const own = new Map([...fields, [attributeNode, newAttribute], [selectBox, { value: box, attributes: {} }]])
      if (column) own.set(column, { attributes: {}, ...fields.get(column), value: key })
      return { form, domID: isTaken ? String(first + index) : domID, attributes, fields: own, offer: { asked: since, words: wordsOf(row) } }
    }),
  )
}
