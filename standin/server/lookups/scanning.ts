import type { SessionAnswers } from '../answers.ts'
import { findObject, recordsFor } from '../businessData.ts'

/** What a scanned code stands for. Whoever has no scanner types the answer itself. */
export const scanning: SessionAnswers = {
  ScanLookupServlet: ({ visitor, values: { TABLE, FIELD = '', RETFIELD = '', VALUE } }) => {
    const object = findObject(TABLE)
    const rows = object ? recordsFor(visitor, object.code).rows() : []
    return rows.find((row) => [row[FIELD], row[RETFIELD]].includes(VALUE))?.[RETFIELD] ?? ''
  },
}
