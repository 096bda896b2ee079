/*
 * Turns a record into a list of titled lines, with one ready drawing function per kind of object.
 * `list` is given the lines once and returns the function that draws a record. Each line takes its
 * text straight from a column through `textOf`, or from a function such as `inWords` makes, which
 * puts words in place of a code. Nothing here keeps state, so one card can draw one record after
 * another.
 */
import { html, type TemplateResult } from 'lit'

/** A record by its columns. */
export type CardRecord = Readonly<Record<string, unknown>>
/** What a line says: a column, or what is made of the record. */
type Value = string | ((record: CardRecord) => string)

/**
 * Only null and undefined become empty text: the number 0 becomes '0', which `seriesTypes` needs
 * for its first key.
 */
export const textOf = (record: CardRecord, column: string): string => String(record[column] ?? '')

/** The words for a code; one that nobody knows stays as it is. */
const inWords =
  (column: string, words: Readonly<Record<string, string>>): Value =>
  (record) => {
    // Blanks around a code don't count, nor does its case: ' b ' is found as B and reads 'Bank'
    // for an account, while an unknown 'z' is shown as 'z', not as 'Z'.
    const code = textOf(record, column).trim()
    return Object.hasOwn(words, code.toUpperCase()) ? words[code.toUpperCase()]! : code
  }

/**
 * Lines come in the order in which they are written. One whose value is empty still keeps its
 * title, unlike those of the partner cards.
 */
const list =
  (lines: Readonly<Record<string, Value>>) =>
  (record: CardRecord): TemplateResult =>
    html`<div class="data-contents">${Object.entries(lines).map(
      ([label, value]) =>
        html`<div class="row-container">
          <span class="row-title">${label}</span>
          <span class="row-detail">${typeof value === 'string' ? textOf(record, value) : value(record)}</span>
        </div>`,
    )}</div>`

const seriesTypes = { 0: 'Finished Goods', 1: 'Semi Finished Goods', 2: 'Materials', 3: 'Assets' }
const accountTypes = { B: 'Bank', R: 'Receivables', P: 'Payables', O: 'Others' }
const sundryTypes = {
  B: 'Bank',
  C: 'Customer',
  S: 'Supplier',
  E: 'Employee',
  X: 'Tax Authority',
  L: 'Loan Party',
  O: 'Others',
  T: 'Transporter',
  P: 'Sales Person',
  R: 'Strategic Customer',
}
const startFrom = { R: 'Receipt Date', D: 'Despatch Date', B: 'Bill Date', Q: 'QC Approve Date', L: 'LR Date' }
const paymentMode = {
  B: 'Bank',
  L: 'LC',
  D: 'Demand Draft',
  C: 'Cash',
  Q: 'Cheque',
  T: 'Electronic Clearence',
  E: 'EDI',
  P: 'Pay Order',
}

/** Cards that are lists of lines, by the objects that they are about. */
export const listCards = {
  employee: list({ 'Employee Name': 'EMP_NAME', Designation: 'DESIGNATION' }),
  taxenv: list({ 'Tax Environment': 'TAX_ENV', Description: 'DESCR' }),
  taxclass: list({ 'Tax Class': 'TAX_CLASS', Description: 'DESCR' }),
  taxchap: list({ 'Tax Chapter': 'TAX_CHAP', Description: 'DESCR' }),
  finentity: list({ 'Finantial Entity': 'FIN_ENTITY', Description: 'DESCR' }),
  'item-series': list({ 'Item Series': 'KEY', Description: 'DESCR', Type: inWords('SERIES_TYPE', seriesTypes) }),
  account: list({
    Account: 'KEY',
    Description: 'DESCR',
    Type: inWords('ACCT_TYPE', accountTypes),
    'Sundry Type': inWords('SUNDRY_TYPE', sundryTypes),
  }),
  'cost-center': list({ 'Cost Center': 'KEY', Description: 'DESCR' }),
  'credit-term': list({
    'Credit Term': 'KEY',
    Description: 'DESCR',
    'Start From': inWords('START_FROM', startFrom),
    'Payment Mode': inWords('PAY_MODE', paymentMode),
  }),
  site: list({ Site: 'KEY', Description: 'DESCR' }),
}
