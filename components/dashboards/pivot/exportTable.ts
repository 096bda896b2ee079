import type { Table, TableLine } from '../../../kit/rows/dataTable.ts'
import { saveContent } from '../../../kit/saveByBrowser.ts'
import { datedName } from '../../../kit/texts/fileNames.ts'
import { hasDecimalComma, isAmount, isCode, sheetAmount, sheetCell } from '../../../kit/texts/sheetText.ts'
import { onPage } from '../../../kit/window.ts'

/** Spreadsheets that part cells at ";" heed no quotes in the middle of one: what follows that sign, or a line break, is a cell to them. */
const guardText = (text: string): string =>
  text
    .split(/([;\r\n])/)
    .map(sheetCell)
    .join('')

/** Among names, "1,2" is no amount. A code stays as it is only as the outcome of a formula. */
function writeCell(text: string, isFigure = false): string {
  const figure = isFigure && isAmount(text) && sheetAmount(text.replaceAll(',', ''))
  const safe = isCode(text.trim(), isFigure) ? `="${text}"` : figure || guardText(text)
  return /[",;\r\n]/.test(safe) ? `"${safe.replaceAll('"', '""')}"` : safe
}

const indent = '   '

/** A table as it stands, as text that spreadsheets open: lines below a group are set in, or its sum would look like one of them. */
export function writeCsv({ columns, lines, totals }: Table): string {
  const sign = hasDecimalComma() ? ';' : ','
  const write = ({ cells, depth = 0 }: TableLine): string =>
    cells
      .map((cell, place) => {
        const text = typeof cell === 'string' ? cell : cell.text
        return writeCell(place ? text : indent.repeat(depth) + text, columns[place]?.align === 'right')
      })
      .join(sign)
  const heads = columns.map(({ name, group }) => writeCell(group ? `${group} ${name}` : name)).join(sign)
  return [heads, ...lines.map(write), ...(totals ? [write(totals)] : [])].join('\r\n')
}

/** Into the phone's folder for it; a browser has its own. */
export async function saveTable(table: Table, name: string): Promise<void> {
  // Without this sign some spreadsheets take letters such as "ß" for others.
  const data = `\uFEFF${writeCsv(table)}`
  const fileName = datedName(name || 'report', 'csv')
  const save = onPage<(file: { data: string; fileName: string }) => Promise<void>>('exportToFile')
  if (save && onPage('requestFileSystem')) return save({ data, fileName })
  saveContent(new Blob([data], { type: 'text/csv' }), fileName)
}
