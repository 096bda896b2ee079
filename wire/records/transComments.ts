import { queryText } from '../../kit/requests/queryText.ts'

/** The server's page with the comments on a record, below its address. `record` is its key, joined by "~". */
export const transCommentsPath = ({ object, record, refSeries }: { object: string; record: string; refSeries: string }): string =>
  `/vetra/webwxp/jsp/ZynTransComments.jsp?${queryText({ OBJ_NAME: object, TRAN_ID: record, REF_SER: refSeries })}`
