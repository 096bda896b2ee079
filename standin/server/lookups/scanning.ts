import { writeXml } from '../../../kit/texts/xml.ts'
import type { SessionAnswers } from '../answers.ts'
import { findObject, recordsFor } from '../businessData.ts'

/** What scales answer one after another: nothing lies still on them yet, a weight, and why they can't weigh. */
const weighings = ['', writeXml('Reply', { weight: '12.400', tare: '0.350' }), 'TELNET_MESSAGE: The scales are not level.']

/** What a scanned code stands for. Whoever has no scanner types the answer itself. */
export const scanning: SessionAnswers = {
  ScanLookupServlet: ({ visitor, values: { TABLE, FIELD = '', RETFIELD = '', VALUE } }) => {
    const object = findObject(TABLE)
    const rows = object ? recordsFor(visitor, object.code).rows() : []
    return rows.find((row) => [row[FIELD], row[RETFIELD]].includes(VALUE))?.[RETFIELD] ?? ''
  },
  'RIAWizardHandlerServlet GET_WEIGH_METADATA': ({ values: { mc_code = '' } }) =>
    writeXml(
      'Reply',
      mc_code.startsWith('RAMP-') ? { WEIGHING_DATA_URL: '/vetra/ScalesServlet', WEIGH_DISP_LABEL: 'Weight', unit: 'kg' } : {},
    ),
  ScalesServlet: ({ visitor }) => weighings[visitor.weighings++ % weighings.length]!,
}
