import { checkNull } from '../../kit/texts/checkNull.ts'
import { writeXml } from '../../kit/texts/xml.ts'
import type { Exchange } from '../exchange.ts'
import { emptyList, writeListXml } from '../xmlReply.ts'
import { readElements } from './readElements.ts'
import { submission, surveyServlet } from './submission.ts'

const trackingFields = [
  ...(['apprsal_spec', 'ref_ser', 'tran_id_ref', 'line_no_ref', 'descr', 'emp_code_assign', 'emp_code_eval', 'assessee'] as const),
  ...(['status', 'status_date', 'spec_details', 'spec_category', 'tracking_type', 'eval_date', 'from_date', 'to_date', 'remarks'] as const),
]

/** What was agreed with a person when he was assessed. Its `status` is "Y" once it is done. */
export type TrackingRecord = Record<(typeof trackingFields)[number], string>

export const trackingWith = (known: Partial<TrackingRecord>): TrackingRecord =>
  ({ ...Object.fromEntries(trackingFields.map((field) => [field, ''])), ...known }) as TrackingRecord

export const getOnDemandSurveyTrackingList = (text: string): TrackingRecord[] => readElements(text, 'Detail1', trackingFields)

export const writeTrackingList = (records: readonly TrackingRecord[]): string =>
  writeListXml(records.map((record) => writeXml('Detail1', record)))

export const trackingList: Exchange<{ object: string }, TrackingRecord[]> = {
  needs: 'proof',
  method: 'GET',
  path: surveyServlet,
  parameters: ({ object }, { userCode }) => ({
    ACTION: 'GET_SUMMARY',
    OBJ_NAME: object,
    LOGIN_CODE: userCode,
    dummyInt: String(Math.random()),
  }),
  read: getOnDemandSurveyTrackingList,
  nothing: emptyList,
}

/** The record as it is once it has been done. */
export function getEditorXMLFromMap(record: TrackingRecord): string {
  const values = trackingFields.map((field) => [field, field === 'status' ? 'Y' : checkNull(record[field])])
  return `<?xml version='1.0' encoding='UTF-8'?>${writeXml('Detail1', Object.fromEntries(values))}`
}

/** `isForced`: its user has confirmed what the server has warned of. */
export const submitTracking = submission<{ object: string; isForced: boolean }>(({ object, isForced }) => ({
  ACTION: 'SUBMIT_TRACK_STATUS',
  OBJ_NAME: object,
  ...(isForced && { forcedSave: 'true' }),
}))
