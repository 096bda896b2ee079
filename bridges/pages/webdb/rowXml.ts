import { writeData } from '../../../kit/texts/xml.ts'
import type { Row } from './database.ts'

const textOf = (row: Row, column: string): string => String(row[column] ?? '')
const element = (name: string, value: string): string => `<${name}>${writeData(value)}</${name}>`

/** A row as an element of the record that it was made from: its attributes, its fields, and at the end the id that it has without a network. */
export function writeRow(row: Row, table: string, columns: readonly string[]): string {
  let [attributes, children, offlineId] = ['', '', '']
  for (const column of columns) {
    const value = textOf(row, column)
    if (column === `${table}Attr`) attributes = value
    else if (column === 'attribute') children += `<attribute ${value} />`
    else if (column === 'offline_id') offlineId = `<offline_id ${value} />`
    else children += element(column, value)
  }
  return `<${table} ${attributes} > ${children}${offlineId}</${table}>`
}

const idColumns = ['OFFLINE_ID', 'OBJ_NAME', 'REF_COL', 'REF_VAL']
export const writeOfflineIds = (rows: readonly Row[]): string =>
  `<Root>${rows.map((row) => `<OFFLINE_ID>${idColumns.map((column) => element(column, textOf(row, column))).join('')}</OFFLINE_ID>`).join('')}</Root>`
