import type { Observable } from 'rxjs'
import { writeFilters } from '../../../wire/figures/hosted/filterText.ts'
import { type PophelpReply, PophelpService } from '../../host/lookups/PophelpService.ts'
import { type LoadData, readLoadData } from '../../host/mounting/PluginConfig.ts'

const read = (metadata: LoadData | undefined, name: string): string => {
  const data = metadata && (readLoadData(metadata, 'compData') as Record<string, unknown> | undefined)
  return String(data?.[name] ?? '').trim()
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
    PophelpService.getRows(`card_${objectName}`, true, { parameters: writeFilters({ KEY: [keyValue] }), key: 'KEY' }),
}
