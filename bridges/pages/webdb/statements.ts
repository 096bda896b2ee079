import { debug, errorText } from '../../../kit/log.ts'
import { type Result, run } from './database.ts'
import { type Hear, silent } from './keyValueTable.ts'
import { writeOfflineIds, writeRow } from './rowXml.ts'

type Statement = (statement: string, success?: Hear, error?: Hear) => Promise<void>

const betweenColumns = '~~colnName~~'

/** The statement belongs to the script that calls, and is run as it stands. */
const answering =
  (read: (result: Result) => string, { logs = false } = {}): Statement =>
  (statement, success = silent, error = silent) => {
    if (logs) debug(statement)
    return run(statement)
      .then(read)
      .then(success, (reason) => {
        debug(`There has been an error: ${errorText(reason)}`)
        error(errorText(reason))
      })
  }

/** Statements that scripts of the page bring along, and their results as text. */
export const statements = {
  createTable: answering(() => ''),
  insertValueIntoTbl: answering(({ changed }) => `No of rows inserted [${changed}]`, { logs: true }),
  /** Its errors arrive as they are. */
  deleteRecordFrmTbl(statement: string, success: Hear = silent, error: (reason: unknown) => void = () => {}): Promise<void> {
    debug(statement)
    return run(statement).then(({ changed }) => {
      debug(` Number of rows deleted ${changed} -- should be 1`)
      success(`Number of rows deleted[${changed}]`)
    }, error)
  },
  selectRecord(statement: string, table: string, columnNames: string, success?: Hear, error?: Hear): Promise<void> {
    debug(`${table} ${statement} ${columnNames}`)
    const columns = columnNames.split(betweenColumns).filter(Boolean)
    return answering(({ rows }) => rows.map((row) => writeRow(row, table, columns)).join(''))(statement, success, error)
  },
  selectOfflineDataId: answering(({ rows }) => String(rows.at(-1)?.OFFLINE_ID ?? '')),
  countTotRows: answering(({ rows }) => String(rows.length)),
  checkRecord: answering(({ rows }) => String(rows.length > 0)),
  selectAllOfflineDataIds: answering(({ rows }) => writeOfflineIds(rows)),
}
