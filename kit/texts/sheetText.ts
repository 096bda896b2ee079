import { readFigure } from './readFigure.ts'

/** A text for a cell of a spreadsheet, which would run what begins like a formula: anybody may have written it. */
const sheetText = (text: string): string => text.replace(/^(?=\s*[=+\-@]\s*\S)/, "'")

/** Whether spreadsheets on this device write decimals with a comma: then they take "10.12" for a day, and part the cells of a file at ";". */
export const hasDecimalComma = (): boolean => (1.5).toLocaleString(navigator.language).includes(',')

/** Whether they take "05/01/2027" for a day in May. */
const isMonthFirst = (): boolean => new Date(2027, 0, 31).toLocaleDateString(navigator.language).startsWith('1/')

const dayInDigits = /^\d\d?[-/]\d\d?[-/]\d+(?: \d?\d:\d\d(?::\d\d)?(?: [ap]m)?)?$/i

/** "1,250.75", "-3.5 %" */
export const isAmount = (text: string): boolean => readFigure(text.replace(/%\s*$/, '')) !== undefined

/**
 * Whether a cell must be said to be text. Else spreadsheets make 7 of "007", a day of "10-12" and a million of "1E6"; they take the "+" from the
 * number of a phone, and round long codes. Where they write decimals with a comma, they make 1.25 of "1,250", too: in a column of figures
 * `sheetAmount` writes it in their way, anywhere else it may be no amount.
 */
export const isCode = (text: string, isFigure = false): boolean =>
  /^(?:0\d+|\+\d{8,}|\d{12,}|\d+[-/e]\d+)$/i.test(text) ||
  (dayInDigits.test(text) && isMonthFirst()) ||
  (!isFigure && /[.,]/.test(text) && isAmount(text) && hasDecimalComma())

/**
 * Whether a cell would come back as another text: "1.50" as 1.5, "true" in the spreadsheet's own language, and "05-Jan-2027 13:30" or
 * "2027-01-05" as "1/5/2027", which is a day in May here.
 */
const isTurned = (text: string): boolean =>
  /^(?:true|false|\d{4}-\d\d-\d\d|(?:\S+ )?\d?\d:\d\d(?::\d\d)?(?: [ap]m)?)$/i.test(text) ||
  ![undefined, text].includes(readFigure(text)?.toString())

/** A text for a cell that is to come back as it was. */
export const copiedText = (text: string): string => (isCode(text) || isTurned(text) ? `'${text}` : sheetText(text))

/** The same text when it comes back: some spreadsheets keep the sign before it, others take it away. */
export const readCopiedText = (text: string): string => (copiedText(text.slice(1)) === text ? text.slice(1) : text)

/** A cell of a table, where figures stay figures. */
export const sheetCell = (text: string): string => (isAmount(text) ? text : sheetText(text))

/** A cell among amounts, as the server writes them. */
export const sheetAmount = (text: string): string =>
  isAmount(text) && hasDecimalComma() ? text.replaceAll(',', '').replace('.', ',') : text
