import type { BindableValue, Database, Sqlite3Static, SqlValue } from '@sqlite.org/sqlite-wasm'
import binary from '@sqlite.org/sqlite-wasm/sqlite3.wasm?url'
import { bringOwnValues } from '../../../client/core/storage/keptForUser.ts'
import { ZynStorage } from '../../../client/core/storage/ZynStorage.ts'
import { errorText } from '../../../kit/log.ts'

export type Row = Record<string, SqlValue>
/** What a statement has selected, and how many rows it has changed. */
export interface Result {
  rows: Row[]
  changed: number
}

/** What the library reads, and takes off the page, each time that it loads its binary. */
type Page = { sqlite3InitModuleState?: { wasmFilename: string } }
let state: Page['sqlite3InitModuleState']

async function load(): Promise<Sqlite3Static['oo1']> {
  const { default: start } = await import('@sqlite.org/sqlite-wasm')
  const page = globalThis as Page
  state ??= page.sqlite3InitModuleState
  // The build gives the binary a name of its own.
  page.sqlite3InitModuleState = state && Object.assign(state, { wasmFilename: binary })
  return (await start()).oo1
}

let loading: ReturnType<typeof load> | undefined
/** With the first call: most pages need none. */
export function loadLibrary(): ReturnType<typeof load> {
  loading ??= load().catch((error) => {
    loading = undefined
    throw error
  })
  return loading
}

/** Ids of records that were made without a network. */
export const createOfflineIds = 'CREATE TABLE IF NOT EXISTS OFFLINE_DATA_ID( OFFLINE_ID, OBJ_NAME, REF_COL, REF_VAL )'

/** Null until the first call that needs it. */
export const opened: { database: Database | null } = { database: null }
let openedAt = 0

/**
 * The web view's own SQL store is gone; this one lies in the key-value store and lasts as long. Each user has his own: after another one has
 * worked here, also in another page, what was open is somebody else's.
 */
export async function open(): Promise<Database> {
  const { JsStorageDb } = await loadLibrary()
  const moves = bringOwnValues()
  if (moves !== openedAt) {
    opened.database?.close()
    opened.database = null
  }
  openedAt = moves
  // Scripts prepare their store when the page starts, which may have been for another user.
  opened.database ??= new JsStorageDb('local').exec(createOfflineIds)
  return opened.database
}

/** What the library says when the key-value store has no room. */
const isFull = (error: unknown): boolean => /SQLITE_(IOERR|FULL)/.test(errorText(error))

/** Runs a statement as it stands. The client's own bind their values. */
export const run = (statement: string, values?: BindableValue[]): Promise<Result> =>
  execute(statement, values).catch(async (error) => {
    if (isFull(error) && (await ZynStorage.dropCopies())) return execute(statement, values)
    throw error
  })

async function execute(statement: string, values?: BindableValue[]): Promise<Result> {
  const database = await open()
  const before = database.changes(true)
  const rows: Row[] = []
  database.exec({ sql: statement, bind: values?.length ? values : undefined, rowMode: 'object', resultRows: rows })
  return { rows, changed: Number(database.changes(true)) - Number(before) }
}
