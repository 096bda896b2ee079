import type { SessionAnswers } from '../answers.ts'
import { findObject } from '../businessData.ts'
import { errorReply } from '../errors.ts'

/** The columns of an object, as a table for other records to be entered in. */
export const templates: SessionAnswers = {
  'webwxp/jsp/ZynDownloadTemplate.jsp': ({ values: { objName = '' } }) => {
    const object = findObject(objName)
    if (!object) return errorReply.named('E', `There is no object "${objName}".`)
    const heads = object.forms[0]!.columns.map(({ name, label = name }) => `"${label.replaceAll('"', '""')}"`)
    const headers = { 'Content-Type': 'text/csv; charset=utf-8', 'Content-Disposition': `attachment; filename="${object.code}.csv"` }
    return new Response(`${heads.join(',')}\r\n`, { headers })
  },
}
