import type { Table, TableLine } from '../../../kit/rows/dataTable.ts'
import { readFigure } from '../../../kit/texts/readFigure.ts'
import { onPage } from '../../../kit/window.ts'

/** A spreadsheet would run what begins like a formula. */
function writeCell(text: string): string {
  const figure = readFigure(text)
  const safe = figure === undefined ? text.replace(/^(?=\s*[=+\-@])/, "'") : text.replaceAll(',', '')
  return /[",\r\n]/.test(safe) ? `"${safe.replaceAll('"', '""')}"` : safe
}

/** A table as it stands, as text that spreadsheets open. */
export function writeCsv({ columns, lines, totals }: Table): string {
  const cells = ({ cells }: TableLine): string[] => cells.map((cell) => (typeof cell === 'string' ? cell : cell.text))
  const heads = columns.map(({ name, group }) => (group ? `${group} ${name}` : name))
  return [heads, ...lines.map(cells), ...(totals ? [cells(totals)] : [])].map((line) => line.map(writeCell).join(',')).join('\r\n')
}

/** Into the phone's folder for it; a browser has its own. */
export async function saveTable(table: Table, name: string): Promise<void> {
  // Without this sign some spreadsheets take letters such as "ß" for others.
  const [data, fileName] = [`\uFEFF${writeCsv(table)}`, `${name || 'report'}.csv`]
  const save = onPage<(file: { data: string; fileName: string }) => Promise<void>>('exportToFile')
  if (save && onPage('requestFileSystem')) return save({ data, fileName })
  const address = URL.createObjectURL(new Blob([data], { type: 'text/csv' }))
  Object.assign(document.createElement('a'), { href: address, download: fileName }).click()
  setTimeout(() => URL.revokeObjectURL(address), 60_000)
}
