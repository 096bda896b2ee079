/*
 * Draws the HTML for a record that waits for a signature, one section at a time. `drawSection`
 * starts with the facts, whose folded headings carry the events by which the other sections are
 * asked for later. Each of these events must be a key of `sections`, or its heading would bring
 * the facts once more. `table` and `writeXml` take ready markup, so plain text has to go through
 * `writeText` first, as `cell` does.
 */
import { writeText, writeXml } from '../../../kit/texts/xml.ts'
import type { Column } from '../businessObject.ts'
import { readable } from '../records/readable.ts'
import type { Row } from '../records/recipes.ts'
import type { WaitingRecord } from './waiting.ts'

const cell = (name: 'th' | 'td', text: string, style = ''): string => writeXml(name, writeText(text), style ? { class: style } : {})
const table = (rows: string[]): string => writeXml('table', rows.map((row) => writeXml('tr', row)).join(''), { class: 'table' })

/** A heading that gets what stands below it when it is tapped for the first time. */
function foldedSection(div: string, title: string, event: string): string {
  const [head, hidden, body] = [`head-${div}`, `hide-${div}`, `body-${div}`]
  // For `lines` and `LINES` the first argument is `lines____LINES`. The arguments stand in single
  // quotes, so neither part may contain an apostrophe.
  const onclick = `innerDivFunction('${div}____${event}', '${body}', '${hidden}', '${head}')`
  const inside = writeXml('div', writeXml('div', '', { id: body }), { id: hidden })
  return writeXml('div', writeXml('h2', writeText(title), { id: head, onclick }) + inside, { class: 'container1' })
}

/** What whoever signs may still change. */
function drawInput({ name, label = name }: Column, row: Row): string {
  const input = writeXml('input', '', { id: `sign-${name}`, name, value: row[name] ?? '' })
  const field = writeXml('div', input + writeXml('label', writeText(label), { for: `sign-${name}` }), { class: 'field' })
  return writeXml('div', field, { class: 'fields' })
}

/** The first section: what counts for the decision, then the headings of the others. */
function drawFacts({ kind, object, record, fill }: WaitingRecord): string {
  const facts = Object.entries(kind.facts).map(([label, text]) => cell('th', label) + cell('td', fill(text), 'amount'))
  // Stays undefined if the kind has no input or names a column that the first form lacks; then
  // nothing can be changed.
  const column = object.forms[0]!.columns.find(({ name }) => name === kind.input)
  const lines = record[1]?.length
  return [
    table(facts),
    column ? drawInput(column, record[0]![0]!) : '',
    lines ? foldedSection('lines', `${lines} ${lines === 1 ? 'line' : 'lines'}`, 'LINES') : '',
    foldedSection('signers', 'Who has signed already', 'SIGNERS'),
  ].join('')
}

/** Without columns in which no line says anything. */
function drawLines({ object, record: [, lines = []] }: WaitingRecord): string {
  // Columns are chosen over all lines together, so that each row gets the same cells: one filled
  // in a single line of three is drawn in all three, twice empty.
  const columns = object.forms[1]!.columns.filter(
    ({ name, label, key, lookup }) => label && !key && !lookup && lines.some((row) => row[name]),
  )
  return table(
    lines.map((row) => columns.map(({ name, type }) => cell('td', readable(row[name] ?? ''), type === 'decimal' ? 'amount' : '')).join('')),
  )
}

const drawSigners = ({ entry }: WaitingRecord): string =>
  table([cell('td', 'Søren Kjær-Nielsen') + cell('td', entry.create_date, 'amount')])

const sections: Record<string, (waiting: WaitingRecord) => string> = { LINES: drawLines, SIGNERS: drawSigners }

/** A section by its event; without one the first. */
export const drawSection = (waiting: WaitingRecord, event = ''): string => (sections[event] ?? drawFacts)(waiting)
