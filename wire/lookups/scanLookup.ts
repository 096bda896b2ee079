import { checkNull } from '../../kit/texts/checkNull.ts'
import type { Exchange } from '../exchange.ts'
import { isJson } from '../words.ts'

/** Where a scanned code is looked up: the record of `table` that has it in `field`. Its `retField` is the answer, which goes by the name `retCol`. */
export interface ScanLookup {
  table: string
  field: string
  retField: string
  retCol: string
}

/** What a scanned code stands for; empty when nobody knows it. It may be any text, for its user sees it in the field: only a no is none. */
export const scanLookup: Exchange<ScanLookup & { code: string }, string> = {
  needs: 'answer',
  method: 'POST',
  path: '/vetra/ScanLookupServlet',
  body: 'none',
  parameters: ({ table, field, retField, retCol, code }) => ({
    TABLE: table,
    FIELD: field,
    RETFIELD: retField,
    RET_COL: retCol,
    VALUE: code,
  }),
  read(text) {
    const code = checkNull(text.trim())
    if (code.startsWith('<') || isJson(code)) throw new Error('No code.')
    return code
  },
}
