/*
 * Turns a table into HTML markup, posts it to the server as a form and hands the file that comes
 * back to the phone or the browser. `exportTable` leads: `writeTable` builds the markup from all
 * lines, with `writeCell` deciding for each cell whether a spreadsheet may read it as a number or
 * has to keep it as text. Failures end in an alert and not in a rejected promise.
 */
import { hasPhone } from '../../../bridges/phone/bridge.ts'
import { endingWith } from '../../../kit/endingWith.ts'
import { busy } from '../../../kit/popups/busy.ts'
import { SignedOut } from '../../../kit/requests/fetchFile.ts'
import type { Table, TableCell, TableColumn, TableLine } from '../../../kit/rows/dataTable.ts'
import { datedName } from '../../../kit/texts/fileNames.ts'
import { isCode, sheetAmount, sheetCell } from '../../../kit/texts/sheetText.ts'
import { writeText } from '../../../kit/texts/xml.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { serverPage } from '../../core/requests/address.ts'
import { text as frame } from '../../core/texts.ts'
import { downloadDocument, saveDocument } from '../../device/files/downloadDocument.ts'
import { openSheet } from '../openSheet.ts'

const path = '/vetra/ZynRIA/excel'

/** Without it spreadsheets take the letters of "Århus" for others. */
const letters = '<meta http-equiv="Content-Type" content="text/html; charset=utf-8">'

/**
 * Whether a cell is a code is judged by the text as given, before `sheetAmount` rewrites it for a
 * column aligned to the right. Escaping comes last, after `sheetCell` has put its apostrophe
 * before a formula: "=1+1 <Aps>" becomes '=1+1 &lt;Aps&gt;. The number format "\@" means text to a
 * spreadsheet, so "007" keeps its zeros.
 */
function writeCell(cell: string | TableCell, tag: string, { align }: TableColumn): string {
  const given = typeof cell === 'object' ? cell.text : cell
  const isFigure = align === 'right'
  const words = isFigure ? sheetAmount(given) : given
  return `<${tag}${isCode(given, isFigure) ? ` style='mso-number-format:"\\@"'` : ''}>${writeText(sheetCell(words))}</${tag}>`
}

/** The whole table as markup, of which the server makes a sheet: of a long one only a part stands on the page. */
function writeTable({ columns, lines, totals }: Table): string {
  // Cells and columns are matched by place, so a line must not have more cells than there are
  // columns: `writeCell` would fail on a missing column.
  const row = (cells: readonly (string | TableCell)[], tag = 'td'): string =>
    `<tr>${cells.map((cell, place) => writeCell(cell, tag, columns[place]!)).join('')}</tr>`
  const all: readonly TableLine[] = totals ? [...lines, totals] : lines
  // One group is enough for a second row of headings; columns without one get an empty cell, so
  // that the places still match.
  const groups = columns.some(({ group }) => group)
    ? row(
        columns.map(({ group = '' }) => group),
        'th',
      )
    : ''
  const names = columns.map(({ name }) => name)
  return `${letters}<table><thead>${groups}${row(names, 'th')}</thead><tbody>${all.map(({ cells }) => row(cells)).join('')}</tbody></table>`
}

/** Gives its user a table as a file for spreadsheets, open on his phone or saved by his browser. */
export async function exportTable(table: Table, title: string, until: AbortSignal): Promise<void> {
  // Whatever is not a letter, digit, space or hyphen becomes a space: "Q1/Q2" gives "Q1 Q2", and a
  // title of signs alone falls back to "Table". The server gets the untouched title as `export`.
  const name = datedName(title.replace(/[^\p{L}\p{N} -]+/gu, ' ').trim() || 'Table', 'xls')
  const form = new URLSearchParams({ html: writeTable(table), fileName: name, export: title })
  const address = serverPage(path) ?? path
  const save = (signal: AbortSignal): Promise<string> =>
    hasPhone() ? downloadDocument(address, 'orel/excel', name, { form, signal }) : saveDocument(address, name, { form, signal })
  try {
    const place = await busy(frame.loading, save, endingWith(until))
    if (hasPhone()) await openSheet(place, name)
  } catch (error) {
    // Nothing is said when the caller has ended the export or the session is over; other errors,
    // those of `openSheet` included, are shown.
    if (!until.aborted && !(error instanceof SignedOut)) await ZynAlert.showAlert((error as Error).message)
  }
}
