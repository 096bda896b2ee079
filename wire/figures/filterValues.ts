import type { Exchange } from '../exchange.ts'
import { type LookupRow, lookupList } from '../lookups/lookup.ts'

/** The values that a filter of a report may take. */
export const filterValues: Exchange<{ field: string; object: string }, LookupRow[]> = {
  needs: 'proof',
  method: 'GET',
  path: '/vetra/DashboardFilterServlet',
  parameters: ({ field, object }) => ({ FIELDNAME: field, OBJ_NAME: object }),
  read: lookupList.read,
  nothing: lookupList.nothing,
}
