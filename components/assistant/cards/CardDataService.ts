import { map, type Observable } from 'rxjs'
import { columnValue } from '../../../kit/texts/columnOf.ts'
import { writeFilters } from '../../../wire/figures/hosted/filterText.ts'
import { type PophelpReply, PophelpService } from '../../host/lookups/PophelpService.ts'
import type { Row } from '../../host/lookups/readLookupItem.ts'
import { type LoadData, readLoadData } from '../../host/mounting/PluginConfig.ts'

const read = (metadata: LoadData | undefined, name: string): string => {
  const data = metadata && (readLoadData(metadata, 'compData') as Record<string, unknown> | undefined)
  return String(data?.[name] ?? '').trim()
}

/** The columns with the keys of records, where they aren't called "KEY". */
const keyColumns: Readonly<Record<string, string>> = {
  customer: 'CUST_CODE',
  supplier: 'SUPP_CODE',
  employee: 'EMP_CODE',
  'strg-customer': 'SC_CODE',
  taxenv: 'TAX_ENV',
  taxclass: 'TAX_CLASS',
  taxchap: 'TAX_CHAP',
  finentity: 'FIN_ENTITY',
}

/** The phone may have kept all records of an object. Rows that don't say their key were picked out by the server. */
function hasKey(row: Row, objectName: string, key: string): boolean {
  const own = columnValue(row, 'KEY') ?? columnValue(row, keyColumns[objectName] ?? '')
  return own === undefined || String(own).trim() === key.trim()
}

/** Whose card is shown, and what there is to be told. */
export const CardDataService = {
  getFieldValue: (metadata?: LoadData): string => read(metadata, 'fieldValue'),
  /** The code of a business partner and the letter of what he is; empty where none is named. Dashboards name him as any other record. */
  getSundryDetails(metadata?: LoadData): string[] {
    const code = read(metadata, 'sunCode') || read(metadata, 'fieldValue')
    return code ? [code, read(metadata, 'sunType')] : []
  },
  /** Newer rows if there is a network, else those that the phone has kept. */
  getDataByColumn: (objectName: string, keyValue: string): Observable<PophelpReply> =>
    PophelpService.getRows(`card_${objectName}`, true, { parameters: writeFilters({ KEY: [keyValue] }), key: 'KEY' }).pipe(
      map((reply) => (reply.kind === 'rows' ? { ...reply, rows: reply.rows.filter((row) => hasKey(row, objectName, keyValue)) } : reply)),
    ),
}
