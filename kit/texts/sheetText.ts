import { writeDate } from './dates.ts'
import { readFigure } from './readFigure.ts'

/** A text for a cell of a spreadsheet, which would run what begins like a formula: anybody may have written it. */
export const sheetText = (text: string): string => text.replace(/^(?=\s*[=+\-@]\s*\S)/, "'")

/** Spreadsheets would make 7 of "007" and a day of "10-12", and round long codes, if these weren't said to be text. */
export const isCode = (text: string): boolean => /^(?:0\d+|\d{12,}|\d+[-/]\d+)$/.test(text)

/** A text for a cell that is to come back as it was. */
export const copiedText = (text: string): string => (isCode(text) ? `'${text}` : sheetText(text))

/** The same text when it comes back: some spreadsheets keep the sign before it, others take it away. */
export const readCopiedText = (text: string): string => (copiedText(text.slice(1)) === text ? text.slice(1) : text)

/** A cell of a table, where figures stay figures. */
export const sheetCell = (text: string): string => (readFigure(text.replace(/%\s*$/, '')) === undefined ? sheetText(text) : text)

/** Of a file for spreadsheets. A phone puts it in the place of an older one of its name: the time tells them apart. */
export const sheetName = (title: string, ending: string): string => `${title} ${writeDate(new Date(), 'yyyy-MM-dd HH.mm.ss')}.${ending}`
