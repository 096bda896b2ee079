import { isOnline } from '../../../bridges/phone/network.ts'
import { endingWith } from '../../../kit/endingWith.ts'
import { busy } from '../../../kit/popups/busy.ts'
import { SignedOut } from '../../../kit/requests/fetchFile.ts'
import type { Table, TableCell, TableColumn, TableLine } from '../../../kit/rows/dataTable.ts'
import { fillIn } from '../../../kit/texts/fillIn.ts'
import { isCode, sheetAmount, sheetCell, sheetName } from '../../../kit/texts/sheetText.ts'
import { writeText } from '../../../kit/texts/xml.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { serverPage } from '../../core/requests/address.ts'
import { enterServer } from '../../core/requests/serverSession.ts'
import { onPhone } from '../../core/session.ts'
import { text as frame } from '../../core/texts.ts'
import { downloadDocument } from '../../device/files/downloadDocument.ts'
import { openSheet } from '../openSheet.ts'
import { text } from '../texts.ts'

const path = '/vetra/ZynRIA/excel'

function writeCell(cell: string | TableCell, tag: string, { align }: TableColumn): string {
  const given = typeof cell === 'object' ? cell.text : cell
  const words = align === 'right' ? sheetAmount(given) : given
  return `<${tag}${isCode(words) ? ` style='mso-number-format:"\\@"'` : ''}>${writeText(sheetCell(words))}</${tag}>`
}

/** The whole table as markup, of which the server makes a sheet: of a long one only a part stands on the page. */
function writeTable({ columns, lines, totals }: Table): string {
  const row = (cells: readonly (string | TableCell)[], tag = 'td'): string =>
    `<tr>${cells.map((cell, place) => writeCell(cell, tag, columns[place]!)).join('')}</tr>`
  const all: readonly TableLine[] = totals ? [...lines, totals] : lines
  const groups = columns.some(({ group }) => group)
    ? row(
        columns.map(({ group = '' }) => group),
        'th',
      )
    : ''
  const names = columns.map(({ name }) => name)
  return `<table><thead>${groups}${row(names, 'th')}</thead><tbody>${all.map(({ cells }) => row(cells)).join('')}</tbody></table>`
}

/** A browser saves the answer to a form by itself; its frame keeps the client where it is. */
function submit(fields: URLSearchParams, until: AbortSignal, missed: () => void): void {
  const target = `excel${Date.now()}`
  const frame = Object.assign(document.createElement('iframe'), { name: target, hidden: true })
  const form = Object.assign(document.createElement('form'), { method: 'post', action: serverPage(path) ?? path, target, hidden: true })
  form.className = 'client-table-to-excel-form'
  for (const [name, value] of fields) form.append(Object.assign(document.createElement('input'), { type: 'hidden', name, value }))
  document.body.append(frame, form)
  // A sheet is saved, and stands nowhere: whatever can be seen in the frame has come in its place.
  frame.addEventListener('load', () => frame.contentDocument?.URL !== 'about:blank' && missed())
  form.submit()
  form.remove()
  until.addEventListener('abort', () => frame.remove(), { once: true })
}

/** Gives its user a table as a file for spreadsheets, open on his phone or saved by his browser. */
export async function exportTable(table: Table, title: string, until: AbortSignal): Promise<void> {
  const name = sheetName(title.replace(/[^\p{L}\p{N} -]+/gu, ' ').trim() || 'Table', 'xls')
  const fields = new URLSearchParams({ html: writeTable(table), fileName: name, export: title })
  if (!onPhone()) {
    const missed = (): void =>
      void ZynAlert.showAlert(fillIn(text.exportFailed, name) + (isOnline() ? frame.dataError : frame.needsNetwork))
    const standing = await enterServer()
    if (standing === 'known') submit(fields, until, missed)
    else if (standing === 'no answer') missed()
    return
  }
  const save = (signal: AbortSignal): Promise<string> =>
    downloadDocument(serverPage(path) ?? path, 'orel/excel', name, { form: fields, signal })
  try {
    await openSheet(await busy(frame.loading, save, endingWith(until)), name)
  } catch (error) {
    if (!until.aborted && !(error instanceof SignedOut)) await ZynAlert.showAlert((error as Error).message)
  }
}
